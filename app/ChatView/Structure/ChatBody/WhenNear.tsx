import { type ReactNode, type RefObject, useCallback, useEffect, useLayoutEffect, useRef, useState } from "react";

/** Drawn ahead on both sides of what shows, so that nobody scrolls into a gap. */
const margin = "2000px 0px";

type Tell = (entry: IntersectionObserverEntry) => void;
type Watch = (part: Element, tell: Tell) => () => void;

/** Follows which parts of a list are near what shows of it. */
export function useNearness(list: RefObject<HTMLElement | null>): Watch {
  const observer = useRef<IntersectionObserver>(undefined);
  const listeners = useRef(new WeakMap<Element, Tell>());
  return useCallback(
    (part, tell) => {
      observer.current ??= new IntersectionObserver(
        (entries) => {
          for (const entry of entries) listeners.current.get(entry.target)?.(entry);
        },
        { root: list.current, rootMargin: margin },
      );
      listeners.current.set(part, tell);
      observer.current.observe(part);
      return () => observer.current?.unobserve(part);
    },
    [list],
  );
}

interface Props {
  list: RefObject<HTMLElement | null>;
  watch: Watch;
  children: ReactNode;
}

/** A part of a long list. Far from what shows, only its height stays in the page. */
export function WhenNear({ list, watch, children }: Props) {
  const box = useRef<HTMLDivElement>(null);
  const [height, setHeight] = useState<number>();
  const heightBefore = useRef<number>(undefined);

  useEffect(() => {
    const { current: part } = box;
    if (!part) return;
    // A film goes on playing.
    const mustStay = () => part.querySelector("iframe") !== null;
    return watch(part, ({ isIntersecting, boundingClientRect }) =>
      setHeight(isIntersecting || mustStay() ? undefined : boundingClientRect.height),
    );
  }, [watch]);

  // The window may have become narrower meanwhile: what shows below stays where it is.
  useLayoutEffect(() => {
    const { current: part } = box;
    if (height === undefined && heightBefore.current && part && list.current) {
      const { top, height: drawn } = part.getBoundingClientRect();
      const grown = Math.round(drawn - heightBefore.current);
      if (grown !== 0 && top < list.current.getBoundingClientRect().top) list.current.scrollTop += grown;
    }
    heightBefore.current = height;
  }, [height, list]);

  return (
    <div ref={box} style={{ height }}>
      {height === undefined && children}
    </div>
  );
}
