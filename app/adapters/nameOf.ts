/** What a field is called, for the control that takes its place. */
export const nameOf = (field: HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement): string =>
  field.labels?.[0]?.textContent || field.getAttribute("aria-label") || field.getAttribute("placeholder") || "";
