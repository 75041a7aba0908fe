import { throttle } from "es-toolkit";

interface Room {
  notifyUserIsTypingInRoom: () => Promise<unknown>;
}

/** Announces that the member is typing, at most once a second. The limit is one for all rooms of the page. */
export const throttledTypingEmit = throttle(
  ({ notifyUserIsTypingInRoom }: Room) => {
    notifyUserIsTypingInRoom().catch(() => {});
  },
  1000,
  { edges: ["leading"] },
);
