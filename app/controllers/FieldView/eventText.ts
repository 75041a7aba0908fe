import { tzAbbr } from "app/_helpers/y/format";
import type { EventTimes } from "app/types/posts";
import dayjs, { type Dayjs } from "dayjs";

const day = "DD MMMM, YYYY";

/** The zone is the one of that day: an event in summer may be announced in winter. */
const timeText = (time: Dayjs, format: string) => `${time.format(format)} ${tzAbbr(time.toDate()) ?? ""}`.trim();

/** When an event begins and ends, in the reader's own time. */
export function eventText({ start_datetime, end_datetime, allDayChecked }: Partial<EventTimes>): {
  start: string;
  end: string;
  /** The day is the whole of it. */
  isOneWholeDay: boolean;
} {
  if (!start_datetime || !end_datetime) return { start: "", end: "", isOneWholeDay: false };
  const [start, end] = [dayjs.unix(Number(start_datetime)), dayjs.unix(Number(end_datetime))];
  const isOneDay = start.isSame(end, "day");
  if (allDayChecked) {
    return {
      start: start.format(day),
      end: `${isOneDay ? "" : end.format(day)} All Day`.trim(),
      isOneWholeDay: isOneDay,
    };
  }
  return {
    start: timeText(start, `${day} h:mm A`),
    end: timeText(end, isOneDay ? "h:mm A" : `${day} h:mm A`),
    isOneWholeDay: false,
  };
}
