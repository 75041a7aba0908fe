import { writtenClass } from "app/_helpers/sanitize";
import DOMPurify from "dompurify";

const blocks = "address article aside blockquote div footer h1 h2 h3 h4 h5 h6 header hr li main ol p pre section ul";
const runs = "a b br code em i img s span strong u";

/** The styles that a word may have. Others could move it out of its message. */
const looks = ["color", "font-weight", "font-style", "text-decoration", "text-align"];

const scratch = document.createElement("i");

function lookOf(style: string): string {
  scratch.style.cssText = style;
  const kept = looks.map((name) => [name, scratch.style.getPropertyValue(name)]).filter(([, value]) => value);
  return kept.map(([name, value]) => `${name}: ${value}`).join("; ");
}

const isWritten = (name: string) => writtenClass.test(name);

const purifier = DOMPurify(window);

purifier.addHook("uponSanitizeAttribute", (_, attribute) => {
  const { attrName, attrValue } = attribute;
  if (attrName === "style") attribute.attrValue = lookOf(attrValue);
  if (attrName === "class") attribute.attrValue = attrValue.split(/\s+/).filter(isWritten).join(" ");
});

purifier.setConfig({
  ALLOWED_TAGS: `#text ${blocks} ${runs}`.split(" "),
  ALLOWED_ATTR: ["class", "href", "src", "alt", "title", "style"],
  ALLOWED_URI_REGEXP: /^https?:/i,
  ALLOW_DATA_ATTR: false,
  ALLOW_ARIA_ATTR: false,
  RETURN_DOM: true,
});

const allowed = `${blocks} ${runs}`.replaceAll(" ", "|");
/** Matches allowed elements without attributes. Most messages have no others, and need no cleaning. */
const isBare = new RegExp(`^[^<]*(?:</?(?:${allowed})>[^<]*)*$`, "i");
/** A document in which nothing runs or loads. */
const inert = document.implementation.createHTMLDocument("");

function parsed(content: string): HTMLElement {
  const box = inert.createElement("div");
  box.innerHTML = content;
  return box;
}

/** Members write text in a chat. Of elements that do not belong there, only the words stay. */
export function allowedContent(content: string): Iterable<ChildNode> {
  // The purifier makes a document for each message, which takes longer than all the rest of the cleaning.
  const box = isBare.test(content) ? parsed(content) : (purifier.sanitize(content) as unknown as HTMLElement);
  return box.childNodes;
}
