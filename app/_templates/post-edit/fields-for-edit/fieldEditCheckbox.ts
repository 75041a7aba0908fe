/*
 * Draws a tick box inside its label, ticked if the value converts to 1, as "1" or true does.
 */
import { html, type Markup } from "app/_helpers/html";
import { type FieldDrawing, labelText } from "./fieldLabel";

export const fieldEditCheckbox = ({ label, value }: FieldDrawing): Markup => html`
  <label class="fieldEditLabel fieldEditTick">
    <input type="checkbox" class="fieldEditCheckbox" ${Number(value) === 1 && html`checked`}>
    ${labelText(label)}
  </label>`;
