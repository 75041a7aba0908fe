import { template } from "underscore";

type Template = (data: object) => string;

const delimiters = {
  evaluate: /<%([\s\S]+?)%>/g,
  interpolate: /<%=([\s\S]+?)%>/g,
  escape: /\{\{(.+?)\}\}/g,
};

const sources = new Map<string, string>();
const compiled = new Map<string, Template>();

/** Makes an area's templates known by their names. */
export function registerTemplates(templates: Record<string, string>): void {
  for (const [name, source] of Object.entries(templates)) {
    sources.set(name, source);
    compiled.delete(name);
  }
}

/**
 * Draws a template: "<% %>" runs code, "<%= %>" inserts as it stands, "{{ }}" inserts escaped. An element of the page
 * with the template's name as its id takes the place of the built-in one, so that an organisation can have its own.
 */
export function render(name: string, data: object = {}): string {
  const override = document.getElementById(name);
  if (override) return template(override.innerHTML, delimiters)(data);
  const source = sources.get(name);
  if (source === undefined) throw new Error(`There is no template ${name}`);
  let draw = compiled.get(name);
  if (!draw) {
    draw = template(source, delimiters);
    compiled.set(name, draw);
  }
  return draw(data);
}
