import { keepTabInside } from "app/_helpers/takeFocus";
import type { Jodit } from "jodit/esm/jodit.js";

const controls = ':is(input, button, select, textarea):enabled:not([type=hidden]), a[href], [tabindex="0"]';

/**
 * Makes the tools usable by keyboard. They are a single stop for Tab, and the kit's arrow keys move between them. A
 * popup that a tool opens keeps the focus until it closes; then the text gets it back.
 */
export function joinToolsByKey(editor: Jodit): () => void {
  const openPopup = () =>
    [...document.querySelectorAll<HTMLElement>(`.jodit-popup[data-editor_id="${editor.id}"]`)].at(-1);
  const row = editor.toolbar.container;
  let last: HTMLElement | undefined;
  const tools = () =>
    [...row.querySelectorAll<HTMLElement>("button:not(:disabled)")].filter((tool) => tool.offsetParent);
  row.tabIndex = 0;
  row.addEventListener("focusin", ({ target }) => {
    row.tabIndex = -1;
    const all = tools();
    if (target !== row) last = target as HTMLElement;
    else (last && all.includes(last) ? last : all[0])?.focus();
  });
  row.addEventListener("focusout", ({ relatedTarget }) => {
    if (!row.contains(relatedTarget as Element | null)) row.tabIndex = 0;
  });
  row.addEventListener("click", ({ target, detail }) => {
    const popup = openPopup();
    // The kit gives the popup a role that does not exist.
    popup?.setAttribute("role", "dialog");
    popup?.setAttribute("aria-label", (target as Element).closest("button")?.getAttribute("aria-label") ?? "");
    // After a press with a pointer the text keeps the focus and its selection.
    if (detail !== 0) return;
    if (popup) popup.querySelector<HTMLElement>(controls)?.focus();
    else editor.focus();
  });

  const hearKey = (event: KeyboardEvent) => {
    const popup = openPopup();
    if (!popup) return;
    if (event.key === "Escape") {
      event.stopPropagation();
      editor.e.fire("closeAllPopups");
      editor.focus();
    } else if (popup.contains(document.activeElement)) {
      keepTabInside(document.activeElement?.shadowRoot ?? popup, event);
    }
  };
  document.addEventListener("keydown", hearKey, { capture: true });
  return () => document.removeEventListener("keydown", hearKey, { capture: true });
}
