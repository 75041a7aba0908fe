import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, fieldLabel, labelText } from "./fieldLabel";

/** The input is replaced by a select box, and keeps the ids of the chosen entries. */
const idsInput = ({ inputId, value }: FieldDrawing, name: string): Markup =>
  html`<input type="text" id="${inputId}" class="${name}" value="${value}">`;

export const fieldEditPicker = (field: FieldDrawing, name: string): Markup =>
  html`${fieldLabel(field)}${idsInput(field, name)}`;

/** A picker with an info button beside its label, which explains the field. */
export const fieldEditExplainedPicker = (field: FieldDrawing, name: string, infoId: string): Markup => html`
  <div class="fieldExplained">
    ${fieldLabel(field)}
    <button type="button" id="${infoId}" class="fieldInfo" aria-label="${labelText(field.label)}: ?">
      <i class="fa fa-info-circle" aria-hidden="true"></i>
    </button>
  </div>
  ${idsInput(field, name)}`;

/** The person or room, and the label of the button that leads to them. */
export const fieldEditContact = (field: FieldDrawing, buttonLabel: string): Markup => {
  const { label, inputId, editable } = field;
  return html`
    ${fieldLabel(field)}
    <div class="contactInputWrapper">
      <label for="${inputId}">${labelText(label, "input_search")}</label>
      ${idsInput(field, "fieldEditContact")}
      <label for="${inputId}Label">${labelText(label, "button_label_label")}</label>
      <input type="text" id="${inputId}Label" class="fieldEditContactInput" value="${buttonLabel}"
        ${Number(editable) === 0 && html`disabled`}>
    </div>`;
};
