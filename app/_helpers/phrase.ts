import { t } from "app/_helpers/translator";
import { escapeHtml, Markup } from "./html";

/** Holds the place of a value while the phrase around it is escaped. It is a character that nobody can type. */
const place = "\ue0c1";

/**
 * A phrase as markup, with values that are text or markup themselves:
 * `phrase("err_alias", { name })`, `phrase("search_field", { field: html`<b>…</b>` })`.
 */
export function phrase(key: string, values: Record<string, unknown> = {}): Markup {
  const pieces: string[] = [];
  const hold = (piece: string) => `${place}${pieces.push(piece) - 1}${place}`;
  const held = Object.entries(values).map(([name, value]) => [
    name,
    value instanceof Markup ? hold(value.text) : value,
  ]);
  const text = escapeHtml(t(key, Object.fromEntries(held)));
  return new Markup(text.replace(new RegExp(`${place}(\\d+)${place}`, "g"), (_, index) => pieces[index] ?? ""));
}
