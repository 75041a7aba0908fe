import type { Jodit } from "jodit/esm/jodit.js";

/** Suggestions and emoticons belong to the end of the message: the last word of its last block. */

/** The editor marks the caret's place with a character of its own. */
const shown = (text: string | null | undefined) => (text ?? "").replaceAll("\uFEFF", "");

const blocks = "p, li, pre, blockquote, div, h1, h2, h3, h4, h5, h6";

const lastBlock = ({ editor }: Pick<Jodit, "editor">) => [...editor.querySelectorAll(blocks)].at(-1) ?? editor;

/** Empty when the text ends in a blank. */
export const getLastWord = (editor: Pick<Jodit, "editor">): string =>
  shown(lastBlock(editor).textContent).split(/\s+/).at(-1) ?? "";

/** A colon beside a digit belongs to a time, a ratio or a port; one before a slash to a drive or an address. */
const emojiPart = /(?<!\d):(?!\d|(?<=\p{L}:)[/\\])[^:]*$/u;

/** The word from its last colon on: "abc:smi" looks for ":smi". Addresses have colons without any emoji. */
export const getEmojiLastWord = (word: string): string =>
  word.includes("://") ? "" : (emojiPart.exec(word)?.[0] ?? "");

/** The characters that the editor writes as references. All others, emoji too, stay as they are. */
const references: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", "\u00A0": "&nbsp;" };

export function replaceLastOccurrenceOfPattern(markup: string, pattern: string, replacement: string): string {
  const written = pattern.replace(/[&<>\u00A0]/g, (character) => references[character] ?? character);
  const start = markup.lastIndexOf(written);
  return start < 0 ? markup : markup.slice(0, start) + replacement + markup.slice(start + written.length);
}

/** Leaves the caret at the end. `replaceText` is markup. */
export function replaceLastWord(editor: Jodit, lastWord: string, replaceText: string): void {
  const markup = editor.value;
  const changed = replaceLastOccurrenceOfPattern(markup, lastWord, replaceText);
  if (changed === markup) return;
  editor.value = changed;
  editor.s.setCursorIn(editor.editor.lastChild ?? editor.editor, false);
  editor.synchronizeValues();
}

/** Whether nothing to read follows the caret. */
export function isCaretAtEnd({ editor }: Pick<Jodit, "editor">): boolean {
  const selection = getSelection();
  if (!selection?.isCollapsed || !editor.contains(selection.focusNode)) return false;
  const rest = document.createRange();
  rest.selectNodeContents(editor);
  rest.setStart(selection.focusNode as Node, selection.focusOffset);
  return shown(rest.toString()) === "";
}

/** Older browsers have no segmenter: to them a family is several characters. */
const charactersOf = (text: string) =>
  Intl.Segmenter ? Array.from(new Intl.Segmenter().segment(text), ({ segment }) => segment) : [...text];

/** How many units the last character of a text has: a family is one character of eleven. */
export const lengthOfLast = (text: string) => charactersOf(text).at(-1)?.length ?? 0;

/** Backspace takes a whole character: one of several units is selected first, and the key deletes what is selected. */
export function handleGraphemeBackspace(): void {
  const selection = getSelection();
  const { focusNode, focusOffset = 0, isCollapsed } = selection ?? {};
  if (!isCollapsed || !focusNode) return;
  const text = focusNode instanceof Text ? focusNode : focusNode.childNodes[focusOffset - 1];
  if (!(text instanceof Text)) return;
  const before = text.data.slice(0, text === focusNode ? focusOffset : undefined).replace(/\uFEFF+$/, "");
  const length = lengthOfLast(before);
  if (length > 1) selection?.setBaseAndExtent(text, before.length - length, text, before.length);
}
