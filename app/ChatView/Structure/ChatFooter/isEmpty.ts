/** Nothing to read in it: also a rule, a picture or an empty block of code alone. */
export const isEmpty = (markup: string) =>
  !new DOMParser().parseFromString(markup, "text/html").body.textContent.replaceAll("\uFEFF", "").trim();
