import { tzAbbr } from "app/_helpers/y/format";
import type { EventTimes } from "app/types/posts";
import dayjs, { type Dayjs } from "dayjs";

const day = "DD MMMM, YYYY";

/** Writes the time zone that is valid on that day: an event in summer may be announced in winter. */
const withZone = (time: Dayjs, format: string) => `${time.format(format)} ${tzAbbr(time.toDate()) ?? ""}`.trim();

const momentText = (time: Dayjs, isWholeDay = false) =>
  isWholeDay ? time.format(day) : withZone(time, `${day} h:mm A`);

type Times = Partial<EventTimes>;

/** When an event begins, in the reader's own time. */
export const eventStart = ({ start_datetime, allDayChecked }: Times): string =>
  start_datetime ? momentText(dayjs.unix(Number(start_datetime)), allDayChecked) : "";

/** Start and end of an event. For an event of one whole day only the day is given. */
export function eventText(times: Times): { start: string; end: string; isOneWholeDay: boolean } {
  const { start_datetime, end_datetime, allDayChecked } = times;
  if (!start_datetime || !end_datetime) return { start: "", end: "", isOneWholeDay: false };
  const start = eventStart(times);
  const end = dayjs.unix(Number(end_datetime));
  const isOneDay = dayjs.unix(Number(start_datetime)).isSame(end, "day");
  if (allDayChecked) {
    return { start, end: isOneDay ? "All Day" : `${momentText(end, true)} All Day`, isOneWholeDay: isOneDay };
  }
  return { start, end: isOneDay ? withZone(end, "h:mm A") : momentText(end), isOneWholeDay: false };
}
