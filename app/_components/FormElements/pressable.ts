import type { KeyboardEvent, MouseEventHandler } from "react";

function pressByKey(event: KeyboardEvent<HTMLElement>): void {
  if (event.target !== event.currentTarget || (event.key !== "Enter" && event.key !== " ")) return;
  event.preventDefault();
  event.currentTarget.click();
}

/** The attributes that a box with a click handler needs, to be reached and pressed by keyboard. */
export const pressable = (onClick?: MouseEventHandler<HTMLElement>) =>
  onClick ? { onClick, onKeyDown: pressByKey, tabIndex: 0 } : {};
