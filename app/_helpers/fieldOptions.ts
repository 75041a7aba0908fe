import { readJson } from "app/_helpers/readJson";
import type { Field, FieldOptions } from "app/types/forms";

/** The settings of a field. Some records hold them as JSON text. */
export const fieldOptions = ({ options = {} }: Pick<Field, "options">): FieldOptions =>
  typeof options === "string" ? readJson(options || "{}") : options;
