import { DropdownValues } from "app/_helpers/DropdownValues";
import { html, type Markup } from "app/_helpers/html";
import type { FieldOptions } from "app/types/forms";
import { type FieldDrawing, fieldLabel, lockedState } from "./fieldLabel";

const option = (choice: string, isChosen: boolean) =>
  html`<option value="${choice}" ${isChosen && html`selected`}>${choice}</option>`;

/** The blank choice wins over the field's default; both are for posts that have no value yet. */
function choices({ value, values, options }: FieldDrawing): Markup[] {
  const { blankOption, default_value } = (options ?? {}) as FieldOptions;
  const isEmpty = value === "" || value === undefined || value === null;
  const chosen = isEmpty && !blankOption ? (default_value ?? "") : value;
  const isChosen = (choice: string) => !(isEmpty && blankOption) && DropdownValues.decode(chosen) === choice;
  return [
    ...(blankOption ? [option("", isEmpty)] : []),
    ...DropdownValues.read(values).map((choice) => option(choice, isChosen(choice))),
  ];
}

export const fieldEditDropdown = (field: FieldDrawing): Markup => html`
  ${fieldLabel(field)}
  <div class="fieldEditDropdownContainer">
    <select id="${field.inputId}" class="fieldEditDropdown" ${lockedState(field)}>${choices(field)}</select>
    <i class="fa fa-chevron-down" aria-hidden="true"></i>
  </div>`;
