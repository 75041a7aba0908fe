const controls = "a[href], button, input, select, textarea, [tabindex]";

/**
 * Call it before a box is drawn anew: it remembers which control in the box has the focus. The returned function
 * focuses the control that took its place, unless something else has the focus by then.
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
