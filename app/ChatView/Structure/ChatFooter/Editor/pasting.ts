import { escapeHtml } from "app/_helpers/html";
import { insertBlockOf, pasteIntoCode } from "app/controllers/VexEditorController/codeBlocks";
import type { Jodit } from "jodit/esm/jodit.js";
import { highlightedCode } from "./highlighting";

/** Only the text of what is pasted counts: as a block of code where it is code, else letter by letter. */
export function pasteText(editor: Jodit, event: Pick<ClipboardEvent, "clipboardData">): void {
  const text = event.clipboardData?.getData("text/plain");
  if (!text || pasteIntoCode(editor, event)) return;
  const markup = highlightedCode(text);
  if (markup) {
    const code = document.createElement("code");
    code.innerHTML = markup;
    insertBlockOf(editor, code);
    // In the block, where the editor's keys for code lead on.
    editor.s.setCursorIn(code, false);
  } else {
    editor.s.insertHTML(escapeHtml(text).replace(/\r?\n/g, "<br>"));
  }
  editor.synchronizeValues();
}

/** What is dragged into the text from elsewhere is pasted where it falls. */
export function pasteDropped(editor: Jodit, event: Event): void {
  if (!(event instanceof InputEvent) || event.inputType !== "insertFromDrop") return;
  const [place] = event.getTargetRanges();
  if (!place) return;
  event.preventDefault();
  const { startContainer, startOffset, endContainer, endOffset } = place;
  getSelection()?.setBaseAndExtent(startContainer, startOffset, endContainer, endOffset);
  pasteText(editor, { clipboardData: event.dataTransfer });
}

/** A screenshot, or files that were copied. */
export const filesOf = ({ clipboardData }: ClipboardEvent): File[] =>
  [...(clipboardData?.items ?? [])].flatMap((item) => (item.kind === "file" ? (item.getAsFile() ?? []) : []));
