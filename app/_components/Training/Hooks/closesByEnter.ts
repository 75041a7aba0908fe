import type { KeyboardEvent } from "react";

/**
 * Whether a key in a dialog's field is the Enter that accepts it. The key goes no further: the dialog closes at once, and
 * the button behind it would take the same key as a press.
 */
export function closesByEnter(event: KeyboardEvent): boolean {
  if (event.key !== "Enter" || event.nativeEvent.isComposing) return false;
  event.preventDefault();
  return true;
}
