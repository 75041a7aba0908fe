import { escapeHtml } from "app/_helpers/html";
import { insertBlockOf, pasteIntoCode } from "app/controllers/VexEditorController/codeBlocks";
import type { Jodit } from "jodit/esm/jodit.js";
import { highlightedCode } from "./highlighting";

/** Pastes text without its look. Code becomes a block of code. */
export function pasteText(editor: Jodit, event: Pick<ClipboardEvent, "clipboardData">): void {
  const text = event.clipboardData?.getData("text/plain");
  if (!text || pasteIntoCode(editor, event)) return;
  const markup = highlightedCode(text);
  if (markup) {
    const code = document.createElement("code");
    code.innerHTML = markup;
    insertBlockOf(editor, code);
    // The caret is then in the block, where the editor's keys for code lead on.
    editor.s.setCursorIn(code, false);
  } else {
    editor.s.insertHTML(escapeHtml(text).replace(/\r?\n/g, "<br>"));
  }
  editor.synchronizeValues();
}

/** Content that is dragged into the text from elsewhere is pasted where it was dropped. */
export function pasteDropped(editor: Jodit, event: Event): void {
  if (!(event instanceof InputEvent) || event.inputType !== "insertFromDrop") return;
  const [place] = event.getTargetRanges();
  if (!place) return;
  event.preventDefault();
  const { startContainer, startOffset, endContainer, endOffset } = place;
  getSelection()?.setBaseAndExtent(startContainer, startOffset, endContainer, endOffset);
  pasteText(editor, { clipboardData: event.dataTransfer });
}

/** The files of a paste: a screenshot, or files that were copied. */
export const filesOf = ({ clipboardData }: ClipboardEvent): File[] =>
  [...(clipboardData?.items ?? [])].flatMap((item) => (item.kind === "file" ? (item.getAsFile() ?? []) : []));
