import type { Choice } from "app/adapters/selectBox";
import type { Field } from "app/types/forms";
import type { FieldValues } from "../../searchState";

/** The props of a filter for a form's field. Most filters read their value once, when they are made. */
export interface FilterProps {
  field: Field;
  title: string;
  value: string;
  /** The picked entries, for fields that have a picker. */
  picked: Choice[];
  /** Takes the new value under the field's name. */
  fieldValueHandler: (values: FieldValues) => void;
}
