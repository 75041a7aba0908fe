import { toTitleCase } from "app/_helpers/y/format";
import type { Field } from "app/types/forms";

/** The name of a field's filter. */
export function getFieldLabel({ label, name }: Pick<Field, "label" | "name">): string {
  const text = typeof label === "object" ? label?.search || label?.input : label;
  return toTitleCase(String(text || name));
}
