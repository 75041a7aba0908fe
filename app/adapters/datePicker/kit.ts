import dayjs from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat";
import { Calendar, months } from "vanilla-calendar-pro";
import "vanilla-calendar-pro/styles/core.css";
import "vanilla-calendar-pro/styles/months.css";
import type { DatePicker, DatePickerOptions } from "./types";
import "./datePicker.css";

dayjs.extend(customParseFormat);

/** No day in a calendar is earlier: the kit cannot forget a limit. */
const anyDay = "1970-01-01";

export function createKit(input: HTMLInputElement, options: DatePickerOptions): DatePicker {
  const { format, alsoReads = [], isClearable = false, earliest = anyDay, hasYears = true, onClose } = options;
  const isWide = options.months === 2 && innerWidth >= 640;

  function write(day: string): void {
    const text = day ? dayjs(day).format(format) : "";
    if (text === input.value) return;
    input.value = text;
    input.dispatchEvent(new Event("change", { bubbles: true }));
  }

  const calendar = new Calendar(input, {
    inputMode: true,
    selectedTheme: "light",
    firstWeekday: 0,
    locale: ZELTO.___.locale(),
    dateMin: earliest as never,
    enableDateToggle: isClearable,
    selectionYearsMode: hasYears,
    ...(isWide && { extensions: [months], type: "multiple", displayMonthsCount: 2 }),
    onChangeToInput(self) {
      write(String(self.context.selectedDates[0] ?? ""));
      self.hide();
    },
    onHide: () => onClose?.(input.value),
  });
  const detach = calendar.init();

  /** The calendar opens on the day that the field's text names. */
  function read(): void {
    const day = dayjs(input.value, [format, ...alsoReads], true);
    const shown = day.isValid() ? day : dayjs();
    calendar.set(
      {
        selectedDates: day.isValid() ? [day.format("YYYY-MM-DD") as never] : [],
        selectedMonth: shown.month() as never,
        selectedYear: shown.year(),
      },
      { dates: true, month: true, year: true },
    );
  }
  input.addEventListener("focus", read, { capture: true });

  /** Arrow down leads to the days, and not to the buttons above them. */
  function enter(event: KeyboardEvent): void {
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
  input.addEventListener("keydown", enter, { capture: true });

  return {
    setEarliest: (day = anyDay) => calendar.set({ dateMin: day as never }),
    hide: () => calendar.hide(),
    remove() {
      // Else the calendar would stay on the page without its field. The kit's own `destroy` would replace the field.
      calendar.hide();
      input.removeEventListener("focus", read, { capture: true });
      input.removeEventListener("keydown", enter, { capture: true });
      detach?.();
    },
  };
}
