const prefersLessMotion = () => matchMedia("(prefers-reduced-motion: reduce)").matches;

const eases = {
  linear: { css: "linear", at: (share: number) => share },
  outQuad: { css: "cubic-bezier(0.5, 1, 0.89, 1)", at: (share: number) => 1 - (1 - share) ** 2 },
  inOutQuad: {
    css: "cubic-bezier(0.45, 0, 0.55, 1)",
    at: (share: number) => (share < 0.5 ? 2 * share ** 2 : 1 - 2 * (1 - share) ** 2),
  },
};

type Value = number | string;

interface Options {
  ease?: keyof typeof eases;
  /** Milliseconds. */
  delay?: number;
  onComplete?: () => void;
}

/** Resolves at the end of the movement; never, if it was stopped or another one took over. */
export type Tween = Promise<void> & { completed: boolean };

/** "x" is the distance to the right; numbers are pixels. */
function toStyle(property: string, value: Value): [string, string] {
  if (property === "x") return ["transform", `translateX(${value}px)`];
  return [property, typeof value === "number" && property !== "opacity" ? `${value}px` : String(value)];
}

/** The running movements by their property. The browser leaves out those that are over, but have not told so yet. */
const running = new WeakMap<Element, Map<string, Animation>>();

function animateStyle(
  element: HTMLElement,
  property: string,
  value: Value | Value[],
  timing: KeyframeAnimationOptions,
) {
  const steps = [value].flat().map((each) => toStyle(property, each));
  const [name, end] = steps.at(-1) as [string, string];
  const frames = steps.map(([, text]) => text);
  const style = element.style as unknown as Record<string, string>;
  if (frames.length === 1) frames.unshift((getComputedStyle(element) as unknown as typeof style)[name] || end);
  stopTweens(element, property);
  style[name] = end;
  const animation = element.animate({ [name]: frames }, { ...timing, id: "tween", fill: "backwards" });
  const others = running.get(element) ?? new Map<string, Animation>();
  running.set(element, others.set(property, animation));
  return animation.finished.then(() => others.delete(property));
}

const scrolling = new WeakMap<Element, number>();

function animateScroll(element: Element, end: number, duration: number, at: (share: number) => number) {
  stopTweens(element, "scrollTop");
  const { scrollTop: start } = element;
  const began = performance.now();
  return new Promise<void>((done) => {
    const step = () => {
      const share = Math.min(1, (performance.now() - began) / duration || 1);
      element.scrollTop = start + (end - start) * at(share);
      if (share < 1) scrolling.set(element, requestAnimationFrame(step));
      else done();
    };
    scrolling.set(element, requestAnimationFrame(step));
  });
}

/**
 * Moves, fades or scrolls: `tween(pane, 0.3, { x: 223 })`. A new tween of a property takes over from the old one. A
 * list of values is shown in equal steps. On devices that are set to less motion the end state is there at once.
 */
export function tween(
  element: Element,
  seconds: number,
  properties: Record<string, Value | Value[]>,
  { ease = "outQuad", delay = 0, onComplete }: Options = {},
): Tween {
  const duration = prefersLessMotion() ? 0 : seconds * 1000;
  const { css, at } = eases[ease];
  const ways = Object.entries(properties).map(([property, value]) =>
    property === "scrollTop"
      ? animateScroll(element, Number(value), duration, at)
      : animateStyle(element as HTMLElement, property, value, { duration, delay, easing: css }),
  );
  const whole = new Promise<void>((resolve) => {
    Promise.all(ways).then(
      () => {
        tweening.completed = true;
        onComplete?.();
        resolve();
      },
      () => {},
    );
  });
  const tweening = Object.assign(whole, { completed: false });
  return tweening;
}

/** Stops all tweens of an element, or those of one property, where they are. */
export function stopTweens(element: Element, property?: string): void {
  if (!property || property === "scrollTop") cancelAnimationFrame(scrolling.get(element) ?? 0);
  const animations = running.get(element);
  for (const [moved, animation] of animations ?? []) {
    if (property && property !== moved) continue;
    const [name] = toStyle(moved, "");
    const style = (element as HTMLElement).style as unknown as Record<string, string>;
    style[name] = (getComputedStyle(element) as unknown as typeof style)[name] ?? "";
    animations?.delete(moved);
    animation.cancel();
  }
}
