/** Moves the keyboard into a dialog until the returned function is called. Escape leaves the dialog. */
export function takeFocus(dialog: HTMLElement, leave: () => void): () => void {
  const before = document.activeElement as HTMLElement | null;
  dialog.focus();
  dialog.onkeydown = (event) => {
    if (event.key === "Escape") leave();
    if (event.key !== "Tab") return;
    const controls = [...dialog.querySelectorAll<HTMLElement>("a, button, input, select, textarea")];
    const visible = controls.filter(({ offsetParent }) => offsetParent);
    const [first, last] = event.shiftKey ? [visible.at(-1), visible[0]] : [visible[0], visible.at(-1)];
    if (event.target !== last && event.target !== dialog) return;
    event.preventDefault();
    first?.focus();
  };
  return () => before?.focus();
}
