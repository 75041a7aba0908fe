const keptStyles = ["color", "font-weight"];

/**
 * Whether the clipboard has a picture. The page turns pasted pictures into attachments, by the same event. Word
 * processors add a picture of their text, which does not count.
 */
export function isPicture(clipboard: DataTransfer | null): boolean {
  if (!clipboard || clipboard.types.includes("text/rtf")) return false;
  const items = [...clipboard.items];
  return items.length === 0 || items.some(({ type }) => type.includes("image"));
}

/** Whether a colour can be read on paper. Texts that were copied from a dark page are nearly white. */
function isReadable(colour: string): boolean {
  const ink = document.createElement("canvas").getContext("2d");
  if (!ink) return true;
  for (const layer of ["white", colour]) {
    ink.fillStyle = layer;
    ink.fillRect(0, 0, 1, 1);
  }
  const [r = 0, g = 0, b = 0] = ink.getImageData(0, 0, 1, 1).data;
  return 0.299 * r + 0.587 * g + 0.114 * b < 180;
}

/** Removes the style of a pasted text, except its colour and weight, so that it looks like other texts. */
export function withoutForeignStyle(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup, "text/html");
  for (const mark of body.querySelectorAll("wbr")) mark.remove();
  for (const element of body.querySelectorAll<HTMLElement>("[style]")) {
    const kept = keptStyles
      .map((name) => [name, element.style.getPropertyValue(name)] as const)
      .filter(([name, value]) => value && (name !== "color" || isReadable(value)));
    element.removeAttribute("style");
    for (const [name, value] of kept) element.style.setProperty(name, value);
  }
  return body.innerHTML;
}
