/** A field's accessible name, for the control that replaces it. */
export const nameOf = (field: HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement): string =>
  field.labels?.[0]?.textContent || field.getAttribute("aria-label") || field.getAttribute("placeholder") || "";
