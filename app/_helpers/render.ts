import "app/_helpers/TemplateSetup";
import _ from "underscore";

type Template = (data: object) => string;

const sources = new Map<string, string>();
const compiled = new Map<string, Template>();

/** Makes an area's templates known by their names: `registerTemplates({ loopViewTemplate, … })`. */
export function registerTemplates(templates: Record<string, string>): void {
  for (const [name, source] of Object.entries(templates)) sources.set(name, source);
}

/**
 * Draws a template: "<% %>" runs code, "<%= %>" inserts as it stands, "{{ }}" inserts escaped. An element of the page
 * with the template's name as its id takes the place of the built-in one, so that an organisation can have its own.
 */
export function render(name: string, data: object = {}): string {
  const source = document.getElementById(name)?.innerHTML ?? sources.get(name);
  if (source === undefined) throw new Error(`There is no template ${name}`);
  const draw = compiled.get(source) ?? _.template(source);
  compiled.set(source, draw);
  return draw(data);
}
