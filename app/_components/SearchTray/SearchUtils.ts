import { DropdownValues } from "app/_helpers/DropdownValues";
import { toTitleCase } from "app/_helpers/y/format";
import type { Field } from "app/types/forms";
import { uniq } from "es-toolkit";

/** The name of a field's filter. */
export function getFieldLabel({ label, name }: Pick<Field, "label" | "name">): string {
  const text = typeof label === "object" ? label?.search || label?.input : label;
  return toTitleCase(String(text || name));
}

/** The choices of a filter. A chosen one that the form has lost still filters, so it shows until it is taken back. */
export const choicesOf = ({ values }: Field, chosen: string[]): string[] =>
  uniq([...DropdownValues.read(values), ...chosen]).filter(Boolean);
