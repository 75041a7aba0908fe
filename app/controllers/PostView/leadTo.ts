import { stopTweens, tween } from "app/_helpers/tween";

/** How far below the upper edge of the page the place comes to stand. */
const distance = 150;

interface Way {
  /** Holds the page. */
  scroller: HTMLElement;
  page: HTMLElement;
  /** Not where the member does something meanwhile. */
  onArrival?: () => void;
}

/** Scrolls a post to one of its places. Who does something meanwhile keeps what he has before him. */
export function leadTo(place: Element, { scroller, page, onArrival }: Way): void {
  const scrollTop = place.getBoundingClientRect().top - page.getBoundingClientRect().top - distance;
  const way = new AbortController();
  const stay = () => {
    way.abort();
    stopTweens(scroller, "scrollTop");
  };
  // From above: the key or finger that asked for the way is on its way up already.
  for (const type of ["keydown", "pointerdown", "wheel"])
    window.addEventListener(type, stay, { capture: true, passive: true, signal: way.signal });
  const onComplete = () => {
    way.abort();
    onArrival?.();
  };
  tween(scroller, 1, { scrollTop }, { ease: "inOutQuad", onComplete });
}
