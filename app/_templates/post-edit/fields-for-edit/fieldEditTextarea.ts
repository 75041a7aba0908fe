/*
 * Draws a field as its label above a multi-line text box.
 */
import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, fieldLabel, lockedState } from "./fieldLabel";

/**
 * The HTML parser drops a line break directly after the opening tag, so the one written here
 * protects a value that itself begins with an empty line.
 */
export const fieldEditTextarea = (field: FieldDrawing): Markup => html`
  ${fieldLabel(field)}
  <textarea id="${field.inputId}" class="fieldEditTextarea autoComplete" ${lockedState(field)}>
${field.value}</textarea>`;
