import { escapeHtml } from "app/_helpers/html";
import { pasteIntoCode } from "app/controllers/VexEditorController/codeBlocks";
import type { Jodit } from "jodit/esm/jodit.js";
import { highlightedCode } from "./highlighting";

/** Only the text of what is pasted counts: as a block of code where it is code, else letter by letter. */
export function pasteText(editor: Jodit, event: ClipboardEvent): void {
  const text = event.clipboardData?.getData("text/plain");
  if (!text || pasteIntoCode(editor, event)) return;
  const code = highlightedCode(text);
  const markup = code ? `<pre><code>${code}</code></pre>` : escapeHtml(text).replace(/\r?\n/g, "<br>");
  editor.s.insertHTML(markup);
  editor.synchronizeValues();
}

/** A screenshot, or files that were copied. */
export const filesOf = ({ clipboardData }: ClipboardEvent): File[] =>
  [...(clipboardData?.items ?? [])].flatMap((item) => (item.kind === "file" ? (item.getAsFile() ?? []) : []));
