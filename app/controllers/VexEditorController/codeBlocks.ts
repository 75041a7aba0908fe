import type { Jodit } from "jodit/esm/jodit.js";

/**
 * A block of code is `<pre><code>` around plain text: whoever reads it sees each tag in there as text, line breaks too. The
 * kit knows nothing of that, so what is typed and pasted there goes in here.
 */
function codeAt({ focusNode }: Selection): HTMLElement | null {
  const element = focusNode instanceof Element ? focusNode : focusNode?.parentElement;
  return element?.closest("code") ?? null;
}

/** The text of a block on both sides of what is selected. */
function textAround(code: HTMLElement, selection: Selection): [before: string, after: string] {
  const { startContainer, startOffset, endContainer, endOffset } = selection.getRangeAt(0);
  const [before, after] = [document.createRange(), document.createRange()];
  before.selectNodeContents(code);
  before.setEnd(startContainer, startOffset);
  after.selectNodeContents(code);
  after.setStart(endContainer, endOffset);
  // The kit holds the caret's place with a character of its own.
  const text = (range: Range) => range.toString().replaceAll("\uFEFF", "");
  return [text(before), text(after)];
}

function typeInto(code: HTMLElement, selection: Selection, typed: string): void {
  const [before, after] = textAround(code, selection);
  // A last line without anything in it shows only when it ends, too.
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
 * Enter in a block of code: a new line, or after a blank one the way out. True: that is all. Behind the block the kit goes on
 * and begins a paragraph.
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

/** Only the text of what is pasted into a block of code goes in. */
export function pasteIntoCode(editor: Jodit, { clipboardData }: Pick<ClipboardEvent, "clipboardData">): boolean {
  const selection = getSelection();
  const code = selection && codeAt(selection);
  const text = clipboardData?.getData("text/plain");
  if (!code || !text) return false;
  typeInto(code, selection, `${text.replace(/\r\n?/g, "\n")}\n`);
  editor.synchronizeValues();
  return true;
}

/** Puts a block around the code at the caret. */
export function insertBlockOf(editor: Jodit, code: HTMLElement): void {
  const block = document.createElement("pre");
  block.append(code);
  editor.s.insertNode(block, true, false);
  // The kit's own character in front of it would take a line.
  const { previousSibling } = block;
  if (previousSibling instanceof Text && previousSibling.data === "\uFEFF") previousSibling.remove();
}

/** A block with a text, or an empty one to type into. */
export function insertCodeBlock(editor: Jodit, text = ""): void {
  const code = document.createElement("code");
  code.textContent = text;
  insertBlockOf(editor, code);
  if (!text) editor.s.setCursorIn(code);
  editor.synchronizeValues();
}
