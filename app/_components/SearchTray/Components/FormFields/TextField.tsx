import Input from "app/_components/FormElements/Input";
import { labelCSS } from "../looks";
import type { FilterProps } from "./types";

export default function TextField({ field, title, value, fieldValueHandler }: FilterProps) {
  return (
    <Input
      // The name becomes the input's id, and a field may be called like an element of the page.
      name={`sr${field.field_id}`}
      title={title}
      labelCSS={labelCSS}
      wrapperCSS={{ marginBottom: 0 }}
      value={value}
      handleChange={({ target }) => fieldValueHandler({ [field.name]: target.value })}
    />
  );
}
