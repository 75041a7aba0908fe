import type { Completeness } from "app/types/training";

/** A field of the members' profiles. */
export interface ProfileAttribute {
  name: string;
  label: string;
}

export interface ProfileFilter extends ProfileAttribute {
  value: string;
}

/** The choices that narrow a training list. Texts are as typed. */
export interface TrainingFilters {
  q: string;
  activeFilter: Completeness;
  advFilterAttrs: ProfileFilter[];
}

export const noFilters: TrainingFilters = { q: "", activeFilter: "all", advFilterAttrs: [] };

/** The fields of the app's profile form; none while that form is not known. */
export function profileAttributes(): ProfileAttribute[] {
  const form = ZELTO.forms.get(ZELTO.appSettings?.profile_form_id ?? "");
  return (form?.get("fields") ?? []).map(({ name, label }) => ({
    name,
    label: (typeof label === "string" ? label : label?.post) || name,
  }));
}

/** The search text with the filters, ready for the address: each filter becomes a parameter behind the text. */
export function combinedQuery({ q, advFilterAttrs }: Omit<TrainingFilters, "activeFilter">): string {
  const parameters = advFilterAttrs.map(({ name, value }) => `${name}=${encodeURIComponent(value.trim())}`);
  return `${encodeURIComponent(q)}&${parameters.join("&")}`;
}
