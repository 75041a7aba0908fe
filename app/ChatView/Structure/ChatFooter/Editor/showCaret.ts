import type { Jodit } from "jodit/esm/jodit.js";

/** The browser scrolls to the caret only for what is typed, not for what a script puts in. */
export function showCaret({ editor }: Pick<Jodit, "editor">): void {
  const selection = getSelection();
  if (!selection?.rangeCount || !editor.contains(selection.focusNode)) return;
  const { focusNode, focusOffset } = selection;
  let place = selection.getRangeAt(0).getBoundingClientRect();
  // In an empty line the caret has no box of its own.
  const line = focusNode?.childNodes[focusOffset] ?? focusNode?.childNodes[focusOffset - 1];
  if (place.height === 0 && line instanceof Element) place = line.getBoundingClientRect();
  const box = editor.getBoundingClientRect();
  if (place.bottom > box.bottom) editor.scrollTop += place.bottom - box.bottom + 4;
  else if (place.top < box.top) editor.scrollTop -= box.top - place.top + 4;
}
