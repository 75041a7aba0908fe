export { default as Error } from "./Error";
export { default as NewLoader } from "./NewLoader";
export { default as NewProfileIcon } from "./NewProfileIcon";
export { default as UserAvatar } from "./UserAvatar";
