/** Whether there is nothing to read in the markup. A rule, a picture or an empty block of code alone is nothing. */
export const isEmpty = (markup: string) =>
  !new DOMParser().parseFromString(markup, "text/html").body.textContent.replaceAll("\uFEFF", "").trim();
