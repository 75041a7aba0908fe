import { gql, type TypedDocumentNode } from "@apollo/client";
import { useApolloClient } from "@apollo/client/react";
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { OnlinePresenceContext } from "./OnlinePresenceContext";
import { useOnlineUsers, useUser } from "./query";

interface OnlineNotice {
  type: "checkIn" | "checkOut";
  id: number;
}

const USER_ONLINE_NOTIFICATION: TypedDocumentNode<{ userOnlineNotification: OnlineNotice }, { userId: number }> = gql`
  subscription UserOnlineNotification($userId: Int!) {
    userOnlineNotification(userId: $userId) {
      type
      timestamp
      id
    }
  }
`;

/** Knows who is online of the users that the screen below it shows. */
export function OnlinePresenceContextProvider({ children }: { children: ReactNode }) {
  const client = useApolloClient();
  const { data: currentUser } = useUser();
  const { data: onlineUsers } = useOnlineUsers();
  const [onlineUsersIds, setOnlineUsersIds] = useState<number[]>([]);
  /** Only who has checked in counts once anybody has: the list of the start grows old. */
  const checkedIn = useRef(new Set<number>());
  const subscriptions = useRef(new Map<number, { unsubscribe(): void }>());

  useEffect(() => setOnlineUsersIds(onlineUsers.map(({ id }) => id)), [onlineUsers]);

  const registerUser = useCallback(
    (userId: number) => {
      if (subscriptions.current.has(userId)) return;
      const hear = ({ type, id }: OnlineNotice) => {
        checkedIn.current.delete(id);
        if (type === "checkIn") checkedIn.current.add(id);
        setOnlineUsersIds([...checkedIn.current]);
      };
      const notices = client.subscribe({ query: USER_ONLINE_NOTIFICATION, variables: { userId } });
      const subscription = notices.subscribe({
        next: ({ data }) => data && hear(data.userOnlineNotification),
        // Whoever cannot be followed shows as he was.
        error: () => {},
      });
      subscriptions.current.set(userId, subscription);
    },
    [client],
  );
  useEffect(() => {
    const running = subscriptions.current;
    return () => {
      for (const subscription of running.values()) subscription.unsubscribe();
      running.clear();
    };
  }, []);

  const presence = useMemo(
    () => ({ onlineUsersIds, registerUser, currentUser }),
    [onlineUsersIds, registerUser, currentUser],
  );
  return <OnlinePresenceContext value={presence}>{children}</OnlinePresenceContext>;
}
