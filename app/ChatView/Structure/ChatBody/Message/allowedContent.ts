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

/** What members write in a chat is text: of all else in it, the words stay. */
export const allowedContent = (content: string): Iterable<ChildNode> =>
  (purifier.sanitize(content) as unknown as HTMLElement).childNodes;
