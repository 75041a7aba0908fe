import type { KeyboardEvent } from "react";
import { keepTabInside } from "./takeFocus";
import { flags, MOBILE } from "./y/platform";

/** Hears the keys of a tray's body. On phones it covers all the rest. What is open in the tray has heard them before. */
export function keepTabInTray(event: JQuery.TriggeredEvent | KeyboardEvent<HTMLElement>): void {
  if (flags.device !== MOBILE || event.isDefaultPrevented()) return;
  keepTabInside(event.currentTarget, event as KeyboardEvent);
}
