/** For a button that removes itself: focuses the next button of the list, or the one before. */
export function passFocus(pressed: HTMLElement, list: string): void {
  const buttons = [...(pressed.closest(list)?.querySelectorAll<HTMLElement>("button") ?? [])];
  const place = buttons.indexOf(pressed);
  (buttons[place + 1] ?? buttons[place - 1])?.focus();
}
