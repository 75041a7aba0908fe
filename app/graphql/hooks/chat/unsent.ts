import { makeVar } from "@apollo/client";
import { keptWords } from "app/_helpers/keptWords";
import { randomId } from "app/_helpers/randomId";

export interface Unsent {
  roomId: number;
  /** Markup. */
  content: string;
  /** Its mark, where it was sent: it may still arrive. */
  uuid?: string;
  /** Where it waits for the box, which may have another text by now. */
  key?: string;
}

/**
 * Messages that are written or on their way: what the service does not have outlives the page, and the window where it was not
 * sent. One on its way may arrive at any moment, and another window would not know: there it would be sent twice.
 */
const kept = keptWords<Unsent>("unsent_messages", ({ uuid }) => !uuid);
const keyOf = ({ roomId, uuid, key }: Unsent) => uuid ?? key ?? `box ${roomId}`;

export const keepText = (text: Unsent): void => kept.keep(keyOf(text), text);
export const forgetText = (text: Unsent): void => kept.keep(keyOf(text));

/**
 * Texts that the service does not have: refused messages, and what stood in the box of a room that was left, by this page or one
 * before it. Each waits until the box of its own room is empty.
 */
export const unsentTexts = makeVar<readonly Unsent[]>([]);

/** From the box to the texts that wait for it. */
export function setAside(text: Unsent): Unsent {
  const waiting = text.uuid ? text : { ...text, key: randomId() };
  forgetText(text);
  keepText(waiting);
  return waiting;
}

let isFirst = true;

/** Before a box asks for its text: those that a page before this one has left, or a window that was closed meanwhile. */
export function bringKeptTexts(): void {
  const left = kept.takeLeft();
  const texts = Object.values(isFirst ? kept.all() : left);
  if (texts.length > 0) unsentTexts([...unsentTexts(), ...texts.map(setAside)]);
  isFirst = false;
}
