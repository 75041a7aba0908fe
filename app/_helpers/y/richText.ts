import { sanitize } from "app/_helpers/sanitize";

/** Rich text of members as markup for the page. */
export function richText<Text>(text: Text): Text | string {
  return typeof text === "string" ? String(sanitize(text)) : text;
}
