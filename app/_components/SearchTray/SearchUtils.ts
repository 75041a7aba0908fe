import { toTitleCase } from "app/_helpers/y/format";
import type { Field } from "app/types/forms";

/** What a field is called where one searches by it. */
export function getFieldLabel({ label, name }: Pick<Field, "label" | "name">): string {
  const text = typeof label === "object" ? label?.search || label?.input : label;
  return toTitleCase(String(text || name));
}
