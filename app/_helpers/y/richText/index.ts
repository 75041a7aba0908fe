import "app/_css/client-main/rich-text.css";
import { escapeHtml } from "app/_helpers/html";
import { isMarkup, mayHoldTag, sanitize } from "app/_helpers/sanitize";
import { flags } from "../platform";
import { alias, mentionLink, replaceBlocks, replaceInText } from "./markup";
import { appPage, openTagIn, playerFor, type WebAddress, webAddresses } from "./webAddresses";

/** Holds the place of a code block that was taken out. It is a character that nobody can type. */
const codeMark = "\ue0c0";

function takeOutCode(text: string, blocks: string[]): string {
  return replaceBlocks(text, /<code>/g, /<\/code>/g, (content) => {
    blocks.push(`<code>${escapeHtml(content.trim())}</code>`);
    return codeMark;
  });
}

/** Lines that begin with "* " or "- " become a list. Blank lines between them leave a gap. */
function withLists(text: string): string {
  let result = "";
  let isOpen = false;
  let gap = "";
  for (const line of text.split("\n")) {
    const item = /^[*-] +(.+)/.exec(line)?.[1];
    if (item) {
      result += isOpen ? `${gap} </li><li> ${item}` : `<ul><li> ${item}`;
      isOpen = true;
      gap = "";
    } else if (isOpen && !line.trim()) {
      gap = "<br/><br/>";
    } else {
      if (isOpen) result += " </li></ul>\n\n";
      result += `${line}\n`;
      isOpen = false;
      gap = "";
    }
  }
  return isOpen ? `${result}</li></ul>` : result;
}

/** Takes out remains of older editors and of copied video addresses. */
const withoutStrayParts = (markup: string) =>
  markup.replace(/\.\.\/..\/posts\//g, "posts/").replace(/&(amp;)?feature=youtu\.be/gi, "");

/** Marks the links that members made, so that a click on one finds its way (see `followLinks`). */
const withInlineLinks = (markup: string) =>
  withoutStrayParts(markup).replace(/<a(?=\s[^<>]*href=["'])[^<>]*>/gi, (tag) =>
    /\sclass=["']/i.test(tag)
      ? tag.replace(/\sclass=["']/i, (start) => `${start}inlineLink `)
      : `<a class="inlineLink"${tag.slice(2)}`,
  );

const escapeQuotes = (text: string) => text.replace(/["']/g, escapeHtml);

/** The link or player for an address. `openTag` is the text before the address, if it may be the beginning of a tag. */
function linkTo({ address, secure }: WebAddress, openTag: string): string | undefined {
  if (mayHoldTag(openTag)) return undefined;
  const player = playerFor(address);
  if (player) {
    const src = escapeHtml(player);
    return `<iframe src="${src}" title="Video" width="100%" height="325" frameborder="0" allowfullscreen></iframe>`;
  }
  const page = appPage(address);
  if (page) {
    const label = page.name ? escapeHtml(page.name) : page.label;
    return `<a href="${escapeQuotes(page.path)}" class="richPostLink appLink">${label}</a>`;
  }
  // "word .com" is no address.
  if (/\s/.test(address) || openTag) return undefined;
  const href = `http${secure ? "s" : ""}://${escapeQuotes(address)}`;
  return `<a href="${href}" class="offsite">${address}<span class="offsiteLink"></span></a>`;
}

function withWebLinks(text: string): string {
  let result = "";
  let from = 0;
  for (const found of webAddresses(text, `"'.@`)) {
    const link = linkTo(found, openTagIn(text.slice(from, found.end)));
    if (link === undefined) continue;
    result += text.slice(from, found.start) + link;
    from = found.end;
  }
  return result + text.slice(from);
}

const mention = new RegExp(`(?<=[\\s>'"[(]|&nbsp;)@(${alias})`, "u");
const withMentions = (text: string) => replaceInText(text, mention, mentionLink);

const withPhoneNumbers = (text: string) =>
  replaceInText(
    text,
    // A number inside a link belongs to the link.
    /<a\s[\s\S]*?<\/a>|(\b(?:\+\d{1,2}\s)?\(?\d{3}\)?[\s.-]?\d{3}[\s.-]\d{4}\b)/,
    (number) => `<span class="inlinePhoneNumber">${number}</span>`,
  );

function withParagraphs(text: string): string {
  const blocks = text.split("\n\n").map((block) => {
    if (!block.trim()) return "";
    if (/div>|blockquote>|p>|<hr|<table/.test(block)) return block;
    return block.indexOf("<li>") > 0 ? `<div>${block}</div>\n` : `<p>${block}</p>`;
  });
  return blocks.join("").replace("</ol>\n", "</ol>").replace("</ul>\n", "</ul>");
}

const withLineBreaks = (text: string) =>
  text
    .split("\n")
    .filter((line) => line.trim())
    .join("<br>")
    .replace(/<br>$/, "");

/** The text without our own mark. In a plain text "<" is a character and no tag: "firms <ten people". */
function prepared(value: string): string {
  const text = value.replaceAll(codeMark, "");
  return isMarkup(text) ? text : text.replace(/<(?=[a-z/!])/gi, "&lt;");
}

/**
 * Turns what members write, plain or as HTML, into markup for the page: lists, paragraphs, players, links to pages,
 * members and phone numbers. The order of the steps counts: each reads what the ones before it wrote. The last step
 * makes the markup safe, and nothing may change it afterwards: taking a piece out could join its surroundings to a tag.
 */
export function richText<Value>(value: Value, noMentions = false): Value | string {
  if (typeof value !== "string" || value === "") return value;
  if (value.includes("<htmlcode>")) return richExternalUrlFix(value, noMentions);
  const code: string[] = [];
  // The blank in front is for a mention at the very start, which needs one before it.
  let text = ` ${withWebLinks(withInlineLinks(withLists(takeOutCode(prepared(value), code))))}`;
  if (!noMentions) text = withMentions(text);
  if (flags.isNative) text = withPhoneNumbers(text);
  text = withLineBreaks(withParagraphs(text.trim()));
  return String(sanitize(text.replaceAll(codeMark, () => code.shift() ?? "")));
}

/** The same for a text that is HTML already: only its links and mentions are changed. */
export function richExternalUrlFix(markup: string, noMentions = false): string {
  const linked = withInlineLinks(markup);
  return String(sanitize(noMentions ? linked : withMentions(linked)));
}

/** Turns an address that somebody typed into a link to an outside page. */
export function makeLink<Value>(value: Value): Value | string {
  if (typeof value !== "string" || value === "") return value;
  const text = value.replace(/[<>"']/g, escapeHtml);
  const href = value.startsWith("http") ? text : `http://${text}`;
  return `<a href="${href}" class="offsite" target="_blank">${text}</a>`;
}

const characters: Record<string, string> = { "&amp;": "&", "&quot;": '"', "&#39;": "'" };

/**
 * Code from the rich-text editor arrives with its entities escaped once more. This takes one layer off; "<" and ">"
 * stay entities, so that code never becomes markup.
 */
export function unescapePreCodeBlocks(markup: string): string {
  return replaceBlocks(markup, /<pre><code>/gi, /<\/code><\/pre>/gi, (content) => {
    const code = content.replace(/&(?:amp|quot|#39);/g, (entity) => characters[entity] ?? entity);
    return `<pre><code>${code}</code></pre>`;
  });
}
