import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, labelText } from "./fieldLabel";

/** A text between the fields, without an input. */
export const fieldEditLabel = ({ label }: FieldDrawing): Markup => {
  const text = labelText(label);
  return text ? html`<div class="fieldEditLabelType">${text}</div>` : html``;
};
