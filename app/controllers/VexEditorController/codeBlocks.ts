import type { Jodit } from "jodit/esm/jodit.js";

/**
 * A block of code is `<pre><code>`, and its lines end with newline characters. The kit knows nothing of that: what is typed
 * and pasted there goes in here.
 */
const elementAt = (node: Node | null) => (node instanceof Element ? node : node?.parentElement);

const isNodeCode = ({ focusNode }: Selection) => Boolean(elementAt(focusNode)?.closest("code"));

/** The line of the text in which the caret stands. */
function getRowValue({ focusNode, focusOffset }: Selection): string {
  if (!(focusNode instanceof Text)) return "";
  const start = focusNode.data.lastIndexOf("\n", focusOffset - 1) + 1;
  return focusNode.data.slice(start).split("\n")[0] ?? "";
}

const isLast = (node: Node): boolean => {
  const next = node.nextSibling;
  return !next || (!next.textContent && next.nodeName !== "BR" && isLast(next));
};

function insertText(selection: Selection, text: string): void {
  selection.deleteFromDocument();
  const inserted = new Text(text);
  selection.getRangeAt(0).insertNode(inserted);
  // The last line shows only with something in it.
  if (isLast(inserted)) inserted.after(document.createElement("br"));
  selection.collapse(inserted, text.length);
}

/** The caret goes behind the block, which loses the blank line that led there. */
function codeBreakOut(selection: Selection): void {
  const block = elementAt(selection.focusNode)?.closest("pre");
  if (!block || !selection.focusNode) return;
  const range = document.createRange();
  range.setStart(selection.focusNode, selection.focusOffset);
  range.setEndAfter(block);
  const last = [...(block.querySelector("code")?.childNodes ?? [])].findLast((node) => node.textContent);
  if (last instanceof Text && !range.toString().trim()) last.data = last.data.replace(/\n[ \t]*$/, "");
  range.collapse();
  selection.removeAllRanges();
  selection.addRange(range);
}

/** Enter in a block of code: a new line after one with text, the way out after a blank one. True: the kit need not act. */
export function hearCodeKey(editor: Jodit, event: KeyboardEvent): boolean {
  const selection = getSelection();
  if (event.key !== "Enter" || event.isComposing || !selection) return false;
  if (isNodeCode(selection) && getRowValue(selection).trim()) {
    insertText(selection, "\n");
    editor.synchronizeValues();
    return true;
  }
  codeBreakOut(selection);
  return false;
}

/** Only the text of what is pasted into a block of code goes in. */
export function pasteIntoCode(editor: Jodit, event: ClipboardEvent): boolean {
  const selection = getSelection();
  const text = event.clipboardData?.getData("text/plain");
  if (!text || !selection || !isNodeCode(selection)) return false;
  insertText(selection, `${text.replace(/\r\n?/g, "\n")}\n`);
  editor.synchronizeValues();
  return true;
}

/** A block with a text, or an empty one to type into. */
export function insertCodeBlock(editor: Jodit, text = ""): void {
  const code = document.createElement("code");
  code.textContent = text;
  const block = document.createElement("pre");
  block.append(code);
  editor.s.insertNode(block, true, false);
  if (!text) editor.s.setCursorIn(code);
  editor.synchronizeValues();
}
