import { makeVar } from "@apollo/client";
import { keptWords } from "app/_helpers/keptWords";

export interface Unsent {
  roomId: number;
  /** Markup. */
  content: string;
  /** Its mark, where it was sent: it may still arrive. */
  uuid?: string;
}

/** Messages that are written or on their way: what the service does not have outlives the page. */
const kept = keptWords<Unsent>("unsent_messages");
const keyOf = ({ roomId, uuid }: Unsent) => uuid ?? `box ${roomId}`;

export const keepText = (text: Unsent): void => kept.keep(keyOf(text), text);
export const forgetText = (text: Unsent): void => kept.keep(keyOf(text));

/**
 * Texts that the service does not have: refused messages, and what stood in the box of a room that was left, by this page or one
 * before it. Each waits until the box of its own room is empty.
 */
export const unsentTexts = makeVar<readonly Unsent[]>([]);

let isComplete = false;

/** Before the first box asks for its text: those that a page before this one has left. */
export function bringKeptTexts(): void {
  if (!isComplete) unsentTexts(Object.values(kept.all()));
  isComplete = true;
}
