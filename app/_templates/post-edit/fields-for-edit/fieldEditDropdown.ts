import { DropdownValues, offeredAs } from "app/_helpers/DropdownValues";
import { html, type Markup } from "app/_helpers/html";
import type { FieldOptions } from "app/types/forms";
import { type FieldDrawing, fieldLabel, lockedState } from "./fieldLabel";

const option = (choice: string, isChosen: boolean) =>
  html`<option value="${choice}" ${isChosen && html`selected`}>${choice}</option>`;

/**
 * The blank choice wins over the field's default; both are for posts that have no value yet. A value that the form does
 * not offer any more is a choice of its own, so that no edit replaces it unseen.
 */
function choices({ value, values, options }: FieldDrawing): Markup[] {
  const { blankOption, default_value } = (options ?? {}) as FieldOptions;
  const isEmpty = value === "" || value === undefined || value === null;
  const offered = DropdownValues.read(values);
  const stored = DropdownValues.decode(isEmpty ? default_value : value);
  const chosen = offeredAs(stored, offered);
  const isChosen = (choice: string) => !(isEmpty && blankOption) && choice === (chosen ?? stored);
  const isOwn = !isEmpty && chosen === undefined;
  return [
    ...(blankOption ? [option("", isEmpty)] : []),
    ...[...(isOwn ? [stored] : []), ...offered].map((choice) => option(choice, isChosen(choice))),
  ];
}

export const fieldEditDropdown = (field: FieldDrawing): Markup => html`
  ${fieldLabel(field)}
  <div class="fieldEditDropdownContainer">
    <select id="${field.inputId}" class="fieldEditDropdown" ${lockedState(field)}>${choices(field)}</select>
    <i class="fa fa-chevron-down" aria-hidden="true"></i>
  </div>`;
