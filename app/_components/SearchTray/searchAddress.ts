import { readParameter, searchParameters } from "app/_helpers/searchTerms";
import { searchValue, withUrgency } from "app/_helpers/searchValue";
import type { Choice } from "app/adapters/selectBox";
import {
  defaultForm,
  emptyState,
  emptyValues,
  type FieldValue,
  type FieldValues,
  type SearchState,
} from "./searchState";

/** The parameters that an address may have besides the fields of the chosen form. */
const ExcludedUrlParams = [
  "adv_members",
  "adv_loops",
  "adv_start",
  "adv_end",
  "adv_search_all_loops",
  "adv_has_file",
  "adv_has_image",
  "adv_has_video",
  "adv_include_archived",
  "adv_sort_relevance",
  "most_recent",
];

const isPicked = (value: FieldValue): value is Choice[] => Array.isArray(value);

/** A comma within a name would end it, so it is encoded. */
const inList = (text: string) => searchValue(text).replaceAll(",", "%2C");

function pieceOf([name, value]: [string, FieldValue]): string {
  if (!isPicked(value)) return value ? `&${name}=${searchValue(value)}` : "";
  if (value.length === 0) return "";
  const joined = (key: "id" | "text") => value.map((choice) => inList(choice[key])).join(",");
  return `&${name}=${joined("id")}&txt_${name}=${joined("text")}`;
}

/** The query after "/search?q=": the words, the picked values, then all others in the order in which they were set. */
export function createQValue({ fieldValues, selectedForm }: SearchState, hasHighlights = true): string {
  const names = new Set([...ExcludedUrlParams, ...selectedForm.fields.map(({ name }) => name)]);
  const asked = Object.entries(fieldValues).filter(([name]) => names.has(name));
  const picked = asked.filter(([, value]) => isPicked(value));
  const others = asked.filter(([, value]) => !isPicked(value));
  const form = Number(selectedForm.form_id);
  return [
    withUrgency(searchValue(fieldValues.q) + [...picked, ...others].map(pieceOf).join("")),
    form > 0 && `&form_id_i=${form}`,
    form === -1 && "&adv_in_attach=1",
    !hasHighlights && "&adv_no_highlight=1",
  ]
    .filter(Boolean)
    .join("");
}

/** The classic tray joins ids with "||" and names with " OR "; its searches are still saved and shared. */
const idsIn = (text: string) => text.split(/,|\|\|/).flatMap((id) => id.trim() || []);
const namesIn = (parameter: string) => parameter.split(/,|xxORxx|(?: |%20|\+)OR(?: |%20|\+)/);

function picksIn(parameters: Record<string, string>, name: string): Choice[] {
  const names = namesIn(parameters[`txt_${name}`] ?? "");
  return idsIn(readParameter(parameters, name)).map((id, index) => ({
    id,
    text: readParameter({ name: names[index] ?? "" }, "name") || id,
  }));
}

/** Reads the state of the tray from the address of the page. */
export function parseUrlParams(query: string): SearchState {
  const parameters = searchParameters(query);
  const form_id = readParameter(parameters, "form_id_i");
  const selectedSort = parameters.most_recent && !parameters.adv_sort_relevance ? "most_recent" : "adv_sort_relevance";
  const fieldValues: FieldValues = { ...emptyValues(selectedSort), adv_loops: [], adv_members: [] };
  for (const name of Object.keys(parameters)) {
    const isPicker = isPicked(fieldValues[name] ?? null) || `txt_${name}` in parameters;
    fieldValues[name] = isPicker ? picksIn(parameters, name) : readParameter(parameters, name);
  }
  return {
    ...emptyState,
    fieldValues,
    selectedSort,
    selectedForm: form_id ? { ...defaultForm, form_id } : defaultForm,
  };
}
