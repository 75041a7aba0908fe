import { DropdownValues, offeredAs } from "app/_helpers/DropdownValues";
import { html, Markup } from "app/_helpers/html";
import { sanitize } from "app/_helpers/sanitize";
import { type FieldShown, labelledValue, rich } from "./fieldFrame";

const { read, decode } = DropdownValues;

export const fieldViewDropDown = (field: FieldShown): Markup => labelledValue(field, (value) => rich(decode(value)));

/** All choices of the field: a tap on another one sets it. The present one shows even if the form has lost it. */
export const fieldViewChips = (field: FieldShown): Markup => {
  const offered = read(field.values).filter(Boolean);
  const stored = decode(field.value);
  const present = offeredAs(stored, offered) ?? stored;
  const drawChip = (choice: string) =>
    choice === present
      ? html`<span class="pvSetTo pvCur" data-value="${choice}" data-fieldname="${field.name}">${choice}</span>`
      : html`<button type="button" class="dropdownInlineEdit pvSetTo pvChange" title="${choice}"
          data-value="${choice}" data-fieldname="${field.name}">${choice}</button>`;
  const choices = present && !offered.includes(present) ? [present, ...offered] : offered;
  return labelledValue(field, () => choices.map(drawChip), "pvChoices");
};

/** Records that were chosen from a data set, one on each line. */
export const fieldViewMulti = (field: FieldShown): Markup => {
  const chosen = [field.raw || []].flat() as { name: string }[];
  const lines = chosen.map(({ name }) => `${sanitize(String(field.parent.doMod(name)))}<br>`).join("");
  return labelledValue({ ...field, value: lines }, () => new Markup(lines));
};
