const keptStyles = ["color", "font-weight"];

/** Pictures become attachments: the page hears the same event. Word processors bring a picture of their text along. */
export function isPicture(clipboard: DataTransfer | null): boolean {
  if (!clipboard || clipboard.types.includes("text/rtf")) return false;
  const items = [...clipboard.items];
  return items.length === 0 || items.some(({ type }) => type.includes("image"));
}

/** Pasted texts look like the others: of their own style only colour and weight stay. */
export function withoutForeignStyle(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, "text/html");
  for (const mark of body.querySelectorAll("wbr")) mark.remove();
  for (const element of body.querySelectorAll<HTMLElement>("[style]")) {
    const kept = keptStyles.map((name) => [name, element.style.getPropertyValue(name)]).filter(([, value]) => value);
    element.removeAttribute("style");
    for (const [name = "", value = ""] of kept) element.style.setProperty(name, value);
  }
  return body.innerHTML;
}
