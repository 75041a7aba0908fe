import { t } from "app/_helpers/translator";
import "app/_helpers/TemplateSetup";
import _ from "underscore";
import { html } from "./html";
import { phrase } from "./phrase";

type Template = (data: object) => string;

const sources = new Map<string, string>();
const compiled = new Map<string, Template>();

/** What every template can call beside its data. */
const shared: Record<string, unknown> = {
  html,
  phrase,
  t,
};

/** Gives all templates a function: `shareWithTemplates({ userAvatar })`. */
export const shareWithTemplates = (functions: Record<string, unknown>) => Object.assign(shared, functions);

/** Makes an area's templates known by their names: `registerTemplates({ loopViewTemplate, … })`. */
export function registerTemplates(templates: Record<string, string>): void {
  for (const [name, source] of Object.entries(templates)) sources.set(name, source);
}

/** An element of the page with the template's name as its id replaces the built-in template. */
const ownSource = (name: string) => document.getElementById(name)?.innerHTML;

/**
 * Names that templates look up outside their record: those of the template engine and of the page. `name` and `status`
 * are texts of the window, but a template means its record's.
 */
const isOutside = (name: string) =>
  /^(__[a-z]|obj)$/.test(name) ||
  (Object.hasOwn(globalThis, name) && typeof Reflect.get(globalThis, name) !== "string");

/**
 * A template reads undefined for a value that its record does not have. Otherwise one missing value would keep the
 * record from being drawn.
 */
const lenient = (data: object) => new Proxy(data, { has: (known, name) => name in known || !isOutside(String(name)) });

function draw(source: string, data: object): string {
  const template = compiled.get(source) ?? _.template(source);
  compiled.set(source, template);
  return template(lenient({ ...data, ...shared }));
}

/**
 * Draws a template: "<% %>" runs code, "{{ }}" inserts a value, escaped unless it is `Markup`. An organisation can have
 * its own version of the template in the page.
 */
export function render(name: string, data: object = {}): string {
  const source = ownSource(name) ?? sources.get(name);
  if (source === undefined) throw new Error(`There is no template ${name}`);
  return draw(source, data);
}

/**
 * Draws something that has one template for each kind of record, such as rows: `renderKind("event_vo",
 * "ListItemTemplate", post)`. Without a template for "event_vo" that of "event" is used, then the default one.
 */
export function renderKind(kind: string, name: string, data: object): string {
  const names = [kind, kind.split("_")[0]].map((each) => each + name);
  const find = (look: (each: string) => string | undefined) => names.map(look).find((each) => each !== undefined);
  const source = find(ownSource) ?? find((each) => sources.get(each));
  return source === undefined ? render(`default${name}`, data) : draw(source, data);
}
