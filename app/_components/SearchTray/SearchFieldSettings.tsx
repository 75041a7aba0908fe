/*
 * Decides by a field's type which control filters it, with one set of props for them all. Several
 * types share a control, such as date and range. The two wrappers here fit MentionField to those
 * props. A type that is not in the mapping gives undefined, although the mapping's type does not
 * say so, so callers must check before they draw it.
 */
import { fieldOptions } from "app/_helpers/fieldOptions";
import type { ComponentType } from "react";
import BooleanField from "./Components/FormFields/BooleanField";
import CheckboxField from "./Components/FormFields/CheckboxField";
import DropdownField from "./Components/FormFields/DropdownField";
import MentionField from "./Components/FormFields/MentionField";
import RadioField from "./Components/FormFields/RadioField";
import RangeField from "./Components/FormFields/RangeField";
import TextField from "./Components/FormFields/TextField";
import type { FilterProps } from "./Components/FormFields/types";

/**
 * Passes on the picked entries and not the text in value, because a picker needs both the id and
 * the name of each.
 */
const MemberFilter = ({ field, title, picked, fieldValueHandler }: FilterProps) => (
  <MentionField
    name={field.name}
    label={title}
    mentionType="users"
    isSimple
    value={picked}
    fieldValueHandler={fieldValueHandler}
  />
);

/**
 * Like MemberFilter, but the choices are tied to the data set named in the field's own options.
 */
const DataSetFilter = ({ field, title, picked, fieldValueHandler }: FilterProps) => (
  <MentionField
    name={field.name}
    label={title}
    mentionType="data"
    dataSet={fieldOptions(field).data_set_id}
    value={picked}
    fieldValueHandler={fieldValueHandler}
  />
);

/** The filter for each type of field. Fields of other types cannot be searched by here. */
export const FieldComponentMapping: Record<string, ComponentType<FilterProps>> = {
  boolean: BooleanField,
  checkbox: CheckboxField,
  dataset_select: DataSetFilter,
  dropdown: DropdownField,
  mention: MemberFilter,
  range: RangeField,
  date: RangeField,
  event_datetime: RangeField,
  radio: RadioField,
  string: TextField,
  input: TextField,
  textarea: TextField,
  input_double: TextField,
  input_long: TextField,
  viewer_input: TextField,
};
