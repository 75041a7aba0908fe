import DOMPurify from "dompurify";
import { Markup } from "./html";

/** Players that members may show inside a text; every other frame is dropped. */
const playerHosts =
  /^(https?:)?\/\/(www\.youtube\.com|www\.youtube-nocookie\.com|player\.vimeo\.com|player\.twitch\.tv|www\.dailymotion\.com)\//i;

/** Whether a text may hold a tag. If not, it needs no cleaning. */
export const mayHoldTag = (text: string) => /<[a-z/!]/i.test(text);

/** Whether a text holds markup, and not just a "<" before a word. */
export const isMarkup = (text: string) =>
  [...text.matchAll(/<(!--|\/?([a-z][a-z\d]*)(?=[\s/>]))[^<>]*>/gi)].some(
    ([, start, name]) => start === "!--" || !(document.createElement(name ?? "") instanceof HTMLUnknownElement),
  );

/**
 * The classes that members' markup may keep: those of our own links and signatures, and those that editors write.
 * Screens answer taps by class, so any other class could make a tap press one of the reader's buttons.
 */
export const writtenClass =
  /^(inlineLink|offsite|offsiteLink|inlinePhoneNumber|sigToggle|sigHide|(hljs|language|fr)(-.*)?)$/;
/** Classes of links to pages of the app. Only links may have them. */
const linkClass = /^(appLink|openModal|richPostLink|at|hash)$/;

const scratch = document.createElement("i");

/** The style without the properties that would move a box out of its text. */
function styleInPlace(style: string): string {
  scratch.style.cssText = style;
  if (!scratch.style.position && !scratch.style.zIndex) return style;
  scratch.style.removeProperty("position");
  scratch.style.removeProperty("z-index");
  return scratch.style.cssText;
}

/**
 * True while a text is cleaned for an editor: the editor sends the text back to the service, with all that it holds.
 */
let keepsClasses = false;

const purifier = DOMPurify(window);

purifier.addHook("uponSanitizeElement", (node, { tagName }) => {
  const isForeignFrame = tagName === "iframe" && !playerHosts.test((node as Element).getAttribute("src") ?? "");
  // A link inside a link leaves an empty link behind, which only keyboard users would find.
  const isEmptyLink = tagName === "a" && !node.hasChildNodes();
  if (isForeignFrame || isEmptyLink) node.parentNode?.removeChild(node);
});

purifier.addHook("uponSanitizeAttribute", (element, attribute) => {
  const { attrName, attrValue } = attribute;
  if (attrName === "style") attribute.attrValue = styleInPlace(attrValue);
  if (attrName === "class" && !keepsClasses) {
    const isLink = element.tagName === "A";
    const kept = attrValue.split(/\s+/).filter((name) => writtenClass.test(name) || (isLink && linkClass.test(name)));
    attribute.attrValue = kept.join(" ");
    attribute.keepAttr = kept.length > 0;
  }
  // Screens also answer taps by ids and data attributes. A presentation's own button is the exception, and links may
  // name a post to open.
  const isPresentation = element.id === "previewPresentation";
  if (attrName === "id") attribute.keepAttr = isPresentation;
  // The names of pictures and frames become variables of the page, which code may take for its own.
  if (attrName === "name") attribute.keepAttr = element.tagName === "MAP";
  if (attrName.startsWith("data-") && !keepsClasses) {
    attribute.keepAttr =
      (isPresentation && attrName === "data-action") || (element.tagName === "A" && attrName === "data-id");
  }
});

/**
 * Cleans markup that members wrote: takes out everything that could run, cover the page or press its buttons. All
 * classes and data attributes stay only for an editor, where screens do not answer taps on the text.
 */
export function sanitize(markup: string, options: { keepsClasses?: boolean } = {}): Markup {
  if (!mayHoldTag(markup)) return new Markup(markup);
  keepsClasses = options.keepsClasses === true;
  return new Markup(
    purifier.sanitize(markup, {
      USE_PROFILES: { html: true },
      ADD_TAGS: ["iframe"],
      ADD_ATTR: ["target", "allow", "allowfullscreen", "frameborder"],
      // A label would press the button of ours that it names, and a dialog leaves its place in the text.
      FORBID_TAGS: ["form", "input", "button", "select", "textarea", "label", "dialog", "style"],
      ALLOW_DATA_ATTR: true,
    }),
  );
}
