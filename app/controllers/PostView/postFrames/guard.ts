import { openAddress, safeAddressOfFrame } from "app/_helpers/addresses";
import { frameOf, isWritten } from "app/_helpers/memberFrames";
import { decodeURIComponentSafe } from "app/_helpers/y/format";
import { flags } from "app/_helpers/y/platform";

/**
 * Code that members pasted can take the keyboard and ask for links by itself; only readers may do that. Presses in a
 * frame are not heard in the page, but the browser's permission to open windows follows every press. So the frames hear
 * no presses until that of the last press in the page is used up: whichever comes then is a press in a frame.
 *
 * While the reader is in one frame, the others hear nothing. A press on a frame that hears nothing lets the reader in
 * for the next one.
 */
const pasted = ".fieldViewSafeIFrame:not(.scormViewWrapper) > iframe";

/** The page itself may need the permission of a press for this time, for instance until an answer has arrived. */
const answerTime = 1000;
const lookPause = 100;
const allowedThefts = 2;

/** Without an answer from the browser each press might be one in a frame. */
const isPermitted = () => navigator.userActivation?.isActive ?? true;

let lastPress = performance.now();
/** The last thing that the reader did, if it was the key Tab: the next frame gets the keyboard from it. */
let tab: Event | undefined;
/** Editors use the key for themselves, for instance to choose a member. Then the keyboard stays where it is. */
const isTabbing = () => tab !== undefined && !tab.defaultPrevented;
/** Whether the frames hear presses. */
let isOpen = false;
/**
 * Whether a press was permitted when the page lost the keyboard. A list that opens uses up the permission of its press
 * right after that.
 */
let wasPermitted = false;
/** What the reader gave the keyboard to: something in the page, or a frame. */
let place: HTMLElement | undefined;

function setOpen(open: boolean): void {
  isOpen = open;
  for (const frame of document.querySelectorAll<HTMLIFrameElement>(pasted)) {
    frame.style.pointerEvents = open || frame === place ? "" : "none";
  }
}

/** Notes where the reader is, from something that they did just now. */
function enter(element: HTMLElement | undefined): void {
  place = element;
  tab = undefined;
  lastPress = performance.now();
  setOpen(false);
}

/** Handing a permission on uses it up. Browsers that cannot hand it on let it end by itself, after a few seconds. */
function spendPermission(): void {
  const options = { targetOrigin: location.origin, delegate: "fullscreen" };
  if (isPermitted()) window.postMessage({}, options);
}

/** A frame gets the keyboard through its window: else the page would not notice when another frame takes it away. */
function focus(element: HTMLElement): void {
  if (element instanceof HTMLIFrameElement) element.contentWindow?.focus();
  else element.focus({ preventScroll: true });
}

/** No form has this much to say in a second. A page that is kept busy would notice a theft too late. */
const messagesASecond = 500;
const thefts = new WeakMap<Element, number>();
const talks = new WeakMap<Element, { since: number; messages: number }>();

/** Gives the keyboard back to where the reader was. A frame that goes on taking it is taken out. */
function giveBack(frame: HTMLElement): void {
  if (place) focus(place);
  else frame.blur();
  const count = (thefts.get(frame) ?? 0) + 1;
  thefts.set(frame, count);
  if (count > allowedThefts) frame.remove();
}

/** Takes a frame out that floods the page, together with the messages that still wait. */
function limit(frame: HTMLIFrameElement): void {
  const now = performance.now();
  const last = talks.get(frame);
  const talk = last && now - last.since < 1000 ? last : { since: now, messages: 0 };
  talks.set(frame, talk);
  talk.messages += 1;
  if (talk.messages <= messagesASecond) return;
  if (document.activeElement === frame) giveBack(frame);
  frame.remove();
}

/** Finds out who has the keyboard, and whether the frames can hear presses again. */
function look(): void {
  const { activeElement } = document;
  const isPressed = wasPermitted || isPermitted();
  wasPermitted = false;
  if (activeElement instanceof HTMLIFrameElement) {
    if (activeElement === place) return;
    const isEntered = isTabbing() || (isOpen && isPressed) || !activeElement.matches(pasted);
    if (isEntered) enter(activeElement);
    else giveBack(activeElement);
  } else if (!isOpen && performance.now() - lastPress > answerTime) {
    spendPermission();
    if (!isPermitted()) setOpen(true);
  }
}

/** Frames take the keyboard from each other without an event in the page. */
let watch: number | undefined;
function keepLooking(): void {
  look();
  watch = document.querySelector(pasted) ? window.setTimeout(keepLooking, lookPause) : undefined;
}

/** Whether an address signs the member out. The router also reads addresses behind "#" and with escaped letters. */
const isSignOut = ({ pathname, hash }: URL) =>
  [pathname, hash].some((part) => /^[/#]*logout\s*$/.test(decodeURIComponentSafe(part)));

/** Follows a link for the frame that the reader is in. It opens only pages, e-mails and calls, and signs nobody out. */
function followLink(frame: HTMLIFrameElement, href: unknown, target: unknown): void {
  look();
  const address = safeAddressOfFrame(href);
  if (frame !== place || !isPermitted()) return;
  if (address === undefined || !URL.canParse(address, location.href)) return;
  const url = new URL(address, location.href);
  if (!["http:", "https:", "mailto:", "tel:"].includes(url.protocol) || isSignOut(url)) return;
  openAddress(address, target === "_blank" ? "_blank" : flags.blank);
}

/** The pasted code that a message comes from, also from a frame that the code has made inside its own. */
function pastedSource({ source }: MessageEvent): HTMLIFrameElement | undefined {
  let sender = source as Window | null;
  while (sender && sender.parent !== window && sender.parent !== sender) sender = sender.parent;
  const frame = frameOf({ source: sender });
  return frame?.matches(pasted) ? frame : undefined;
}

function hear(event: MessageEvent<{ action?: string; href?: string; target?: string } | null>): void {
  const talker = pastedSource(event);
  if (talker) limit(talker);
  const { action, href, target } = event.data ?? {};
  const frame = frameOf(event);
  if (!frame) return;
  // A new frame hears what the others hear.
  if (action === "ready") setOpen(isOpen);
  if (watch === undefined) keepLooking();
  const hasLink = action === "openLink" ? frame.matches(".fieldViewSafeIFrame > iframe") : isWritten(frame);
  if (hasLink && (action === "openLink" || action === "openInAppBrowser")) followLink(frame, href, target);
}

// Before anything in the page gets the keyboard from a press, nothing has it.
window.addEventListener("pointerdown", () => enter(undefined), true);
window.addEventListener(
  "focusin",
  ({ target }) => {
    place = target as HTMLElement;
    tab = undefined;
    setOpen(isOpen);
  },
  true,
);
for (const press of ["keydown", "pointerup", "touchend"]) {
  const note = (event: Event) => {
    enter(place);
    if (event instanceof KeyboardEvent && event.key === "Tab") tab = event;
  };
  window.addEventListener(press, note, { capture: true, passive: true });
}
window.addEventListener("click", ({ target }) => {
  const frame = target instanceof Element && target.querySelector<HTMLIFrameElement>(`:scope${pasted}`);
  if (!frame) return;
  enter(frame);
  focus(frame);
});
window.addEventListener("blur", () => {
  wasPermitted = isPermitted();
  setTimeout(look);
});
window.addEventListener("message", hear);
