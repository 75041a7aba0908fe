import { tween } from "app/_helpers/tween";
import { getScrollParents } from "app/_helpers/y/page";

/** The field's distance from the upper edge of its scrolling box, in pixels. */
const distance = 150;

/** Scrolls the focused field up, so that the phone's keyboard does not cover it. */
export function scrollToFocus(): void {
  const field = document.activeElement;
  if (!field || field.getBoundingClientRect().top + scrollY <= innerHeight) return;
  const around = getScrollParents(field);
  if (around instanceof HTMLElement) return;
  const { parent, lastParent } = around;
  const start = lastParent
    ? lastParent.getBoundingClientRect().top
    : parent.getBoundingClientRect().top - parent.scrollTop;
  tween(parent, 0.2, { scrollTop: field.getBoundingClientRect().top - start - distance }, { ease: "inOutQuad" });
}
