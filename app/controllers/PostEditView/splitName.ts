import type { ProfileNames } from "./PostSaveBody";

/** Of several words the last one is the last name. */
export function splitName(name = ""): ProfileNames {
  const words = name.trim().split(/\s+/);
  const last_name = words.length > 1 ? (words.pop() ?? "") : "";
  return { first_name: words.join(" "), last_name };
}
