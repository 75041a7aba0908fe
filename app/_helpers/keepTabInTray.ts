import type { KeyboardEvent } from "react";
import { keepTabInside } from "./takeFocus";
import { flags, MOBILE } from "./y/platform";

/**
 * Keeps Tab within a tray where the tray covers the whole window, on phones. It hears the keys last: a list that is open
 * in the tray may have used them.
 */
export function keepTabInTray(event: JQuery.TriggeredEvent | KeyboardEvent<HTMLElement>): void {
  if (flags.device !== MOBILE || event.isDefaultPrevented()) return;
  keepTabInside(event.currentTarget, event as KeyboardEvent);
}
