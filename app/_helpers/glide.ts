export interface Place {
  /** Pixels to the right of the pane's normal position. */
  x?: number;
  opacity?: number;
}

const prefersLessMotion = () => matchMedia("(prefers-reduced-motion: reduce)").matches;

/**
 * The last call for each property of a pane. An earlier animation may have ended already without having called back
 * yet.
 */
const latest = new WeakMap<HTMLElement, Record<string, object>>();

/**
 * Moves or fades a whole pane. The browser does it beside the page's own work, so that it stays smooth on a slow phone
 * while the next screen is drawn; `tween` would have to wait. A later call takes over from an earlier one, whose `done`
 * then never runs. With 0 seconds the pane is in its place at once.
 */
export function glide(pane: HTMLElement, seconds: number, { x, opacity }: Place, done?: () => void): void {
  const end: Record<string, string> = {};
  // A pane at rest has no transform, because fixed elements inside one are placed by the pane and not by the window.
  if (x !== undefined) end.transform = x === 0 ? "none" : `translateX(${x}px)`;
  if (opacity !== undefined) end.opacity = String(opacity);
  const call = {};
  latest.set(pane, {
    ...latest.get(pane),
    ...Object.fromEntries(Object.keys(end).map((property) => [property, call])),
  });
  const { transform, opacity: shown } = getComputedStyle(pane);
  const start: Record<string, string> = { transform, opacity: shown };
  for (const running of pane.getAnimations()) if (running.id in end) running.cancel();
  Object.assign(pane.style, end);
  if (seconds === 0 || prefersLessMotion()) {
    done?.();
    return;
  }
  const [last] = Object.entries(end).map(([property, value]) =>
    pane.animate(
      { [property]: [start[property] ?? value, value] },
      { id: property, duration: seconds * 1000, easing: "ease-in-out" },
    ),
  );
  if (!last || !done) return;
  last.onfinish = () => {
    if (latest.get(pane)?.[last.id] === call) done();
  };
}
