/** A field of the members' profiles. */
export interface ProfileAttribute {
  name: string;
  label: string;
}

export interface ProfileFilter extends ProfileAttribute {
  value: string;
}

/** None while the app's profile form is not known. */
export function profileAttributes(): ProfileAttribute[] {
  const form = ZELTO.forms.get(ZELTO.appSettings?.profile_form_id ?? "");
  return (form?.get("fields") ?? []).map(({ name, label }) => ({
    name,
    label: (typeof label === "string" ? label : label?.post) || name,
  }));
}

/** Goes into the address as it is: each filter becomes a parameter of its own behind the search text. */
export function combinedQuery(text: string, filters: ProfileFilter[]): string {
  const parameters = filters.map(({ name, value }) => `${name}=${encodeURIComponent(value.trim())}`);
  return `${encodeURIComponent(text)}&${parameters.join("&")}`;
}
