import { dayHere } from "app/_helpers/storedDay";
import { tzAbbr } from "app/_helpers/y/format";
import type { EventTimes } from "app/types/posts";
import dayjs, { type Dayjs } from "dayjs";

const day = "DD MMMM, YYYY";

/** Writes the time zone that is valid on that day: an event in summer may be announced in winter. */
const withZone = (time: Dayjs, format: string) => `${time.format(format)} ${tzAbbr(time.toDate()) ?? ""}`.trim();

const momentText = (time: Dayjs, isWholeDay = false) =>
  isWholeDay ? time.format(day) : withZone(time, `${day} h:mm A`);

type Times = Partial<EventTimes>;

/**
 * Start and end of an event in the reader's own time. An event of whole days lasts from the first second of its first
 * day to the last second of its last day, and has the same days for everybody.
 */
export function eventMoments({ start_datetime, end_datetime, allDayChecked }: Times) {
  const moment = (stored: string | undefined, afterMidnight: number): Dayjs | undefined => {
    if (!stored) return undefined;
    const time = Number(stored);
    return dayjs.unix(allDayChecked ? dayHere(time - afterMidnight) + afterMidnight : time);
  };
  return { start: moment(start_datetime, 1), end: moment(end_datetime, -1) };
}

/** When an event begins. */
export function eventStart(times: Times): string {
  const { start } = eventMoments(times);
  return start ? momentText(start, times.allDayChecked) : "";
}

/** Start and end of an event. For an event of one whole day only the day is given. */
export function eventText(times: Times): { start: string; end: string; isOneWholeDay: boolean } {
  const { start: first, end } = eventMoments(times);
  if (!first || !end) return { start: "", end: "", isOneWholeDay: false };
  const start = eventStart(times);
  const isOneDay = first.isSame(end, "day");
  if (times.allDayChecked) {
    return { start, end: isOneDay ? "All Day" : `${momentText(end, true)} All Day`, isOneWholeDay: isOneDay };
  }
  return { start, end: isOneDay ? withZone(end, "h:mm A") : momentText(end), isOneWholeDay: false };
}
