import { throttle } from "es-toolkit";

interface Room {
  notifyUserIsTypingInRoom: () => Promise<unknown>;
}

/** One for the page: whoever types without a pause is announced once a second, wherever that is. */
export const throttledTypingEmit = throttle(
  ({ notifyUserIsTypingInRoom }: Room) => {
    notifyUserIsTypingInRoom().catch(() => {});
  },
  1000,
  { edges: ["leading"] },
);
