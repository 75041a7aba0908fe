/*
 * Tells the service that the member is typing in a room, and keeps the list of those who type
 * there. Each sign from the subscription moves its typer to the end of the list and restarts that
 * typer's timer; when it runs out, the typer leaves the list. The list and the timers belong to
 * one room.
 */
import { gql, type TypedDocumentNode } from "@apollo/client";
import { useMutation, useSubscription } from "@apollo/client/react";
import { useEffect, useRef, useState } from "react";
import { type InRoom, idOf } from "../rooms/query";

interface Typer {
  id: number;
  displayName: string;
}

const NOTIFY_USER_IS_TYPING_IN_ROOM: TypedDocumentNode<{ notifyUserIsTypingInRoom: boolean }, { roomId: number }> = gql`
  mutation NotifyUserIsTypingInRoom($roomId: Int!) {
    notifyUserIsTypingInRoom(roomId: $roomId)
  }
`;

const USER_IS_TYPING_IN_ROOM: TypedDocumentNode<{ userIsTypingInRoom: Typer }, { roomId: number }> = gql`
  subscription UserIsTypingInRoom($roomId: Int!) {
    userIsTypingInRoom(roomId: $roomId) {
      id
      displayName
    }
  }
`;

/** Milliseconds for which somebody counts as typing after the latest sign of it. */
const DEBOUNCE_TIMEOUT = 5000;

export function useNotifyRoomUserIsTypingInRoom({ roomId }: { roomId: number }) {
  const [notify] = useMutation(NOTIFY_USER_IS_TYPING_IN_ROOM, { context: { useWS: true } });
  return { notifyUserIsTypingInRoom: () => notify({ variables: { roomId } }) };
}

/** The members who are typing in the room, the latest one last. */
export function useTypingUsersInRoomSubscription(room: InRoom) {
  const roomId = idOf(room);
  const [typingUsers, setTypingUsers] = useState<Typer[]>([]);
  const timers = useRef(new Map<number, number>());

  const without = (id: number) => (typers: Typer[]) => typers.filter((typer) => typer.id !== id);
  useSubscription(USER_IS_TYPING_IN_ROOM, {
    variables: { roomId },
    onData: ({ data: { data } }) => {
      const typer = data?.userIsTypingInRoom;
      if (!typer) return;
      // Taking the typer out first keeps an id from standing twice: with 1 and 2 listed, a sign
      // from 1 gives 2, 1.
      setTypingUsers((typers) => [...without(typer.id)(typers), typer]);
      // Otherwise the earlier timer would still fire: after signs at 0 and 3 seconds the typer
      // would go at 5, not at 8.
      clearTimeout(timers.current.get(typer.id));
      const forget = () => setTypingUsers(without(typer.id));
      timers.current.set(typer.id, window.setTimeout(forget, DEBOUNCE_TIMEOUT));
    },
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another room has other typers
  useEffect(() => {
    const running = timers.current;
    return () => {
      for (const timer of running.values()) clearTimeout(timer);
      running.clear();
      // The state outlives a change of room, so the former room's typers would stay listed, with
      // no timer left to remove them.
      setTypingUsers([]);
    };
  }, [roomId]);
  return { typingUsers };
}
