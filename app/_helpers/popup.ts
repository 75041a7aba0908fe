import jQuery from "jquery";
import { onLeaving } from "./visit";

const milliseconds = 150;

let closeOpened: (() => void) | undefined;

/** Closes the open list, if there is one. */
export const closePopup = () => closeOpened?.();

export const isPopupOpen = () => closeOpened !== undefined;

const presses = ["pointerdown", "pointerup", "mousedown", "mouseup", "touchstart", "touchend", "click"];

/**
 * Opens a list of actions under its button. Only one list is open at a time. It takes the focus: arrow keys move
 * through it, Escape and Tab leave it. A press anywhere else only closes it, whatever is under the pointer.
 */
export function openPopup(list: HTMLElement, button: HTMLElement, hide: () => void): void {
  closePopup();
  const away = new AbortController();
  const isWithin = (target: EventTarget | null) => [list, button].some((part) => part.contains(target as Element));
  closeOpened = () => {
    closeOpened = undefined;
    settle();
    away.abort();
    button.setAttribute("aria-expanded", "false");
    const hadFocus = list.contains(document.activeElement) || document.activeElement === document.body;
    hide();
    if (hadFocus) button.focus({ preventScroll: true });
  };
  const settle = onLeaving(closePopup);
  // In the capture phase: some controls stop their events from bubbling, and gestures begin at the body.
  const options = { capture: true, signal: away.signal };
  for (const press of presses) {
    window.addEventListener(
      press,
      (event) => {
        if (isWithin(event.target)) return;
        event.stopImmediatePropagation();
        if (press !== "click") return;
        event.preventDefault();
        closePopup();
      },
      options,
    );
  }

  const entries = () =>
    [...list.querySelectorAll<HTMLElement>("a[href], button, [tabindex]")].filter(({ offsetParent }) => offsetParent);
  const steps: Record<string, (index: number, length: number) => number> = {
    ArrowDown: (index, length) => (index + 1) % length,
    ArrowUp: (index, length) => (index - 1 + length) % length,
    Home: () => 0,
    End: (_, length) => length - 1,
  };
  document.addEventListener(
    "keydown",
    (event) => {
      if (event.key === "Escape" || event.key === "Tab") {
        if (event.key === "Escape") event.stopImmediatePropagation();
        closePopup();
        // Tab moves on from the button, and not into a list that is still fading out.
        if (event.key === "Tab") jQuery(list).finish();
        return;
      }
      const step = steps[event.key];
      const all = entries();
      if (!step || all.length === 0) return;
      event.preventDefault();
      all[step(all.indexOf(document.activeElement as HTMLElement), all.length)]?.focus();
    },
    options,
  );
  button.setAttribute("aria-expanded", "true");
  entries()[0]?.focus({ preventScroll: true });
}

/** Opens or closes a list whose position is in the style sheet. Returns whether it is open now. */
export function togglePopup(list: JQuery, button: HTMLElement): boolean {
  const [box] = list;
  const isOpen = button.getAttribute("aria-expanded") === "true";
  if (isOpen || !box) {
    closePopup();
    return false;
  }
  list.stop(true, true).css("display", "block");
  openPopup(box, button, () => list.fadeOut(milliseconds));
  return true;
}

/**
 * Opens or closes the list behind a "more" button: a little to the left of the button, and always within the window.
 */
export function toggleDropdown(list: JQuery, button: JQuery, distance: number): void {
  const [opener] = button;
  if (!opener || !togglePopup(list, opener)) return;
  const frame = list.offsetParent().offset()?.left ?? 0;
  const furthest = innerWidth - (list.outerWidth() ?? 0) - 8;
  list.css("left", Math.min((button.offset()?.left ?? 0) - distance, furthest) - frame);
}
