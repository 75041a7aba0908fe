import type { Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import "./caretList.css";

/** A list of suggestions at the caret of a rich text. The text keeps the focus. */
export interface CaretList<Entry> {
  /** Shows the list; without entries it disappears. */
  show(entries: Entry[]): void;
  hide(): void;
  /**
   * Handles arrows, Enter, Tab and Escape while the list is open. Returns true for a key that the text must not get.
   */
  hear(event: KeyboardEvent): boolean;
}

let lists = 0;

interface Options {
  /** Whether the list is above the caret if there is room; else it is below. */
  isAbove?: boolean;
}

export function caretList<Entry>(
  draw: (entry: Entry) => Markup,
  choose: (entry: Entry) => void,
  { isAbove = false }: Options = {},
): CaretList<Entry> {
  const box = document.createElement("div");
  box.className = "caretList";
  box.id = `caretList${lists++}`;
  box.setAttribute("role", "listbox");
  box.setAttribute("aria-label", t("suggestions"));
  let entries: Entry[] = [];
  let chosen = 0;
  let text: Element | null = null;

  function place(): void {
    const caret = getSelection()?.rangeCount ? getSelection()?.getRangeAt(0).getBoundingClientRect() : undefined;
    if (!caret) return;
    const { offsetWidth, offsetHeight } = box;
    const isBelow = isAbove ? caret.top < offsetHeight + 8 : caret.bottom + offsetHeight + 8 <= innerHeight;
    box.style.left = `${Math.max(8, Math.min(caret.left, innerWidth - offsetWidth - 8))}px`;
    box.style.top = `${isBelow ? caret.bottom + 4 : caret.top - offsetHeight - 4}px`;
  }

  function mark(index: number): void {
    chosen = index;
    for (const [each, row] of [...box.children].entries()) row.setAttribute("aria-selected", String(each === index));
    const row = box.children[index];
    row?.scrollIntoView({ block: "nearest" });
    text?.setAttribute("aria-activedescendant", row?.id ?? "");
  }

  function hide(): void {
    entries = [];
    box.remove();
    document.removeEventListener("scroll", place, { capture: true });
    window.removeEventListener("resize", place);
    text?.removeAttribute("aria-activedescendant");
  }

  function take(index: number): void {
    const entry = entries[index];
    hide();
    if (entry !== undefined) choose(entry);
  }

  const onRow = (act: (index: number) => void) => (event: Event) => {
    const index = [...box.children].findIndex((row) => row.contains(event.target as Element));
    if (index >= 0) act(index);
  };
  // A press on the list must not take the caret from the text.
  box.addEventListener("mousedown", (event) => event.preventDefault());
  box.addEventListener("click", onRow(take));
  // Only a moving mouse marks a row, not one that rests where the list opens.
  box.addEventListener(
    "mousemove",
    onRow((index) => index !== chosen && mark(index)),
  );

  const keys: Record<string, () => void> = {
    ArrowDown: () => mark((chosen + 1) % entries.length),
    ArrowUp: () => mark((chosen - 1 + entries.length) % entries.length),
    Enter: () => take(chosen),
    Tab: () => take(chosen),
    Escape: hide,
  };

  return {
    show(found) {
      hide();
      if (found.length === 0) return;
      entries = found;
      text = document.activeElement;
      box.innerHTML = found
        .map((entry, index) => `<div role="option" id="${box.id}-${index}">${draw(entry)}</div>`)
        .join("");
      document.body.append(box);
      document.addEventListener("scroll", place, { capture: true, passive: true });
      window.addEventListener("resize", place);
      place();
      mark(0);
    },
    hide,
    hear({ key }) {
      const act = entries.length > 0 && keys[key];
      if (act) act();
      return Boolean(act);
    },
  };
}
