export { useOnlineUsers } from "./useOnlineUsers";
export { refreshUser, useUser } from "./useUser";
