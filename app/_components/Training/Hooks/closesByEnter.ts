import type { KeyboardEvent } from "react";

/**
 * Whether a key in a dialog's field is the Enter that accepts the dialog. The key's own effect is prevented: the dialog
 * closes at once, and the button that opened it would take the same key as a press.
 */
export function closesByEnter(event: KeyboardEvent): boolean {
  if (event.key !== "Enter" || event.nativeEvent.isComposing) return false;
  event.preventDefault();
  return true;
}
