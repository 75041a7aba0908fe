export interface HighlightOptions {
  className: string;
  element: string;
  caseSensitive: boolean;
  /** Finds words by their beginning only. */
  wordsOnly: boolean;
}

/** Letters of any language: the engine's own word boundary knows the English ones only. */
const letter = "[\\w\\u00c0-\\u1fff\\u2c00-\\u2fff\\u3040-\\ud7ff]";
const boundary = `(?:(?<!${letter})(?=${letter})|(?<=${letter})(?!${letter}))`;

const escaped = (word: string) => word.replace(/[-[\]{}()*+?.,\\^$|#\s]/g, "\\$&");

/** The pattern that finds the words, or undefined when no word is left. */
export function patternOf(words: string[], { caseSensitive, wordsOnly }: HighlightOptions): RegExp | undefined {
  // A "#" or "@" alone would leave an empty pattern, which matches everywhere.
  const known = words.filter((word) => word && word !== "#" && word !== "@");
  if (known.length === 0) return undefined;
  // The first tag or mention is found by its bare word.
  const choices = known.map(escaped).join("|").replace(/\\#|@/, "");
  return new RegExp(`${wordsOnly ? boundary : ""}(${choices})`, caseSensitive ? "" : "i");
}

function wrapMatches(text: Text, pattern: RegExp, element: string, className: string): 0 | 1 {
  const everywhere = new RegExp(pattern, `${pattern.flags.replace("g", "")}g`);
  const matches = [...text.data.matchAll(everywhere)].filter(([match]) => match);
  // From the last match to the first, so that the places of the others stay right.
  for (const { 0: match, index } of matches.reverse()) {
    const found = text.splitText(index);
    found.splitText(match.length);
    const wrapper = document.createElement(element);
    wrapper.className = className;
    found.replaceWith(wrapper);
    wrapper.append(found);
  }
  return matches.length > 0 ? 1 : 0;
}

/** Wraps what matches under a node, but not twice. Tells whether the node itself was a text with a match. */
export function highlight(node: Node, pattern: RegExp, element = "span", className = "highlight"): 0 | 1 {
  if (node instanceof Text) return wrapMatches(node, pattern, element, className);
  if (node instanceof Element) {
    const isWrapper = node.localName === element.toLowerCase() && node.className === className;
    if (isWrapper || /^(script|style)$/i.test(node.localName)) return 0;
    for (const child of [...node.childNodes]) highlight(child, pattern, element, className);
  }
  return 0;
}
