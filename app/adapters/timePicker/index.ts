import { html } from "app/_helpers/html";
import { readTime, writeTime } from "app/_helpers/timeOfDay";
import "./timePicker.css";

export interface TimePicker {
  /**
   * Sets the earliest time that the list offers, in minutes since midnight, or offers any time again without one. An
   * earlier time in the field stays.
   */
  setEarliest(minutes?: number): void;
  remove(): void;
}

const minutesApart = 15;
const wholeDay = Array.from({ length: (24 * 60) / minutesApart }, (_, index) => index * minutesApart);

let lists = 0;

/**
 * Offers the times of the day below a text field, which raises "change" when its text has changed. Any other time can
 * be typed. The list is added behind the field, so the box around both must be positioned.
 */
export function timePicker(input: HTMLInputElement): TimePicker {
  const list = document.createElement("div");
  list.className = "timeList";
  list.id = `timeList${lists++}`;
  list.setAttribute("role", "listbox");
  // Browsers put lists that scroll into the order of Tab, but this one is gone once the field is left.
  list.tabIndex = -1;
  let earliest = 0;
  let marked = -1;
  const attributes = { role: "combobox", "aria-expanded": "false", "aria-controls": list.id, autocomplete: "off" };
  for (const [name, value] of Object.entries(attributes)) input.setAttribute(name, value);
  // A phone's own keyboard would cover the list.
  input.inputMode = "none";

  const rows = () => [...list.children];

  function mark(index: number): void {
    marked = Math.max(0, Math.min(index, list.children.length - 1));
    for (const [each, row] of rows().entries()) row.setAttribute("aria-selected", String(each === marked));
    const row = list.children[marked];
    input.setAttribute("aria-activedescendant", row?.id ?? "");
    if (row) list.scrollTop = (row as HTMLElement).offsetTop - list.clientHeight / 2;
  }

  function show(): void {
    if (list.isConnected) return;
    const times = wholeDay.filter((minutes) => minutes >= earliest);
    list.innerHTML = times
      .map((minutes) => html`<div role="option" id="${list.id}-${minutes}">${writeTime(minutes)}</div>`)
      .join("");
    if (times.length === 0) return;
    input.after(list);
    input.setAttribute("aria-expanded", "true");
    const shown = readTime(input.value) ?? 0;
    mark(times.findLastIndex((minutes) => minutes <= shown));
  }

  function hide(): void {
    list.remove();
    input.setAttribute("aria-expanded", "false");
    input.removeAttribute("aria-activedescendant");
  }

  function choose(row: Element | null | undefined): void {
    hide();
    const text = row?.textContent;
    if (!text || text === input.value) return;
    input.value = text;
    input.dispatchEvent(new Event("change", { bubbles: true }));
  }

  /** Runs in the capture phase, so that all other listeners of "change" find the time in its final form. */
  function tidy(): void {
    const typed = readTime(input.value);
    if (typed !== undefined) input.value = writeTime(typed);
  }

  const keys: Record<string, () => void> = {
    ArrowDown: () => mark(marked + 1),
    ArrowUp: () => mark(marked - 1),
    Enter: () => choose(list.children[marked]),
    Escape: hide,
  };

  function hearKey(event: KeyboardEvent): void {
    if (!list.isConnected) {
      if (event.key === "ArrowDown") show();
      return;
    }
    const act = keys[event.key];
    if (!act) return;
    event.preventDefault();
    // Otherwise a dialog around the field would close as well.
    event.stopPropagation();
    act();
  }

  // A press on the list must not take the focus from the field.
  list.addEventListener("mousedown", (event) => event.preventDefault());
  list.addEventListener("click", ({ target }) => choose((target as Element).closest("[role=option]")));

  const away = new AbortController();
  const { signal } = away;
  for (const event of ["focus", "click"]) input.addEventListener(event, show, { signal });
  // While somebody types, the list is not needed.
  for (const event of ["input", "blur"]) input.addEventListener(event, hide, { signal });
  input.addEventListener("keydown", hearKey, { signal });
  input.addEventListener("change", tidy, { signal, capture: true });

  return {
    setEarliest(minutes = 0) {
      earliest = minutes;
    },
    remove() {
      away.abort();
      hide();
    },
  };
}
