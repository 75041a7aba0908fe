/*
 * Draws a field as its label above a one-line text input, disabled when `editable` is 0.
 */
import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, fieldLabel, lockedState } from "./fieldLabel";

export const fieldEditInput = (field: FieldDrawing): Markup => html`
  ${fieldLabel(field)}
  <input type="text" id="${field.inputId}" class="fieldEditInput" value="${field.value}" ${lockedState(field)}>`;
