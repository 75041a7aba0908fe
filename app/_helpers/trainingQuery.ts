/** A field of the members' profiles. */
export interface ProfileAttribute {
  name: string;
  label: string;
}

export interface ProfileFilter extends ProfileAttribute {
  value: string;
}

/** The fields of the app's profile form; none while that form is not known. */
export function profileAttributes(): ProfileAttribute[] {
  const form = ZELTO.forms.get(ZELTO.appSettings?.profile_form_id ?? "");
  return (form?.get("fields") ?? []).map(({ name, label }) => ({
    name,
    label: (typeof label === "string" ? label : label?.post) || name,
  }));
}

/** The search text with the filters, ready for the address: each filter becomes a parameter behind the text. */
export function combinedQuery(text: string, filters: ProfileFilter[]): string {
  const parameters = filters.map(({ name, value }) => `${name}=${encodeURIComponent(value.trim())}`);
  return `${encodeURIComponent(text)}&${parameters.join("&")}`;
}
