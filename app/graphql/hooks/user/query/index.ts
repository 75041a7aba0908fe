export { useOnlineUsers } from "./useOnlineUsers";
export { useUser } from "./useUser";
