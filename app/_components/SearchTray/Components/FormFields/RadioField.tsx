import { DropdownValues } from "app/_helpers/DropdownValues";
import TickGroup from "./TickGroup";
import type { FilterProps } from "./types";

export default function RadioField({ field, title, value, fieldValueHandler }: FilterProps) {
  return (
    <TickGroup
      type="radio"
      name={field.name}
      title={title}
      titleCSS={{ fontSize: ".8rem", textTransform: "uppercase" }}
      options={DropdownValues.read(field.values).filter(Boolean)}
      ticked={[value]}
      onTick={(option) => fieldValueHandler({ [field.name]: option })}
    />
  );
}
