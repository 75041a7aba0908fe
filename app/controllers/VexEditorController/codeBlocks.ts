import type { Jodit } from "jodit/esm/jodit.js";

/**
 * A block of code is `<pre><code>` around plain text: readers see tags in it as text, and its line breaks as well. The
 * editor kit does not support this, so typed and pasted text in a block is handled here.
 */
function codeAt({ focusNode }: Selection): HTMLElement | null {
  const element = focusNode instanceof Element ? focusNode : focusNode?.parentElement;
  return element?.closest("code") ?? null;
}

/** The text of a block before and after the selection. */
function textAround(code: HTMLElement, selection: Selection): [before: string, after: string] {
  const { startContainer, startOffset, endContainer, endOffset } = selection.getRangeAt(0);
  const [before, after] = [document.createRange(), document.createRange()];
  before.selectNodeContents(code);
  before.setEnd(startContainer, startOffset);
  after.selectNodeContents(code);
  after.setStart(endContainer, endOffset);
  // The kit marks the caret's place with this character.
  const text = (range: Range) => range.toString().replaceAll("\uFEFF", "");
  return [text(before), text(after)];
}

function typeInto(code: HTMLElement, selection: Selection, typed: string): void {
  const [before, after] = textAround(code, selection);
  // Browsers show an empty last line only if it ends with a line break, too.
  const text = new Text(before + typed + (after || "\n"));
  code.replaceChildren(text);
  selection.collapse(text, before.length + typed.length);
}

function leave(block: Element, selection: Selection): void {
  const range = document.createRange();
  range.setStartAfter(block);
  selection.removeAllRanges();
  selection.addRange(range);
}

/**
 * Handles Enter in a block of code. It begins a new line; on a blank line, it leaves the block. Returns true if the key
 * is done with. After the block was left, the kit must handle the key as well, to begin a paragraph.
 */
export function hearCodeKey(editor: Jodit, event: KeyboardEvent): boolean {
  const selection = getSelection();
  const code = selection && codeAt(selection);
  if (event.key !== "Enter" || event.isComposing || !code) return false;
  const [before, after] = textAround(code, selection);
  const line = [before.split("\n").at(-1), after.split("\n")[0]].join("");
  if (line.trim()) {
    typeInto(code, selection, "\n");
    editor.synchronizeValues();
    return true;
  }
  if (!after.trim()) code.textContent = before.trimEnd();
  const block = code.closest("pre");
  if (block) leave(block, selection);
  return false;
}

/** Inserts only the text of a pasted content into a block of code. Returns false if the caret is in no block. */
export function pasteIntoCode(editor: Jodit, { clipboardData }: Pick<ClipboardEvent, "clipboardData">): boolean {
  const selection = getSelection();
  const code = selection && codeAt(selection);
  const text = clipboardData?.getData("text/plain");
  if (!code || !text) return false;
  typeInto(code, selection, `${text.replace(/\r\n?/g, "\n")}\n`);
  editor.synchronizeValues();
  return true;
}

/** Puts the code at the caret, within a block. */
export function insertBlockOf(editor: Jodit, code: HTMLElement): void {
  const block = document.createElement("pre");
  block.append(code);
  editor.s.insertNode(block, true, false);
  // The kit puts its own character in front of the block, which would add an empty line.
  const { previousSibling } = block;
  if (previousSibling instanceof Text && previousSibling.data === "\uFEFF") previousSibling.remove();
}

/** Inserts a block with a text, or an empty one to type into. */
export function insertCodeBlock(editor: Jodit, text = ""): void {
  const code = document.createElement("code");
  code.textContent = text;
  insertBlockOf(editor, code);
  if (!text) editor.s.setCursorIn(code);
  editor.synchronizeValues();
}
