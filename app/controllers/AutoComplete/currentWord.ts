/** The word at the caret that is to be completed. */
export interface CurrentWord {
  /** What it begins with: "@", "#", "+", "^", "!" or a capital letter. */
  symbol: string;
  word: string;
  /** How much of the text on both sides of the caret a choice replaces. */
  before: number;
  after: number;
}

/**
 * A mention, which begins the text or follows a blank; a word with a sign or a capital letter; or two capitalised words, such
 * as a name.
 */
const pattern = /([ \n]@|^@)[^ \n]*[ ]*[^a-z@.! \n]*$|([#+^!A-Z])[^ \n]*$|([#+^!A-Z])[^ \n]*[ ]*[A-Z][^ \n]*$/;

/** No name is longer, and the pattern takes its time over an endless word. */
const furthest = 200;

/** `completed`: what was chosen last. It is finished, and looks for nothing more. */
export function currentWord(before: string, after: string, completed?: string): CurrentWord | undefined {
  const [found, mention, sign, letter] = pattern.exec(before.slice(-furthest)) ?? [];
  if (found === undefined) return undefined;
  const open = completed && before.includes(completed) ? found.replace(`${completed} `, () => "") : found;
  const front = open.replace(/^[\n #@+^!]+/, "");
  const [rest = ""] = /^[\p{L}\p{N}_-]*/u.exec(after) ?? [];
  const symbol = mention ? "@" : (sign ?? letter ?? "");
  return { symbol, word: front + rest, before: front.length, after: rest.length };
}

/** The text with a choice and a blank in place of the word, and where the caret then stands. */
export function complete(before: string, after: string, { before: typed, after: rest }: CurrentWord, choice: string) {
  const head = `${before.slice(0, before.length - typed).replace(/[#@]+$/, "")}${choice} `;
  return { text: head + after.slice(rest), caret: head.length };
}
