/** Hands the keyboard to the next button of a list, or to the one before: the pressed one takes itself away. */
export function passFocus(pressed: HTMLElement, list: string): void {
  const buttons = [...(pressed.closest(list)?.querySelectorAll<HTMLElement>("button") ?? [])];
  const place = buttons.indexOf(pressed);
  (buttons[place + 1] ?? buttons[place - 1])?.focus();
}
