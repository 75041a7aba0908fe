import { loadFailed } from "app/_helpers/loadFailed";
import { t } from "app/_helpers/translator";
import { reload } from "app/_helpers/y/session";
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
      // There is no network, or a new release has removed the old files: then only reloading the page helps.
      loadFailed(element, reload, t("part_not_loaded"));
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
