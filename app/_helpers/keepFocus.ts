const controls = "a[href], button, input, select, textarea, [tabindex]";

/**
 * Before something is drawn anew: remembers the control that has the keyboard in it. The returned function gives the
 * keyboard to what stands in its place, if nobody else has taken it.
 */
export function keepFocus(box: Element): () => void {
  const { activeElement } = document;
  const named = activeElement?.closest("[id]");
  if (!activeElement || !named || !box.contains(activeElement)) return () => {};
  const controlsOf = (element: Element) => [element, ...element.querySelectorAll<HTMLElement>(controls)];
  const index = controlsOf(named).indexOf(activeElement);
  return () => {
    if (document.activeElement !== document.body) return;
    const element = document.getElementById(named.id);
    const control = element && controlsOf(element)[index];
    if (!(control instanceof HTMLElement)) return;
    if (!control.matches(controls)) control.tabIndex = -1;
    control.focus({ preventScroll: true });
  };
}
