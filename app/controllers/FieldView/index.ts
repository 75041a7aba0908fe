import type { FieldType } from "app/types/forms";
import { FieldViewBase } from "./FieldViewBase";
import { FieldViewContact } from "./FieldViewContact";
import { FieldViewDatasetSelect } from "./FieldViewDatasetSelect";
import { FieldViewDate } from "./FieldViewDate";
import { FieldViewDropdown } from "./FieldViewDropdown";
import { FieldViewCheckbox, FieldViewInput, FieldViewLabel, FieldViewRelational } from "./FieldViewText";

/** How the fields of a post read, by type. A type without a viewer is not shown. */
export const FieldView: Partial<Record<FieldType | "base", typeof FieldViewBase>> = {
  base: FieldViewBase,
  label: FieldViewLabel,
  input: FieldViewInput,
  input_double: FieldViewInput,
  input_long: FieldViewInput,
  textarea: FieldViewInput,
  checkbox: FieldViewCheckbox,
  dropdown: FieldViewDropdown,
  date: FieldViewDate,
  dataset_select: FieldViewDatasetSelect,
  relational: FieldViewRelational,
  contact: FieldViewContact,
};

declare global {
  interface Zelto {
    FieldView: typeof FieldView;
  }
}
