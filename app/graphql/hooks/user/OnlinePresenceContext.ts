/*
 * Hands a provider's presence state down to components that each ask about one user: the signed-in
 * member counts as online without being in the list, and outside a provider everybody counts as
 * offline.
 */
import { createContext, useContext } from "react";

interface OnlinePresence {
  onlineUsersIds: number[];
  /** Begins to listen to a user's presence. */
  registerUser: (userId: number) => void;
  /** The signed-in member, once loaded. */
  currentUser?: { id: number };
}

export const OnlinePresenceContext = createContext<OnlinePresence>({ onlineUsersIds: [], registerUser: () => {} });

export function useOnlinePresence(userId: number) {
  const { onlineUsersIds, registerUser, currentUser } = useContext(OnlinePresenceContext);
  return {
    register: () => registerUser(userId),
    isOnline: currentUser?.id === userId || onlineUsersIds.includes(userId),
  };
}
