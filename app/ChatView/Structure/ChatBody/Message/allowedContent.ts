import { writtenClass } from "app/_helpers/sanitize";
import DOMPurify from "dompurify";

const blocks = "address article aside blockquote div footer h1 h2 h3 h4 h5 h6 header hr li main ol p pre section ul";
const runs = "a b br code em i img s span strong u";

/** How a word may look. Anything else could lift it out of its message. */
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
/** Allowed elements without attributes, as most messages are: there is nothing to clean. */
const isBare = new RegExp(`^[^<]*(?:</?(?:${allowed})>[^<]*)*$`, "i");
/** Nothing in it runs or loads. */
const inert = document.implementation.createHTMLDocument("");

function parsed(content: string): HTMLElement {
  const box = inert.createElement("div");
  box.innerHTML = content;
  return box;
}

/** What members write in a chat is text: of all else in it, the words stay. */
export function allowedContent(content: string): Iterable<ChildNode> {
  // The purifier makes a document for each message, which takes longer than all else about it.
  const box = isBare.test(content) ? parsed(content) : (purifier.sanitize(content) as unknown as HTMLElement);
  return box.childNodes;
}
