import { stopTweens, tween } from "app/_helpers/tween";

/** How many pixels below the upper edge of the page the place is after scrolling. */
const distance = 150;

interface Way {
  /** The scrolling element around the page. */
  scroller: HTMLElement;
  page: HTMLElement;
  /** Not called if the member does something meanwhile. */
  onArrival?: () => void;
}

/** Scrolls a post to one of its places, and stops as soon as the member does something. */
export function leadTo(place: Element, { scroller, page, onArrival }: Way): void {
  const scrollTop = place.getBoundingClientRect().top - page.getBoundingClientRect().top - distance;
  const way = new AbortController();
  const stay = () => {
    way.abort();
    stopTweens(scroller, "scrollTop");
  };
  // The listeners capture, because the event that started the scrolling is still bubbling and would stop it at once.
  for (const type of ["keydown", "pointerdown", "wheel"])
    window.addEventListener(type, stay, { capture: true, passive: true, signal: way.signal });
  const onComplete = () => {
    way.abort();
    onArrival?.();
  };
  tween(scroller, 1, { scrollTop }, { ease: "inOutQuad", onComplete });
}
