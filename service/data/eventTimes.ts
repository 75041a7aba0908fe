import type { EventTimes } from "../../app/types/posts.ts";
import type { AnswerRecord } from "../records.ts";
import { day, dayOf } from "./writer.ts";

export const eventTimes = (start: number, end: number, more: Partial<EventTimes> = {}): EventTimes => ({
  reminders: [120],
  start_datetime: String(start),
  end_datetime: String(end),
  creator_timezone: "Europe/Oslo",
  lockout: false,
  allDayChecked: false,
  ...more,
});

/** An event of whole days lasts from the first second of the first day to the last second of the last day. */
export function wholeDay(time: number): EventTimes {
  const midnight = dayOf(time);
  return eventTimes(midnight + 1, midnight + day - 1, { allDayChecked: true });
}

export const answers = (
  value: AnswerRecord["value"],
  members: Iterable<number>,
  answered_at: number,
  checked_in: AnswerRecord["checked_in"] = 0,
): [number, AnswerRecord][] => Array.from(members, (user_id) => [user_id, { value, checked_in, answered_at }]);
