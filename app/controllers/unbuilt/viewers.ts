/*
 * Turns the data of an attachment into HTML text, for pictures and for files alike. One class
 * serves both types and chooses the layout by `module_type`; the table at the end leads from a
 * type to that class.
 */
import { html, Markup } from "app/_helpers/html";
import { imageSize } from "app/_helpers/y/people";
import { richText } from "app/_helpers/y/richText";
import type { Atom } from "app/types/posts";

const rich = (text: unknown) => new Markup(String(richText(text)));

interface AtomViewOptions {
  data: Atom & { showPreview: 0 | 1; hideDownload: 0 | 1 };
}

/** An attachment: its picture, or its name. */
class PlainAtomView {
  readonly options: AtomViewOptions;

  constructor(options: AtomViewOptions) {
    this.options = options;
  }

  getHTML(): string {
    const { content, note, module_type, post_id, atom_id } = this.options.data;
    // Without a note this stays the empty value itself, so no caption element is made.
    const caption = note && html`<div class="atomNote rich">${rich(note)}</div>`;
    if (module_type === "images") {
      const { image_url = "", image_name = "", width = 1, height = 1 } = content;
      const original = `${ZELTO.appSettings?.cdn_url}/${image_url}`;
      // The height follows the width of 1030: a picture of 2060 by 1000 is asked for at 1030 by
      // 500. Without sizes both count as 1, which gives a square.
      const shown = imageSize(image_url, 1030, Math.round((1030 * height) / width));
      const picture = html`<img src="${shown}" alt="${image_name}" width="${width}" height="${height}">`;
      return String(html`<figure class="atomView">
        <button type="button" class="atomImages" data-original="${original}">${picture}</button>${caption}
      </figure>`);
    }
    const address = `/posts/${post_id}/atoms/${atom_id}`;
    // A number and not a boolean, because it is also written into `data-id`; only 1 brings the
    // preview button.
    const isPreviewed = content.viewable_pdf ? 1 : 0;
    const { t } = ZELTO.___;
    return String(html`<div class="atomView atomFiles">
      <span class="fileAtomInfo" data-id="${isPreviewed}" href="${address}"><b>${content.file_name}</b> ${content.file_size}</span>
      ${isPreviewed === 1 && html`<button type="button" class="atomOpenIcon" data-id="1" href="${address}" aria-label="${t("click_for_preview")}"><i class="fa fa-file-text-o"></i></button>`}
      <button type="button" class="atomDownloadIcon" href="${address}" aria-label="${t("click_to_download")}"><i class="fa fa-download"></i></button>
      ${caption}
    </div>`);
  }
}

/**
 * Types without an entry give undefined, so whoever looks one up must allow for that.
 */
export const AtomView: { [Type in Atom["module_type"]]?: typeof PlainAtomView } = {
  images: PlainAtomView,
  files: PlainAtomView,
};
