import { sanitize } from "app/_helpers/sanitize";
import parse from "html-react-parser";
import { createElement, type ReactElement, type ReactNode } from "react";
import { alias, mentionLink, replaceInText } from "./markup";
import { appPage, openTagIn, playerOf, type WebAddress, webAddresses } from "./webAddresses";

function playerIn(address: string): string | undefined {
  const film = address.includes("youtu") && /(?:v=|youtu\.be\/|youtube\.com\/embed\/)([^&?/]+)/.exec(address)?.[1];
  if (film) return playerOf("youtube", film);
  const number = /vimeo\.com\/(\d+)/.exec(address)?.[1];
  return number && playerOf("vimeo", number);
}

/** The link or player for an address. `followLinks` answers the clicks on all such links. */
function linkTo({ address, secure }: WebAddress, openTag: string): ReactElement | undefined {
  const player = playerIn(address);
  if (player) return <iframe src={player} title="Video" width="100%" height="325" frameBorder="0" allowFullScreen />;
  const page = appPage(address);
  if (page) {
    return (
      <a href={page.path} className="richPostLink appLink">
        {page.name ?? page.label}
      </a>
    );
  }
  if (/\s/.test(address) || openTag) return undefined;
  return (
    <a href={`http${secure ? "s" : ""}://${address}`} className="offsite">
      {address}
      <span className="offsiteLink" />
    </a>
  );
}

const colourCodes = "ff6600|0000ff|ff0000|ff00ff|ffff00|00ff00";
/** No hashtag is as long as these limits. They keep the search fast in long rows of dots. */
const hashtag = new RegExp(`#(?!${colourCodes})([A-Za-z\\d.]{1,99}(?:[A-Za-z\\-._]{1,99}[\\w-]+|[A-Za-z]))`);

/**
 * Turns the simple formatting of plain messages, such as "*bold*", into markup. Each step reads what the ones before it
 * wrote.
 */
function formatted(text: string): string {
  let markup = text
    .replace(/(?<=[^.][.!?][ \n]+|<li> |\| )\p{Ll}/gu, (letter) => letter.toUpperCase())
    .replace(/(?<=[\n>])[*-] (\S.+)/g, "<li>$1</li>")
    .replace(/(^! |\n)[>|] (\S.+)/g, (_, before, quoted) => `${before.trimEnd()}\n<blockquote>${quoted}</blockquote>`);
  markup = replaceInText(markup, /(?<=^|[ >\n])\*([^ <*][^*]*)\*/, (bold) => `<strong>${bold}</strong>`);
  markup = replaceInText(markup, /(?<=[ >\n])_([^_]+)_/, (underlined) => `<u>${underlined}</u>`);
  markup = replaceInText(markup, /(?<=[ >\n])%([^%]+)%/, (emphasised) => `<em>${emphasised}</em>`);
  markup = replaceInText(markup, hashtag, (tag) => `<a href="/search?q=%23${tag}" class="hash appLink">#${tag}</a>`);
  markup = markup
    .replace(/\n--([^-\n].*)/g, '<div class="sigToggle">...</div><div class="sigHide">$1</div>')
    .replace(".@", "@");
  return replaceInText(markup, new RegExp(`(?<=^|[^\\p{L}\\d\\n])@(${alias})`, "u"), mentionLink);
}

function elementOf(text: string, key?: number): ReactElement {
  const parts: ReactNode[] = [];
  let from = 0;
  for (const found of webAddresses(text, `"'@`)) {
    const link = linkTo(found, openTagIn(text.slice(from, found.end)));
    if (!link) continue;
    parts.push(text.slice(from, found.start), link);
    from = found.end;
  }
  const remainder = formatted(text.slice(from));
  parts.push(parse(String(sanitize(remainder))));
  return createElement("div", { key }, ...parts);
}

/**
 * The counterpart of `richText` for component screens: turns a text into elements. In a list it replaces the texts and
 * leaves the elements.
 */
export function linkParserElements(input: ReactNode): ReactNode {
  if (typeof input === "string") return elementOf(input);
  if (!Array.isArray(input)) return input;
  return input.map((item, i) => (typeof item === "string" ? elementOf(item, i) : item));
}
