const fields = "a[href], button, input, select, textarea, iframe, [tabindex], [contenteditable=true]";

/** Keeps Tab inside a dialog, or inside a control that hides its parts: the page behind it is out of reach. */
export function keepTabInside(
  dialog: HTMLElement | ShadowRoot,
  event: Pick<KeyboardEvent, "key" | "shiftKey" | "preventDefault">,
): void {
  if (event.key !== "Tab") return;
  const controls = [...dialog.querySelectorAll<HTMLElement>(fields)].filter(
    ({ offsetParent, tabIndex }) => offsetParent && tabIndex >= 0,
  );
  const [first, last] = event.shiftKey ? [controls.at(-1), controls[0]] : [controls[0], controls.at(-1)];
  const current = (dialog instanceof ShadowRoot ? dialog : document).activeElement;
  if (current !== last && current !== dialog && dialog.contains(current)) return;
  event.preventDefault();
  first?.focus();
}

/**
 * The element that had the focus before a dialog opened. If another dialog takes the place of the open one, the focus
 * still returns to that element.
 */
const openers = new WeakMap<HTMLElement, HTMLElement | null>();

/** Gives a dialog the focus until the returned function is called. Escape leaves the dialog. */
export function takeFocus(dialog: HTMLElement, leave: () => void): () => void {
  const before = openers.has(dialog) ? openers.get(dialog) : (document.activeElement as HTMLElement | null);
  openers.set(dialog, before ?? null);
  dialog.focus();
  dialog.onkeydown = (event) => {
    if (event.key === "Escape") leave();
    keepTabInside(dialog, event);
  };
  return () => {
    openers.delete(dialog);
    before?.focus();
  };
}
