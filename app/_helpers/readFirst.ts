import { delay } from "es-toolkit";
import { keepFocus } from "./keepFocus";
import { showBusy } from "./showBusy";

/** Milliseconds after which an editor opens with what is known. */
const longestWait = 2000;

/**
 * Waits for what an editor is to open with: others may have changed it since it was shown. A failure keeps no editor
 * closed, and neither does a late answer. `button` shows meanwhile that something happens.
 */
export async function readFirst(reading: Promise<unknown>, button?: Element): Promise<void> {
  const giveFocusBack = button && keepFocus(button);
  const setBack = button instanceof HTMLButtonElement && showBusy(button);
  await Promise.race([reading.catch(() => {}), delay(longestWait)]);
  if (setBack) setBack();
  // A busy button has no focus, and the page may have been drawn anew. The editor remembers from where it was opened.
  giveFocusBack?.();
}
