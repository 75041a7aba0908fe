import { partMissing } from "app/_helpers/partMissing";
import type { EventCalendar, EventCalendarOptions } from "./types";

export type * from "./types";

/** Draws a calendar of events into an element. Its code is fetched when the first one is made. */
export function eventCalendar(element: HTMLElement, options: EventCalendarOptions): EventCalendar {
  let kit: EventCalendar | undefined;
  let isRemoved = false;
  options.onLoading(true);
  import("./kit").then(
    async ({ createKit, languageData }) => {
      const language = await languageData();
      if (!isRemoved) kit = createKit(element, options, language);
    },
    () => {
      if (isRemoved) return;
      options.onLoading(false);
      partMissing(element);
    },
  );
  return {
    refetch: () => kit?.refetch(),
    remove() {
      isRemoved = true;
      kit?.remove();
    },
  };
}
