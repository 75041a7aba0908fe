import { sharedMoment } from "../app/_helpers/storedDay.ts";
import type { EventTimes } from "../app/types/posts.ts";

/**
 * When an event begins and ends, in Unix seconds. A whole day is stored by its author's clock, but is the same date for
 * all members: it begins when everybody has reached that date, and ends when everybody has left it. Both are NaN for a
 * post that is no event.
 */
export function eventSpan({ start_datetime, end_datetime, allDayChecked }: Partial<EventTimes> = {}) {
  const [start, end] = [Number(start_datetime), Number(end_datetime)];
  return allDayChecked ? { start: sharedMoment(start - 1), end: sharedMoment(end + 1) } : { start, end };
}

/** The date of the shared moment at which a whole day begins or ends: "2026-03-05". */
export const dateOf = (moment: number): string => new Date(moment * 1000).toISOString().slice(0, 10);
