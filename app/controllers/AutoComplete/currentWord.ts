/** The word at the caret that is to be completed. */
export interface CurrentWord {
  /** The beginning of the word: "@", "#", "+", "^", "!" or a capital letter. */
  symbol: string;
  word: string;
  /** The number of characters on each side of the caret that a choice replaces. */
  before: number;
  after: number;
}

/**
 * Finds a mention, which begins the text or follows a blank; a word that begins with a symbol or a capital letter; or
 * two capitalised words, such as a name.
 */
const pattern = /([ \n]@|^@)[^ \n]*[ ]*[^a-z@.! \n]*$|([#+^!A-Z])[^ \n]*$|([#+^!A-Z])[^ \n]*[ ]*[A-Z][^ \n]*$/;

/** No name is longer than this, and the pattern is slow on very long words. */
const furthest = 200;

/** `completed` is the last choice. It is finished, so it is not completed again. */
export function currentWord(before: string, after: string, completed?: string): CurrentWord | undefined {
  const [found, mention, sign, letter] = pattern.exec(before.slice(-furthest)) ?? [];
  if (found === undefined) return undefined;
  const open = completed && before.includes(completed) ? found.replace(`${completed} `, () => "") : found;
  const front = open.replace(/^[\n #@+^!]+/, "");
  const [rest = ""] = /^[\p{L}\p{N}_-]*/u.exec(after) ?? [];
  const symbol = mention ? "@" : (sign ?? letter ?? "");
  return { symbol, word: front + rest, before: front.length, after: rest.length };
}

/** The text with the choice and a blank in place of the word, and the new position of the caret. */
export function complete(before: string, after: string, { before: typed, after: rest }: CurrentWord, choice: string) {
  const head = `${before.slice(0, before.length - typed).replace(/[#@]+$/, "")}${choice} `;
  return { text: head + after.slice(rest), caret: head.length };
}
