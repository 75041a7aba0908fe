export { useUser } from "./useUser";
