import { partMissing } from "app/_helpers/partMissing";
import type { DatePicker, DatePickerOptions } from "./types";

export type * from "./types";

const pickers = new WeakMap<HTMLInputElement, DatePicker>();

/**
 * Lets the member pick a day for a text field, which raises "change" when its text has changed. A field has a single
 * picker: a second call returns the same one. The code is fetched when the first picker is made.
 */
export function datePicker(input: HTMLInputElement, options: DatePickerOptions): DatePicker {
  const known = pickers.get(input);
  if (known) return known;
  let { earliest } = options;
  let kit: DatePicker | undefined;
  let isRemoved = false;
  // If the calendar cannot be loaded, the day can still be typed.
  import("./kit").then(
    ({ createKit }) => {
      if (!isRemoved) kit = createKit(input, { ...options, earliest });
    },
    () => isRemoved || partMissing(),
  );
  const picker: DatePicker = {
    setEarliest(day) {
      earliest = day;
      kit?.setEarliest(day);
    },
    hide: () => kit?.hide(),
    remove() {
      // The field may have a new picker by now.
      if (isRemoved) return;
      isRemoved = true;
      pickers.delete(input);
      kit?.remove();
    },
  };
  pickers.set(input, picker);
  return picker;
}
