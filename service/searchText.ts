/** Looking for words in what members wrote. */

const entities: Record<string, string> = { "&amp;": "&", "&lt;": "<", "&gt;": ">", "&quot;": '"', "&nbsp;": " " };

/** Rich text as plain text. */
export const plainText = (markup: string): string =>
  markup
    .replace(/<[^>]*>/g, " ")
    .replace(/&\w+;/g, (entity) => entities[entity] ?? entity)
    .replace(/\s+/g, " ")
    .trim();

export const wordsOf = (typed: string): string[] =>
  typed.toLowerCase().replaceAll('"', " ").split(/\s+/).filter(Boolean);

/** Whether all words are somewhere in the texts. */
export function holdWords(texts: string[], words: string[]): boolean {
  const all = texts.join("\n").toLowerCase();
  return words.every((word) => all.includes(word));
}

const escapes: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;" };
const escaped = (text: string) => text.replace(/[&<>"]/g, (character) => escapes[character] ?? character);

/** The number of characters that are shown on each side of a word. */
const margin = 60;

/**
 * The passage around the first word that is in the text, as markup with the words marked; undefined if there is none.
 */
export function passageIn(text: string, words: string[]): string | undefined {
  const lower = text.toLowerCase();
  const places = words.map((word) => lower.indexOf(word)).filter((place) => place >= 0);
  if (places.length === 0) return undefined;
  const place = Math.min(...places);
  const start = place < margin ? 0 : text.lastIndexOf(" ", place - margin) + 1;
  const end = text.indexOf(" ", place + margin);
  const passage = text.slice(start, end < 0 ? undefined : end);
  const marked = new RegExp(`(${words.map((word) => word.replace(/[.*+?^${}()|[\]\\]/g, "\\$&")).join("|")})`, "gi");
  // Every second piece is one of the words.
  const pieces = passage
    .split(marked)
    .map((piece, index) => (index % 2 ? `<em>${escaped(piece)}</em>` : escaped(piece)));
  return `${start > 0 ? "… " : ""}${pieces.join("")}${end < 0 ? "" : " …"}`;
}
