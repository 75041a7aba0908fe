import { tween } from "app/_helpers/tween";
import { getScrollParents } from "app/_helpers/y/page";

/** How far below the upper edge of its scrolling box the field comes to stand. */
const distance = 150;

/** Brings the field that is being written in up from behind the phone's keyboard. */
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
