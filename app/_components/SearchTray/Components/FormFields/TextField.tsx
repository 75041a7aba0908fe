import Input from "app/_components/FormElements/Input";
import { labelCSS } from "../looks";
import type { FilterProps } from "./types";

export default function TextField({ field, title, value, fieldValueHandler }: FilterProps) {
  return (
    <Input
      // An id of its own: fields may be called like elements of the page.
      name={`sr${field.field_id}`}
      title={title}
      labelCSS={labelCSS}
      wrapperCSS={{ marginBottom: 0 }}
      value={value}
      handleChange={({ target }) => fieldValueHandler({ [field.name]: target.value })}
    />
  );
}
