import { gql, type TypedDocumentNode } from "@apollo/client";
import { useApolloClient } from "@apollo/client/react";
import { laterWins } from "app/_helpers/laterWins";
import { connections } from "app/graphql/client/wsLink";
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from "react";
import { OnlinePresenceContext } from "./OnlinePresenceContext";
import { useOnlineUsers, useUser } from "./query";

interface OnlineNotice {
  type: "checkIn" | "checkOut";
  /** Unix seconds. */
  timestamp: number;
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

const CHECK_INTERVAL = 60_000;
/** Seconds after which somebody who has not checked in again is taken for gone. */
const REMOVAL_DELAY = 65;

interface Props {
  /** `removeIdle`: for services that tell of a check-in every minute. */
  options?: { removeIdle?: boolean };
  children: ReactNode;
}

/** Tells the components inside which of the users that they show are online. */
export function OnlinePresenceContextProvider({ options: { removeIdle = false } = {}, children }: Props) {
  const client = useApolloClient();
  const { data: currentUser } = useUser();
  const { data: onlineUsers, refetch } = useOnlineUsers();
  const [onlineUsersIds, setOnlineUsersIds] = useState<number[]>([]);
  /** Once anybody has checked in, only these users count as online: the first list is out of date by then. */
  const checkedIn = useRef(new Map<number, OnlineNotice>());
  const [ask] = useState(laterWins);
  const [isNewestYet] = useState(ask);
  const subscriptions = useRef(new Map<number, { unsubscribe(): void }>());

  /** The notices since the list was asked for: they are newer than the list. */
  const heard = useRef(new Map<number, OnlineNotice["type"]>());
  const showList = useCallback((list: readonly { id: number }[]) => {
    const ids = new Set(list.map(({ id }) => id));
    for (const [id, type] of heard.current) {
      if (type === "checkIn") ids.add(id);
      else ids.delete(id);
    }
    for (const id of checkedIn.current.keys()) if (!ids.has(id)) checkedIn.current.delete(id);
    setOnlineUsersIds([...ids]);
  }, []);
  // A late answer to any question changes this list, so it counts only until a later question is answered.
  useEffect(() => {
    if (isNewestYet()) showList(onlineUsers);
  }, [onlineUsers, showList, isNewestYet]);

  const registerUser = useCallback(
    (userId: number) => {
      if (subscriptions.current.has(userId)) return;
      const hear = (notice: OnlineNotice) => {
        heard.current.set(notice.id, notice.type);
        checkedIn.current.delete(notice.id);
        if (notice.type === "checkIn") checkedIn.current.set(notice.id, notice);
        setOnlineUsersIds([...checkedIn.current.keys()]);
      };
      const notices = client.subscribe({ query: USER_ONLINE_NOTIFICATION, variables: { userId } });
      const subscription = notices.subscribe({
        next: ({ data }) => data && hear(data.userOnlineNotification),
        // Users whose presence cannot be followed keep the state that they had.
        error: () => {},
      });
      subscriptions.current.set(userId, subscription);
    },
    [client],
  );
  // Notices during a lost connection are missed, so the whole list is loaded again.
  useEffect(() => {
    const catchUp = async () => {
      heard.current.clear();
      const isNewest = ask();
      const { data } = await refetch();
      if (isNewest()) showList(data?.getOnlineUsers ?? []);
    };
    const hear = () => void catchUp().catch(() => {});
    connections.addEventListener("connected", hear);
    return () => connections.removeEventListener("connected", hear);
  }, [refetch, showList, ask]);
  useEffect(() => {
    const running = subscriptions.current;
    return () => {
      for (const subscription of running.values()) subscription.unsubscribe();
      running.clear();
    };
  }, []);

  useEffect(() => {
    if (!removeIdle) return;
    const timer = setInterval(() => {
      const oldest = Date.now() / 1000 - REMOVAL_DELAY;
      const idle = [...checkedIn.current.values()].filter(({ timestamp }) => timestamp < oldest);
      for (const { id } of idle) checkedIn.current.delete(id);
      if (idle.length > 0) setOnlineUsersIds([...checkedIn.current.keys()]);
    }, CHECK_INTERVAL);
    return () => clearInterval(timer);
  }, [removeIdle]);

  const presence = useMemo(
    () => ({ onlineUsersIds, registerUser, currentUser }),
    [onlineUsersIds, registerUser, currentUser],
  );
  return <OnlinePresenceContext value={presence}>{children}</OnlinePresenceContext>;
}
