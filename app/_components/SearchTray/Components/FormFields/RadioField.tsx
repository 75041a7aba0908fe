/*
 * Draws a field's choices as radio buttons and reports the pressed one as the field's new value,
 * which replaces the former.
 */
import { choicesOf } from "../../SearchUtils";
import TickGroup from "./TickGroup";
import type { FilterProps } from "./types";

export default function RadioField({ field, title, value, fieldValueHandler }: FilterProps) {
  return (
    <TickGroup
      type="radio"
      name={field.name}
      title={title}
      titleCSS={{ fontSize: ".8rem", textTransform: "uppercase" }}
      options={choicesOf(field, [value])}
      ticked={[value]}
      onTick={(option) => fieldValueHandler({ [field.name]: option })}
    />
  );
}
