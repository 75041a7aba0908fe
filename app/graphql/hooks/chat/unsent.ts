import { makeVar } from "@apollo/client";
import { keptWords } from "app/_helpers/keptWords";
import { randomId } from "app/_helpers/randomId";

export interface Unsent {
  roomId: number;
  /** Markup. */
  content: string;
  /** The message's id, if it was sent: it may still arrive. */
  uuid?: string;
  /** The place where the text is kept while the composer has another one. */
  key?: string;
}

/**
 * Messages that are being written or sent. Until the service has them, they outlive the page. Those that were never
 * sent outlive the window, too. One on its way may arrive at any moment, and another window would send it again.
 */
const kept = keptWords<Unsent>("unsent_messages", ({ uuid }) => !uuid);
const keyOf = ({ roomId, uuid, key }: Unsent) => uuid ?? key ?? `box ${roomId}`;

export const keepText = (text: Unsent): void => kept.keep(keyOf(text), text);
export const forgetText = (text: Unsent): void => kept.keep(keyOf(text));

/**
 * Texts that the service does not have: refused messages, and what was in the composer when a room was left, on this
 * page or an earlier one. Each waits until the composer of its own room is empty.
 */
export const unsentTexts = makeVar<readonly Unsent[]>([]);

/** Keeps a text under a key of its own, so that the composer's next text does not replace it. */
export function setAside(text: Unsent): Unsent {
  const waiting = text.uuid ? text : { ...text, key: randomId() };
  forgetText(text);
  keepText(waiting);
  return waiting;
}

let isFirst = true;

/** Brings back what an earlier page or a closed window has left. Composers call this before they look for texts. */
export function bringKeptTexts(): void {
  const left = kept.takeLeft();
  const texts = Object.values(isFirst ? kept.all() : left);
  if (texts.length > 0) unsentTexts([...unsentTexts(), ...texts.map(setAside)]);
  isFirst = false;
}
