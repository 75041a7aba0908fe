import { decodeURIComponentSafe, getLabel } from "app/_helpers/y/format";
import { theme_color_a_default } from "app/_helpers/y/platform";
import type { Field } from "app/types/forms";

/** A part of a search as the member reads it: "status: Open". */
export interface SearchTerm {
  name: string;
  nameVal: string;
  /** The names of the picked entries, for a field whose address holds them beside the ids. */
  nameTxtVal?: string;
  value: string;
  /** The background colour of the term's tag. */
  color: string;
}

type Parameters = Record<string, string>;

/** The value of a parameter, as it was typed. */
export const readParameter = (parameters: Parameters, name: string): string =>
  decodeURIComponentSafe((parameters[name] ?? "").replaceAll("+", " "));

const advanced: Record<string, { name: string; nameVal?: (parameters: Parameters) => string }> = {
  adv_in_attach: { name: "with attachments" },
  adv_search_all_loops: { name: "ALL LOOPS" },
  adv_members: { name: "members", nameVal: (parameters) => readParameter(parameters, "txt_adv_members") },
  adv_loops: { name: "loops", nameVal: (parameters) => readParameter(parameters, "txt_adv_loops") },
  adv_start: { name: "start date", nameVal: (parameters) => readParameter(parameters, "adv_start") },
  adv_end: { name: "end date", nameVal: (parameters) => readParameter(parameters, "adv_end") },
  adv_has_image: { name: "Has attachment", nameVal: () => "Images" },
  adv_has_video: { name: "Has attachment", nameVal: () => "Videos" },
  adv_has_file: { name: "Has attachment", nameVal: () => "Files" },
};

/** The parameters of a search address, still encoded. */
export const searchParameters = (query: string): Parameters =>
  Object.fromEntries(
    query
      .replace("?", "")
      .split("&")
      .filter(Boolean)
      .map((pair) => {
        const [name = "", value = ""] = pair.split("=");
        return [name, value];
      }),
  );

/** Each of the two search trays joins choices in its own way: "Red||Blue" and ",Red,Blue". */
const choicesIn = (value: string) =>
  (value.startsWith(",") ? value.slice(1).replaceAll(",", "||") : value).replaceAll("||", " or ").replaceAll("%", "");

function fieldTerm({ name, label }: Field, parameters: Parameters): SearchTerm {
  const value = readParameter(parameters, name);
  const nameTxtVal = readParameter(parameters, `txt_${name}`);
  return {
    name: String(getLabel("post", label) ?? "").toLowerCase(),
    nameVal: nameTxtVal ? nameTxtVal.replaceAll("xxORxx", " OR ") : choicesIn(value),
    nameTxtVal,
    value,
    color: "#878787",
  };
}

/** Reads a search address back: words, form, the form's fields in their order, then the other settings. */
export function searchTerms(query: string): Record<string, SearchTerm> {
  const parameters = searchParameters(query);
  const terms: Record<string, SearchTerm> = {};
  const words = readParameter(parameters, "q");
  if (words) {
    const name = words.includes(" ") ? "terms" : "term";
    terms.q = { name, nameVal: words, value: words, color: ZELTO.appSettings?.theme_color_a || theme_color_a_default };
  }
  const value = readParameter(parameters, "form_id_i");
  // An organisation may copy its forms: "3,7".
  const forms = value.split(",").flatMap((id) => ZELTO.forms.get(id) ?? []);
  if (forms.length > 0) {
    const nameVal = forms.map((form) => form.get("name") ?? "").join(" or ");
    terms.form_id_i = { name: "type", nameVal, value, color: "#666" };
  }
  for (const field of forms.flatMap((form) => form.get("fields") ?? [])) {
    // A value of "||" alone asks for nothing.
    if (readParameter(parameters, field.name).replaceAll("||", "")) terms[field.name] ??= fieldTerm(field, parameters);
  }
  for (const [parameter, value] of Object.entries(parameters)) {
    const known = Object.hasOwn(advanced, parameter) ? advanced[parameter] : undefined;
    if (known) {
      terms[parameter] = { name: known.name, nameVal: known.nameVal?.(parameters) ?? "", value, color: "#878787" };
    }
  }
  return terms;
}
