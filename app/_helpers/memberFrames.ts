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
