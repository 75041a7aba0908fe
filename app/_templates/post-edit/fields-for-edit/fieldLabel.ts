import { html, type Markup } from "app/_helpers/html";
import { getLabel } from "app/_helpers/y/format";
import type { Field } from "app/types/forms";

/** What a template gets: the field's record, the value that is drawn, and the id for its main input. */
export interface FieldDrawing extends Partial<Field> {
  value?: unknown;
  inputId: string;
}

/** The text of a field's label for a place in the editor, "input" being the main one. */
export const labelText = (label: Field["label"], role = "input"): string => String(getLabel(role, label) ?? "");

export const requiredMark = (required: unknown) =>
  Number(required) === 1 && html`<span class="required" aria-hidden="true">*</span>`;

/** The label above a field's main input. */
export const fieldLabel = ({ label, required, inputId }: FieldDrawing): Markup =>
  html`<label class="fieldEditLabel" for="${inputId}">${labelText(label)}${requiredMark(required)}</label>`;

/** A field that is not editable can only be read: its value is sent back unchanged. */
export const lockedState = ({ editable }: FieldDrawing) => Number(editable) === 0 && html`disabled`;
