import { openAddress, safeAddressOfFrame } from "./addresses";
import { decodeURIComponentSafe } from "./y/format";
import { flags } from "./y/platform";

/**
 * The boxes that hold members' content: pasted code and files have boxes of their own, and players are inside the text.
 * A course is not among them: it runs in the service's own player, which says when it is finished.
 */
const written = ".fieldViewSafeIFrame:not(.scormViewWrapper), .pdfViewContainer, .rich";

/** Frames may be inside other frames: finds the one that is in our own page. */
function outermost(source: Window): Window {
  let frame = source;
  while (frame.parent !== window && frame.parent !== frame) frame = frame.parent;
  return frame;
}

/**
 * Whether a window message comes from a frame in what members wrote, or from one inside it. Such a frame may ask for
 * its size and for a link to be opened; it gets no keys, changes nothing in the page and writes no file.
 */
export function isMemberFrame({ source }: Pick<MessageEvent, "source">): boolean {
  if (!source || !("parent" in source)) return false;
  const sender = outermost(source);
  const frames = [...document.querySelectorAll("iframe")];
  return frames.some((frame) => frame.contentWindow === sender && frame.closest(written) !== null);
}

/** Whether an address signs the member out. The router also reads addresses behind "#" and with escaped letters. */
const isSignOut = ({ pathname, hash }: URL) =>
  [pathname, hash].some((part) => /^[/#]*logout\s*$/.test(decodeURIComponentSafe(part)));

/**
 * Follows a link for a frame in members' content, but only while the frame has the focus, which a press in it gives:
 * its code cannot open pages without the reader. It can open only pages, e-mails and calls, and it cannot sign anybody
 * out.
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
