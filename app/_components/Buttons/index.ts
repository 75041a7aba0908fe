export { default as MembersButton } from "./MembersButton";
export { default as MoreButton } from "./MoreButton";
export { default as NewSubscribeButton } from "./NewSubscribeButton";
