import type { DatePicker, DatePickerOptions } from "./types";

export type * from "./types";

const pickers = new WeakMap<HTMLInputElement, DatePicker>();

/**
 * Lets the member pick the day of a text field, whose text raises "change" when it differs. A field has one picker: who
 * asks again gets the same. Its code is fetched when the first one is made.
 */
export function datePicker(input: HTMLInputElement, options: DatePickerOptions): DatePicker {
  const known = pickers.get(input);
  if (known) return known;
  let { earliest } = options;
  let kit: DatePicker | undefined;
  let isRemoved = false;
  // Without the calendar the day can still be typed.
  import("./kit").then(
    ({ createKit }) => {
      if (!isRemoved) kit = createKit(input, { ...options, earliest });
    },
    () => {},
  );
  const picker: DatePicker = {
    setEarliest(day) {
      earliest = day;
      kit?.setEarliest(day);
    },
    hide: () => kit?.hide(),
    remove() {
      // By now the field may have another one.
      if (isRemoved) return;
      isRemoved = true;
      pickers.delete(input);
      kit?.remove();
    },
  };
  pickers.set(input, picker);
  return picker;
}
