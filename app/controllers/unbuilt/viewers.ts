import { DropdownValues } from "app/_helpers/DropdownValues";
import { html, Markup } from "app/_helpers/html";
import { getLabel, unixDateToAbrDate } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import { richText } from "app/_helpers/y/richText";
import type { Post } from "app/_models/Post";
import { drawPastedCode } from "app/controllers/PostView/postFrames/frames";
import type { Field, FieldType } from "app/types/forms";
import type { Atom, MentionEntry } from "app/types/posts";

interface FieldViewOptions {
  model?: Post;
  settings: Field;
  value: unknown;
  postId: number;
  loopId: number;
  userId: number;
}

const rich = (text: unknown) => new Markup(String(richText(text)));
const nameOf = (entry: MentionEntry | null) => entry && ("alias" in entry ? `@${entry.alias}` : entry.group_name);

/** A field's value in plain words. */
class PlainFieldView {
  readonly options: FieldViewOptions;

  constructor(options: FieldViewOptions) {
    this.options = options;
  }

  getHTML(): string {
    const { settings, value } = this.options;
    const label = rich(getLabel("post", settings.label));
    if (settings.type === "checkbox" && !Number(value)) return "";
    const isTold = settings.type === "label" || settings.type === "checkbox";
    return String(html`<div class="fieldObj fieldId${settings.field_id} fieldType-${settings.type}">
      ${label.text && html`<label class="fieldViewLabel">${label}</label>`}
      ${!isTold && html`<div class="fieldViewValue rich">${this.text()}</div>`}
    </div>`);
  }

  private text(): unknown {
    const { settings, value, model } = this.options;
    if (typeof value === "string" && value.includes("<htmlcode>"))
      return drawPastedCode(value, model?.get("display_user_name"));
    if (settings.type === "dropdown") return DropdownValues.decode(String(value));
    if (settings.type === "date") return value ? unixDateToAbrDate(Number(value), true) : "-";
    if (settings.type === "mention")
      return ([value].flat() as (MentionEntry | null)[]).map(nameOf).filter(Boolean).join(", ");
    if (settings.type === "dataset_select")
      return ([value].flat() as { name: string }[]).map(({ name }) => name).join(", ");
    return value ? rich(value) : "-";
  }
}

const plainTypes = [
  "label",
  "input",
  "input_double",
  "input_long",
  "checkbox",
  "textarea",
  "dropdown",
  "date",
] as const;
const listTypes = ["mention", "dataset_select"] as const;

export const FieldView: { [Type in FieldType]?: typeof PlainFieldView } = Object.fromEntries(
  [...plainTypes, ...listTypes].map((type) => [type, PlainFieldView]),
);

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
    const caption = note && html`<div class="atomNote rich">${rich(note)}</div>`;
    if (module_type === "images") {
      const { image_url = "", image_name = "", width = 1, height = 1 } = content;
      const original = `${ZELTO.appSettings?.cdn_url}/${image_url}`;
      const shown = imageSize(image_url, 1030, Math.round((1030 * height) / width));
      const picture = html`<img src="${shown}" alt="${image_name}" width="${width}" height="${height}">`;
      return String(html`<figure class="atomView">
        <button type="button" class="atomImages" data-original="${original}">${picture}</button>${caption}
      </figure>`);
    }
    const address = `/posts/${post_id}/atoms/${atom_id}`;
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

export const AtomView: { [Type in Atom["module_type"]]?: typeof PlainAtomView } = {
  images: PlainAtomView,
  files: PlainAtomView,
};

declare global {
  interface Zelto {
    FieldView: typeof FieldView;
  }
}
