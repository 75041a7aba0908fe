/**
 * The boxes that hold members' content: pasted code and files have boxes of their own, and players are inside the text.
 * A course is not among them: it runs in the service's own player, which says when it is finished.
 */
const written = ".fieldViewSafeIFrame:not(.scormViewWrapper), .pdfViewContainer, .rich";

/** The page's own frame that sent a message. Other windows and frames inside a frame are not among them. */
export const frameOf = ({ source }: Pick<MessageEvent, "source">): HTMLIFrameElement | undefined =>
  [...document.querySelectorAll("iframe")].find(({ contentWindow }) => contentWindow && contentWindow === source);

/**
 * Whether a frame is in what members wrote. Such a frame may ask for its size and for a link to be opened; it gets no
 * keys, changes nothing in the page and writes no file.
 */
export const isWritten = (frame: Element): boolean => frame.closest(written) !== null;
