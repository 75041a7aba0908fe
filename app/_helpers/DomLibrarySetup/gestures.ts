import { phoneShell } from "app/_helpers/phoneShell";
import Hammer from "hammerjs";
import jQuery from "jquery";
import { opensAnotherTab } from "./otherTab";

declare global {
  interface Window {
    /** The gestures of the page's body. A list that is being dragged changes its touch action for that time. */
    bodyGestures: HammerManager;
  }

  interface JQuery<TElement = HTMLElement> {
    /** The gesture manager of the first element, made at the first call. */
    hammer(options?: HammerOptions): HammerManager;
  }
}

/** Where the last pan began. The pointer may have left that element long before the pan ends. */
let panned: Element | undefined;

function elementFor(gesture: string, target: Element): Element | undefined {
  if (gesture === "panstart" || gesture === "press") panned = target;
  return ["pan", "panend", "pancancel"].includes(gesture) ? panned : target;
}

const hasTouch = "ontouchstart" in window;

jQuery.fn.hammer = function (options) {
  const kept: HammerManager | undefined = this.data("hammer");
  const element = this.get(0);
  if (kept || !element) return kept as HammerManager;
  const manager = new Hammer.Manager(element, {
    // Pointer events end as soon as the browser scrolls; lists are pulled down from their upper edge all the same.
    ...(hasTouch && { inputClass: Hammer.TouchMouseInput as never }),
    // The library would forbid to select text.
    cssProps: { ...Hammer.defaults.cssProps, userSelect: "", touchSelect: "" } as never,
    ...options,
  });
  // A busy page handles events late. The events' own times say how long a press was; else a late one would be no tap.
  const recognize = manager.recognize.bind(manager);
  let pressedAt = 0;
  manager.recognize = (input: HammerInput & { isFirst?: boolean }) => {
    const { timeStamp } = input.srcEvent;
    if (input.isFirst) pressedAt = timeStamp;
    input.deltaTime = timeStamp - pressedAt;
    recognize(input);
  };
  // Gestures are told as events of the page, and in no other way.
  manager.emit = (gesture, data) => {
    if (gesture === "tap" && (data.target.closest(":disabled") || opensAnotherTab(data.srcEvent, data.target))) return;
    // The content of an editor is text: a tap on it is a tap on the editor, whatever class it carries.
    const target = data.target.closest('[contenteditable="true"]') ?? data.target;
    const receiver = elementFor(gesture, target);
    if (receiver) jQuery(receiver).trigger(gesture, [data]);
  };
  this.data("hammer", manager);
  return manager;
};

const recognizers: RecognizerTuple[] = [
  [Hammer.Tap, { threshold: 6, time: 450 }],
  [Hammer.Press],
  [Hammer.Pinch, { enable: true }],
  [Hammer.Pan, { threshold: 10, pointers: 0 }],
];

if (hasTouch) {
  const sideways = { direction: Hammer.DIRECTION_HORIZONTAL, threshold: 10, velocity: 0.5 };
  recognizers.push([Hammer.Swipe, sideways, "pan"]);
}

jQuery(() => {
  const touchAction = phoneShell.isPresent() ? "pan-y" : "pan-y pinch-zoom";
  window.bodyGestures = jQuery(document.body).hammer({ touchAction, recognizers });
  // The gesture library drops a value that allows zooming. Without it the browser would take every swipe for itself.
  document.body.style.touchAction = touchAction;
});

/**
 * Whether a key made the click. The event's pointer tells, since a key has none. The number of clicks does not: it is 1
 * for a key on a link in some browsers.
 */
export const isByKey = ({ pointerType, detail }: Partial<PointerEvent>) =>
  pointerType === undefined ? detail === 0 : pointerType === "";

/** A key on a focused link or button is a tap as well. Enter in a form's field is not: it "clicks" another element. */
document.addEventListener("click", (event) => {
  const { target, isTrusted, clientX: x, clientY: y } = event;
  if (!isByKey(event) || !isTrusted || !(target instanceof Element) || target !== document.activeElement) return;
  jQuery(target).trigger("tap", [{ target, srcEvent: event, center: { x, y }, deltaX: 0, deltaY: 0 }]);
});
