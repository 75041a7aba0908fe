import { html, type Markup } from "app/_helpers/html";
import { type FieldShown, fieldFrame, labelledValue, labelOf, rich } from "./fieldFrame";

export const fieldViewDefault = (field: FieldShown): Markup => labelledValue(field, rich);

/** A text between the fields. Markup is inserted as it is, plain text as a label. */
export const fieldViewLabelField = (field: FieldShown): Markup => {
  const label = labelOf(field);
  const isMarkup = label.text.lastIndexOf(">") > 0;
  const text = isMarkup ? label : html`<label class="fieldEditLabelType">${label}</label>`;
  return fieldFrame({ ...field, label: "" }, label.text && text);
};

/** An empty element: the system shows nothing for this kind of field. */
export const fieldViewRelational = ({ field_id }: FieldShown): Markup => html`<div id="fieldBox${field_id}"></div>`;
