/*
 * Draws two inputs for one search value: parseRange splits the value into its bounds, and
 * makeRangeFieldValue joins them again after each change. Fields of days get day pickers, others
 * plain inputs.
 */
import Input from "app/_components/FormElements/Input";
import { makeRangeFieldValue, parseRange } from "app/_helpers/searchRange";
import styled from "app/theme/styled";
import { useRef } from "react";
import { labelCSS } from "../looks";
import { Day, Range } from "../Range";
import type { FilterProps } from "./types";

const Group = styled.fieldset({ minWidth: 0, margin: 0, padding: 0, border: 0 });
const Title = styled.legend(labelCSS, { padding: 0 });

/** Days or numbers between two bounds, each of which may be left open. */
export default function RangeField({ field, title, value, fieldValueHandler }: FilterProps) {
  const { field_id, name, type } = field;
  // Keeps both bounds between drawings, so changing one sends the other along, even if the new
  // value has not come back yet.
  const bounds = useRef(parseRange(value));
  const [min, max] = parseRange(value);
  // Takes the index first and the text later, so each input gets a handler for its own bound.
  // Blanks alone leave the bound open.
  const setBound = (index: 0 | 1) => (text: string) => {
    bounds.current[index] = text.trim();
    fieldValueHandler({ [name]: makeRangeFieldValue(...bounds.current, type) });
  };
  const isOfDays = type === "date" || type === "event_datetime";
  const bound = (index: 0 | 1, end: "Min" | "Max", first: string) => {
    // Keeps the two inputs apart: for a field named "price" they are "price_min" and "price_max",
    // while the value is still reported under "price".
    const suffix = `_${end.toLowerCase()}`;
    const shared = { id: `sr${field_id}${suffix}`, name: name + suffix, title: `${title} ${end}`, value: first };
    if (isOfDays) return <Day {...shared} placeholder="mm/dd/yyyy" onChange={setBound(index)} />;
    return (
      <Input
        {...shared}
        inputClassName={`fSRange fieldSearchRange${end}`}
        hideLabel
        wrapperCSS={{ flex: 1, minWidth: 0, marginBottom: 0 }}
        placeholder={end}
        handleChange={({ target }) => setBound(index)(target.value)}
      />
    );
  };
  return (
    <Group>
      <Title>{title}</Title>
      <Range>
        {bound(0, "Min", min)}
        {bound(1, "Max", max)}
      </Range>
    </Group>
  );
}
