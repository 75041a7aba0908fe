/** Markup that may go into the page as it is. Only `html` and `sanitize` make it. */
export class Markup {
  readonly text: string;

  constructor(text: string) {
    this.text = text;
  }

  toString(): string {
    return this.text;
  }
}

const escapes: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;", "'": "&#39;" };

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (character) => escapes[character] ?? character);

function inserted(value: unknown): string {
  if (value instanceof Markup) return value.text;
  if (Array.isArray(value)) return value.map(inserted).join("");
  return value === undefined || value === null || value === false ? "" : escapeHtml(String(value));
}

/**
 * Markup with values in it: ``html`<b>${name}</b>` ``. Every value is escaped, unless it is itself the result of
 * `html` or `sanitize`; lists are joined; undefined, null and false leave nothing.
 */
export function html(parts: TemplateStringsArray, ...values: unknown[]): Markup {
  return new Markup(parts.reduce((markup, part, i) => markup + inserted(values[i - 1]) + part));
}
