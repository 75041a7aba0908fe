import { openAddress, safeAddressOfFrame } from "./addresses";
import { decodeURIComponentSafe } from "./y/format";
import { flags } from "./y/platform";

/**
 * Boxes of what members wrote: pasted code and files have their own, players stand in the text. A course runs in the service's
 * own player, which says when it is finished.
 */
const written = ".fieldViewSafeIFrame:not(.scormViewWrapper), .pdfViewContainer, .rich";

/** A frame may hold others: the one that stands in our own page. */
function outermost(source: Window): Window {
  let frame = source;
  while (frame.parent !== window && frame.parent !== frame) frame = frame.parent;
  return frame;
}

/**
 * Whether a window message comes from a frame in what members wrote, or from one inside it. Such a frame may ask for its size
 * and for a link to be opened; it gets no keys, changes nothing of the page's own and writes no file.
 */
export function isMemberFrame({ source }: Pick<MessageEvent, "source">): boolean {
  if (!source || !("parent" in source)) return false;
  const sender = outermost(source);
  const frames = [...document.querySelectorAll("iframe")];
  return frames.some((frame) => frame.contentWindow === sender && frame.closest(written) !== null);
}

/** Also behind "#", and in other letters: the router reads them all. */
const isSignOut = ({ pathname, hash }: URL) =>
  [pathname, hash].some((part) => /^[/#]*logout\s*$/.test(decodeURIComponentSafe(part)));

/**
 * Follows a link for such a frame. A press in it gives it the keyboard: code that opens pages by itself, as soon as somebody
 * has come to read, is not heard. Pages, letters and calls are all that it can open, and it signs nobody out.
 */
export function openLinkOfMember({ source }: Pick<MessageEvent, "source">, href: unknown, target?: unknown): void {
  const { activeElement } = document;
  const isInUse =
    activeElement instanceof HTMLIFrameElement && activeElement.contentWindow === outermost(source as Window);
  const address = safeAddressOfFrame(href);
  if (!isInUse || address === undefined || !URL.canParse(address, location.href)) return;
  const url = new URL(address, location.href);
  if (!["http:", "https:", "mailto:", "tel:"].includes(url.protocol) || isSignOut(url)) return;
  openAddress(address, target === "_blank" ? "_blank" : flags.blank);
}
