import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { flags } from "app/_helpers/y/platform";
import type { FieldOptions } from "app/types/forms";
import type { Atom } from "app/types/posts";
import { requiredMark } from "./requiredMark";

/** A course in a frame, and a button that opens it in a new window. Both get their address after the page is drawn. */
export function atomViewScorm({ atom_id, content }: Atom, options: FieldOptions): Markup {
  const hasFrame = "scormHideIframe" in options ? !options.scormHideIframe : !flags.isNative;
  const title = content.file_name;
  return html`<div class="scormViewWrapper ${hasFrame ? "fieldViewSafeIFrame" : "fieldViewScormNoFrame"}">
    <button type="button" id="scormBtn${atom_id}" class="offsite button scormButton">${t("open_scorm_externally")}</button>
    ${requiredMark(content, "scormViewAsterisk")}
    ${hasFrame && html`<iframe id="iframe${atom_id}" class="scormIframe" title="${title}"></iframe>`}
  </div>`;
}
