import DOMPurify from "dompurify";
import { Markup } from "./html";

/** Players that members may show inside a text; every other frame is dropped. */
const playerHosts =
  /^(https?:)?\/\/(www\.youtube\.com|www\.youtube-nocookie\.com|player\.vimeo\.com|player\.twitch\.tv|www\.dailymotion\.com)\//i;

/** Whether a text could be more than text. */
export const mayHoldTag = (text: string) => /<[a-z/!]/i.test(text);

const purifier = DOMPurify(window);

purifier.addHook("uponSanitizeElement", (node, { tagName }) => {
  if (tagName === "iframe" && !playerHosts.test((node as Element).getAttribute("src") ?? ""))
    node.parentNode?.removeChild(node);
});

purifier.addHook("uponSanitizeAttribute", (_node, attribute) => {
  // Names that the frame's own handlers act on, and ids that scripts look for, are not for members to give.
  if (attribute.attrName === "data-view" || attribute.attrName === "data-func") attribute.keepAttr = false;
  if (attribute.attrName === "id" && attribute.attrValue !== "previewPresentation") attribute.keepAttr = false;
});

/** Markup that members wrote, with all that could run taken out. Text without a tag comes back as it was. */
export function sanitize(markup: string): Markup {
  if (!mayHoldTag(markup)) return new Markup(markup);
  return new Markup(
    purifier.sanitize(markup, {
      USE_PROFILES: { html: true },
      ADD_TAGS: ["iframe"],
      ADD_ATTR: ["target", "allow", "allowfullscreen", "frameborder"],
      FORBID_TAGS: ["form", "input", "button", "select", "textarea", "style"],
      ALLOW_DATA_ATTR: true,
    }),
  );
}
