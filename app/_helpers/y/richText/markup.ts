/** Replaces in the text of markup and leaves its tags alone. `write` gets the pattern's groups. */
export function replaceInText(markup: string, pattern: RegExp, write: (...groups: string[]) => string): string {
  const tagOrPattern = new RegExp(`<[a-zA-Z/!][^<>]*>|${pattern.source}`, "g");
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

export const mentionLink = (alias: string) => `<a href="/profiles?alias=${alias}" class="at appLink">@${alias}</a>`;
