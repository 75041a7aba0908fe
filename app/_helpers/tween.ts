import { type AnimationParams, animate, type JSAnimation, utils } from "animejs";

const prefersLessMotion = () => matchMedia("(prefers-reduced-motion: reduce)").matches;

/**
 * Moves, fades or scrolls: `tween(pane, 0.3, { x: 223 })`. A new tween of a property takes over from the old one.
 * Who asks the device for less motion gets the end state at once.
 */
export function tween(
  element: Element,
  seconds: number,
  properties: AnimationParams,
  options: Pick<AnimationParams, "ease" | "delay" | "onComplete" | "onUpdate"> = {},
): JSAnimation {
  const duration = prefersLessMotion() ? 0 : seconds * 1000;
  return animate(element, { ease: "outQuad", ...options, ...properties, duration });
}

/** Stops all tweens of an element, or those of one property. */
export const stopTweens = (element: Element, property?: string) => utils.remove(element, undefined, property);
