/** Replaces matches in the text of markup. Tags stay as they are, and so does every match that begins with "<". */
export function replaceInText(markup: string, pattern: RegExp, write: (...groups: string[]) => string): string {
  const tagOrPattern = new RegExp(`${pattern.source}|<[a-zA-Z/!][^<>]*>`, "gu");
  return markup.replace(tagOrPattern, (found, ...groups) => (found.startsWith("<") ? found : write(...groups)));
}

/** Replaces every stretch from `open` to the next `close`, both with the flag "g". */
export function replaceBlocks(text: string, open: RegExp, close: RegExp, write: (content: string) => string): string {
  let result = "";
  let from = 0;
  for (;;) {
    open.lastIndex = from;
    const start = open.exec(text);
    close.lastIndex = open.lastIndex;
    const end = start && close.exec(text);
    if (!end) return result + text.slice(from);
    result += text.slice(from, start.index) + write(text.slice(open.lastIndex, end.index));
    from = close.lastIndex;
  }
}

/** A member's name after "@", as the source of a pattern with the flag "u". */
export const alias = String.raw`[-\p{L}\p{N}_.]+[\p{L}\p{N}_]`;

export const mentionLink = (name: string) => `<a href="/profiles?alias=${name}" class="at appLink">@${name}</a>`;
