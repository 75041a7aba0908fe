/**
 * Call it when a tap moves the focus: after a touch the browser presses the button as well, which would take the focus
 * back to it.
 */
export function leaveFocus(tap?: HammerInput): void {
  if (tap?.srcEvent.cancelable) tap.srcEvent.preventDefault();
}
