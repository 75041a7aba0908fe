/*
 * Filters by any number of a field's choices, or shows a single box if the field's values call for
 * one. The choices travel as one text with a comma before each.
 */
import { isSingleBox } from "app/_helpers/DropdownValues";
import { useState } from "react";
import { choicesOf } from "../../SearchUtils";
import BooleanField from "./BooleanField";
import TickGroup from "./TickGroup";
import type { FilterProps } from "./types";

/** Each choice keeps the place that it got when it was first ticked. */
function Choices({ field, title, value, fieldValueHandler }: FilterProps) {
  const [checkedItems, setCheckedItems] = useState(() => new Map(value.split(",").map((option) => [option, true])));
  const handleChange = (option: string, isTicked: boolean) => {
    const items = new Map(checkedItems).set(option, isTicked);
    setCheckedItems(items);
    // Ticking red and then blue reports ",red,blue"; with nothing ticked the text is empty.
    // Splitting such a text yields an empty first entry, which tickedOf drops.
    fieldValueHandler({
      [field.name]: tickedOf(items)
        .map((ticked) => `,${ticked}`)
        .join(""),
    });
  };
  return (
    <TickGroup
      name={field.name}
      title={title}
      options={choicesOf(field, tickedOf(checkedItems))}
      ticked={tickedOf(checkedItems)}
      onTick={handleChange}
    />
  );
}

const tickedOf = (items: Map<string, boolean>) =>
  [...items].flatMap(([option, isTicked]) => (option && isTicked ? option : []));

export default function CheckboxField(props: FilterProps) {
  return isSingleBox(props.field.values) ? <BooleanField {...props} /> : <Choices {...props} />;
}
