import { html, Markup } from "app/_helpers/html";
import { sanitize } from "app/_helpers/sanitize";
import { getLabel } from "app/_helpers/y/format";
import { richText } from "app/_helpers/y/richText";
import type { Post } from "app/_models/Post";
import type { Field } from "app/types/forms";

/** What a template gets: the field's record, its post, and the value. */
export interface FieldShown extends Field {
  post_id: number;
  loop_id: number;
  user_id: number;
  model?: Post;
  /** The value to show: with the field's filter, prefix and suffix. */
  value: unknown;
  /** The value in the post's record. */
  raw: unknown;
  /** The view that draws the field. List fields use it to give each entry the filter, prefix and suffix. */
  parent: { doMod(value: unknown): unknown };
}

/** A value that members wrote, as markup. Other types become text first, because only text can be cleaned. */
export const rich = (value: unknown): Markup => new Markup(richText(String(value ?? "")));

/** Labels may hold markup, because administrators write them. */
export const labelOf = ({ label }: Pick<Field, "label">): Markup => sanitize(String(getLabel("post", label) ?? ""));

/** The field's place in the page, found by its id, with its label above the content. */
export const fieldFrame = (field: FieldShown, content: unknown): Markup => {
  const label = labelOf(field);
  return html`<div class="fieldObj fieldId${field.field_id} fieldType-${field.type}">
    ${label.text && html`<label class="fieldViewLabel">${label}</label>`}
    ${content}
  </div>`;
};

const isMissing = (field: FieldShown) => !field.value && labelOf(field).text !== "";

/**
 * A value in its box. Below a label, a dash replaces a missing value: the number 0 counts as missing, the text "0" does
 * not.
 */
export const labelledValue = (field: FieldShown, draw: (value: unknown) => unknown, boxClass = "rich"): Markup =>
  fieldFrame(
    field,
    isMissing(field)
      ? html`<div class="fieldViewValueEmtpy">-</div>`
      : html`<div class="fieldViewValue ${boxClass}">${draw(field.value)}</div>`,
  );
