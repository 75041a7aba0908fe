import { openAddress, safeAddressOfFrame } from "app/_helpers/addresses";
import { frameOf, isWritten } from "app/_helpers/memberFrames";
import { t } from "app/_helpers/translator";
import { confirmMsg, id } from "app/_helpers/y/feedback";
import { decodeURIComponentSafe } from "app/_helpers/y/format";
import { DESKTOP, flags } from "app/_helpers/y/platform";

/**
 * Code that members pasted can take the focus and ask for links by itself. Here it is told from its readers: only they
 * may open links and move the keyboard into a frame. Their presses in a frame are not heard in the page, so they are
 * known by what is: the pointer, the last key, and whether the browser has noticed any press at all.
 */

/** After a press, wherever it was in the page, browsers allow new windows for this time. */
const permissionTime = 5000;
/** Nobody moves a finger from the keys into a frame as quickly as this. */
const typingPause = 300;
/** Tab reaches the content of a frame a moment after the key. */
const tabTime = 1000;
const allowedThefts = 2;

/** Browsers that cannot tell are asked by the other signs alone. */
const isPermitted = () => navigator.userActivation?.isActive ?? true;

/** The times of what the reader last did in the page itself. The press that opened the first post came before. */
const last = { press: isPermitted() ? performance.now() : -permissionTime, key: 0, tab: -tabTime, move: 0 };
let hasFinger = flags.device !== DESKTOP;

const sincePress = () => performance.now() - last.press;

function notePress(event: Event): void {
  last.press = performance.now();
  last.tab = -tabTime;
  if (event instanceof KeyboardEvent) {
    last.key = last.press;
    if (event.key === "Tab") last.tab = last.press;
  } else if (event instanceof PointerEvent) {
    hasFinger = event.pointerType !== "mouse";
  }
}

/** Whether the reader went into a frame that has just got the focus. */
function isEntered(frame: Element): boolean {
  if (performance.now() - last.tab < tabTime) return true;
  const isPointedAt = frame.matches(":hover");
  if (isPointedAt && last.move > last.key) return true;
  return isPermitted() && sincePress() > (isPointedAt || hasFinger ? typingPause : permissionTime);
}

/** The element that lost the focus in this moment. */
let left: HTMLElement | undefined;
const thefts = new WeakMap<Element, number>();

/** Gives the focus back to where the reader was. A frame that goes on taking it is taken out. */
function guardFocus(former: HTMLElement | undefined): void {
  const frame = document.activeElement;
  if (!former || !(frame instanceof HTMLIFrameElement) || !isWritten(frame) || isEntered(frame)) return;
  const count = (thefts.get(frame) ?? 0) + 1;
  thefts.set(frame, count);
  if (count > allowedThefts) frame.remove();
  former.focus({ preventScroll: true });
}

/** Whether an address signs the member out. The router also reads addresses behind "#" and with escaped letters. */
const isSignOut = ({ pathname, hash }: URL) =>
  [pathname, hash].some((part) => /^[/#]*logout\s*$/.test(decodeURIComponentSafe(part)));

/** Frames whose question the reader has not answered with yes. They ask no second one. */
const asked = new WeakSet<Element>();

/**
 * Follows a link for a frame that the reader is in. After a press in the page itself nobody knows whether the reader
 * pressed the link too, so they are asked. A frame can open only pages, e-mails and calls, and it cannot sign anybody
 * out.
 */
function followLink(frame: HTMLIFrameElement, href: unknown, target: unknown): void {
  const address = safeAddressOfFrame(href);
  if (document.activeElement !== frame || !isPermitted()) return;
  if (address === undefined || !URL.canParse(address, location.href)) return;
  const url = new URL(address, location.href);
  if (!["http:", "https:", "mailto:", "tel:"].includes(url.protocol) || isSignOut(url)) return;
  const open = () => openAddress(address, target === "_blank" ? "_blank" : flags.blank);
  if (sincePress() > permissionTime) {
    open();
    return;
  }
  // Behind an open question nobody can press a link.
  if (asked.has(frame) || id("confirmMsg")?.style.display === "block") return;
  asked.add(frame);
  const accept = () => {
    asked.delete(frame);
    open();
  };
  confirmMsg("", url.href, t("continue"), accept, t("cancel"));
}

function hear(event: MessageEvent<{ action?: string; href?: string; target?: string } | null>): void {
  const { action, href, target } = event.data ?? {};
  const frame = frameOf(event);
  if (!frame) return;
  const hasLink = action === "openLink" ? frame.matches(".fieldViewSafeIFrame > iframe") : isWritten(frame);
  if (!hasLink || (action !== "openLink" && action !== "openInAppBrowser")) return;
  // The focus is judged first: a frame that took it by itself has lost it again by then.
  setTimeout(() => followLink(frame, href, target));
}

for (const press of ["keydown", "pointerdown", "pointerup", "touchend"]) {
  window.addEventListener(press, notePress, { capture: true, passive: true });
}
window.addEventListener("pointermove", () => (last.move = performance.now()), { capture: true, passive: true });
window.addEventListener("focusin", () => (last.tab = -tabTime), true);
window.addEventListener("focusout", ({ target }) => {
  left = target as HTMLElement;
  setTimeout(() => (left = undefined));
});
window.addEventListener("blur", () => setTimeout(guardFocus, 0, left));
window.addEventListener("message", hear);
