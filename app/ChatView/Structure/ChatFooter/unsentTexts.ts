import { makeVar } from "@apollo/client";
import { useReactiveVar } from "@apollo/client/react";
import { useEffect, useEffectEvent } from "react";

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

/** Milliseconds in which whoever has just sent a message begins the next one. */
const pause = 500;

interface Box extends Unsent {
  isEmpty: boolean;
  fill: (content: string) => void;
}

/** Gives a room's texts back, one at a time, and keeps what is being written when the member goes elsewhere. */
export function useUnsentTexts({ roomId, content, isEmpty, fill }: Box): void {
  const next = useReactiveVar(unsentTexts).find((text) => text.roomId === roomId);
  const giveBack = useEffectEvent(() => {
    if (!next || !isEmpty) return;
    unsentTexts(unsentTexts().filter((text) => text !== next));
    fill(next.content);
  });
  const leave = useEffectEvent(() => {
    // Before what was refused meanwhile.
    if (!isEmpty) unsentTexts([{ roomId, content }, ...unsentTexts()]);
  });
  useEffect(() => {
    giveBack();
    return () => leave();
  }, []);
  useEffect(() => {
    if (!next || !isEmpty) return;
    const timer = setTimeout(() => giveBack(), pause);
    return () => clearTimeout(timer);
  }, [next, isEmpty]);
}
