import { makeVar } from "@apollo/client";
import { useReactiveVar } from "@apollo/client/react";

interface Unsent {
  roomId: number;
  /** Markup. */
  content: string;
}

/**
 * Texts that the service does not have: refused messages, and what stood in the box of a room that was left. Each waits
 * until the box of its own room is empty.
 */
const unsentTexts = makeVar<readonly Unsent[]>([]);

export const keepRefused = (text: Unsent) => void unsentTexts([...unsentTexts(), text]);

/** What was being written comes back before what was refused meanwhile. */
export const keepUnfinished = (text: Unsent) => void unsentTexts([text, ...unsentTexts()]);

export function takeBack(roomId: number): string | undefined {
  const next = unsentTexts().find((text) => text.roomId === roomId);
  if (next) unsentTexts(unsentTexts().filter((text) => text !== next));
  return next?.content;
}

export const useHasUnsentText = (roomId: number) => useReactiveVar(unsentTexts).some((text) => text.roomId === roomId);
