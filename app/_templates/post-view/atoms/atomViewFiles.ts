import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { isDesktopApp } from "app/_helpers/y/platform";
import type { Flag } from "app/types/flags";
import type { Atom } from "app/types/posts";
import { atomNote } from "./atomNote";

/** An attachment, with the options of the place that shows it. */
export interface AtomShown extends Atom {
  /** A tap on a document's row opens the document below it. */
  showPreview?: Flag;
  hideDownload?: Flag;
}

const isAndroid = () => /android/i.test(navigator.userAgent);

/** Only one of the two icons is visible: the page shows the cross while the document is open. */
const openIcon = (address: string, title: string) => html`
  <button type="button" class="atomOpenIcon" data-id="1" href="${address}" title="${title}" aria-label="${title}">
    <i id="atomOpen" class="fa fa-file-o" aria-hidden="true"></i><i id="atomClose" class="fa fa-times" aria-hidden="true"></i>
  </button>`;

const downloadIcon = (address: string, title: string) => html`
  <button type="button" class="atomDownloadIcon" href="${address}" title="${title}" aria-label="${title}">
    <i class="fa fa-download" aria-hidden="true"></i>
  </button>`;

/**
 * The row of a file. Where a tap does not open documents, the element below the row is for one that opens by itself.
 */
export function atomViewFiles({ atom_id, post_id, content, note, showPreview, hideDownload }: AtomShown): Markup {
  const { file_name, file_size, file_extension, viewable_pdf, scorm_processing } = content;
  const address = `/posts/${post_id}/atoms/${atom_id}`;
  const isDocument = Boolean(viewable_pdf) || file_extension === "pdf";
  const opens = isDocument && Boolean(showPreview || isDesktopApp());
  const title = t("click_for_preview");
  return html`<div class="atomView atomFileLink">
    ${Boolean(scorm_processing) && html`<div class="scormProcessing">${t("scorm_processing_msg")}</div>`}
    <div class="atomFiles atomFile${atom_id}">
      <span class="fileAtomType">${file_extension}</span>
      <span class="fileAtomInfo" data-id="${opens ? 1 : 0}" href="${address}" ${opens && html`title="${title}"`}>
        <span class="fileAtomName">${file_name}</span>
        <span class="fileAtomSize">${file_size}</span>
      </span>
      ${opens && !isAndroid() && openIcon(address, title)}
      ${!hideDownload && downloadIcon(address, t("click_to_download"))}
      ${atomNote(note, "fileAtomNote")}
    </div>
    ${!showPreview && html`<div id="pdfView${atom_id}" class="pdfViewContainer"></div>`}
  </div>`;
}
