/*
 * Reports one choice of a field, or "" for none, from either of two kinds of control.
 */
import Select from "app/_components/FormElements/Select";
import { choicesOf } from "../../SearchUtils";
import { labelCSS } from "../looks";
import TickGroup from "./TickGroup";
import type { FilterProps } from "./types";

/** A filter with one choice at most, from a list or, if the form says so, from boxes. */
export default function DropdownField({ field, title, value, fieldValueHandler }: FilterProps) {
  const choices = choicesOf(field, [value]);
  const choose = (choice: string) => fieldValueHandler({ [field.name]: choice });
  // The boxes act as one choice: ticking another replaces the value, and unticking the current one
  // clears it.
  if (field.search_rules === "checkbox") {
    const toggle = (choice: string, isTicked: boolean) => choose(isTicked ? choice : "");
    return <TickGroup name={field.name} title={title} options={choices} ticked={[value]} onTick={toggle} />;
  }
  return (
    <div>
      <Select
        label={title}
        labelStyle={labelCSS}
        style={{ marginBottom: 0 }}
        options={["", ...choices].map((choice) => ({ key: choice, value: choice, label: choice }))}
        value={value}
        onChange={({ target }) => choose(target.value)}
      />
    </div>
  );
}
