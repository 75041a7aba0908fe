/*
 * Draws a date as a text input below its label, with the value put in as it was given.
 */
import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, fieldLabel, lockedState } from "./fieldLabel";

export const fieldEditDate = (field: FieldDrawing): Markup => html`
  ${fieldLabel(field)}
  <input type="text" id="${field.inputId}" class="fieldEditDate fieldEditDatetime" value="${field.value}" autocomplete="off" ${lockedState(field)}>`;
