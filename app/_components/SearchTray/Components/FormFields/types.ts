import type { Choice } from "app/adapters/selectBox";
import type { Field } from "app/types/forms";
import type { FieldValues } from "../../searchState";

/** What every filter of a form's field gets. Most read their value once, when they are made. */
export interface FilterProps {
  field: Field;
  title: string;
  value: string;
  /** Of a field whose values are picked. */
  picked: Choice[];
  /** Takes the new value under the field's name. */
  fieldValueHandler: (values: FieldValues) => void;
}
