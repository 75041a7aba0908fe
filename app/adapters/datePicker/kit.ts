import dayjs from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat";
import { Calendar, months } from "vanilla-calendar-pro";
import "vanilla-calendar-pro/styles/core.css";
import "vanilla-calendar-pro/styles/months.css";
import "app/adapters/popups";
import { languageData } from "app/adapters/languageData";
import type { DatePicker, DatePickerOptions } from "./types";
import "./datePicker.css";

dayjs.extend(customParseFormat);

/** Height in pixels of a calendar that shows six weeks, with the space around it. */
const height = 330;

/** A limit before all days that matter, because the kit cannot remove a limit. */
const anyDay = "1900-01-01";

export function createKit(input: HTMLInputElement, options: DatePickerOptions): DatePicker {
  const {
    format,
    alsoReads = [],
    isClearable = false,
    earliest = anyDay,
    hasYears = true,
    edge = "left",
    onClose,
  } = options;
  const isWide = options.months === 2 && innerWidth >= 640;

  function write(day: string): void {
    const text = day ? dayjs(day).format(format) : "";
    if (text === input.value) return;
    input.value = text;
    input.dispatchEvent(new Event("change", { bubbles: true }));
  }

  /** The field's place in the page when the kit put the calendar below it. */
  let anchored = { x: 0, y: 0 };
  /** How far the calendar is moved up, so that a low window shows all of it. */
  let lift = 0;
  function placeOfField() {
    const { x, y } = input.getBoundingClientRect();
    return { x: x + scrollX, y: y + scrollY };
  }
  function anchor(): void {
    anchored = placeOfField();
    // Until the calendar opens for the first time, the kit has the field itself in its place.
    if (calendar.context.mainElement === input) return;
    const { style } = calendar.context.mainElement;
    style.translate = "";
    const { top, bottom } = calendar.context.mainElement.getBoundingClientRect();
    lift = Math.max(0, Math.min(top, bottom - innerHeight));
    style.translate = `0 ${-lift}px`;
  }
  /** The calendar is an element of the page itself. It has to follow when a box around its field is scrolled. */
  function follow(): void {
    if (!calendar.context.isShowInInputMode) return;
    const { x, y } = placeOfField();
    calendar.context.mainElement.style.translate = `${x - anchored.x}px ${y - anchored.y - lift}px`;
  }

  const calendar = new Calendar(input, {
    inputMode: true,
    selectedTheme: "light",
    firstWeekday: 0,
    locale: ZELTO.___.locale(),
    dateMin: earliest as never,
    enableDateToggle: isClearable,
    // Without the arrows nobody could leave the present year.
    selectionYearsMode: hasYears || "only-arrows",
    ...(isWide && { extensions: [months], type: "multiple", displayMonthsCount: 2 }),
    onChangeToInput(self) {
      write(String(self.context.selectedDates[0] ?? ""));
      self.hide();
    },
    onShow: anchor,
    onHide: () => onClose?.(input.value),
  });
  const detach = calendar.init();
  languageData().then((language) => {
    const { dow = 0 } = language?.week ?? {};
    if (dow && input.isConnected) calendar.set({ firstWeekday: dow as 1 });
  });

  /** Makes the calendar show the day in the field's text, when it opens and while somebody types. */
  function read({ type }: Event): void {
    const day = dayjs(input.value, [format, ...alsoReads], true);
    if (type === "input" && !day.isValid()) return;
    const shown = day.isValid() ? day : dayjs();
    const { top, bottom } = input.getBoundingClientRect();
    const isAbove = innerHeight - bottom < height && top > height;
    calendar.set(
      {
        positionToInput: [isAbove ? "top" : "bottom", edge],
        selectedDates: day.isValid() ? [day.format("YYYY-MM-DD") as never] : [],
        selectedMonth: shown.month() as never,
        selectedYear: shown.year(),
      },
      { dates: true, month: true, year: true },
    );
  }
  input.addEventListener("focus", read, { capture: true });
  input.addEventListener("input", read);

  /**
   * Arrow down opens the calendar again, and moves the focus to the days, not to the buttons above them. Tab moves on
   * to the next field.
   */
  function hearKey(event: KeyboardEvent): void {
    if (!calendar.context.isShowInInputMode) {
      if (event.key !== "ArrowDown") return;
      event.preventDefault();
      event.stopImmediatePropagation();
      read(event);
      calendar.show();
      return;
    }
    // Otherwise a dialog around the field would close as well.
    if (event.key === "Escape") event.stopPropagation();
    if (event.key === "Escape" || event.key === "Tab") calendar.hide();
    if (event.key !== "ArrowDown") return;
    const days = calendar.context.mainElement;
    const day = ["[data-vc-date-selected]", "[data-vc-date-today]", "[data-vc-date]"]
      .map((mark) => days.querySelector<HTMLElement>(`${mark} button`))
      .find(Boolean);
    if (!day) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    day.focus();
  }
  input.addEventListener("keydown", hearKey, { capture: true });

  /** Tab leaves the calendar for its field, and moves on from there. */
  function leave(event: KeyboardEvent): void {
    const { mainElement } = calendar.context;
    if (event.key !== "Tab" || !mainElement.contains(document.activeElement) || mainElement === input) return;
    const stops = [...mainElement.querySelectorAll("button")].filter(
      ({ tabIndex, disabled }) => tabIndex >= 0 && !disabled,
    );
    if (document.activeElement !== stops.at(event.shiftKey ? 0 : -1)) return;
    // The field has the focus now. The browser itself takes the next step.
    calendar.hide();
    if (event.shiftKey) event.preventDefault();
  }
  document.addEventListener("keydown", leave);

  document.addEventListener("scroll", follow, { capture: true, passive: true });
  addEventListener("resize", anchor);

  // The member may have come to the field before the calendar was loaded: focusing the field again opens it.
  if (document.activeElement === input) {
    input.blur();
    input.focus();
  }

  return {
    setEarliest: (day = anyDay) => calendar.set({ dateMin: day as never }),
    hide: () => calendar.hide(),
    remove() {
      // Otherwise the calendar would stay in the page without its field. The kit's own `destroy` is of no use, because
      // it replaces the field.
      calendar.hide();
      const { mainElement } = calendar.context;
      if (mainElement !== input) mainElement.remove();
      input.removeEventListener("focus", read, { capture: true });
      input.removeEventListener("input", read);
      input.removeEventListener("keydown", hearKey, { capture: true });
      document.removeEventListener("keydown", leave);
      document.removeEventListener("scroll", follow, { capture: true });
      removeEventListener("resize", anchor);
      detach?.();
    },
  };
}
