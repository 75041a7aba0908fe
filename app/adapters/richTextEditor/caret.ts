import type { Caret } from "./types";

export function caretIn(text: Node): Caret | undefined {
  const selection = getSelection();
  let node = selection?.focusNode;
  if (!selection || !node || !text.contains(node)) return undefined;
  const way = [selection.focusOffset];
  for (; node !== text && node.parentNode; node = node.parentNode) {
    way.unshift([...node.parentNode.childNodes].indexOf(node as ChildNode));
  }
  return way;
}

/** Puts the caret at a place. Returns false when the text has no such place any more. */
export function placeCaret(text: Node, caret: Caret): boolean {
  const place = caret.at(-1) ?? 0;
  const node = caret.slice(0, -1).reduce<Node | undefined>((parent, index) => parent?.childNodes[index], text);
  const length = node instanceof Text ? node.length : node?.childNodes.length;
  if (!node || length === undefined || place > length) return false;
  getSelection()?.collapse(node, place);
  return true;
}

/** The place behind the last word. */
export function endOf(text: Node): Caret {
  const last = text.lastChild;
  if (last) return [text.childNodes.length - 1, ...endOf(last)];
  return [text instanceof Text ? text.length : 0];
}
