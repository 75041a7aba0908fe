/*
 * Checks how the start and end of an event read in New York, whatever zone the machine is in.
 * Times are written as wall-clock texts and turned into seconds under the zone that TZ holds at
 * that moment. The second test builds an event in its author's zone and then reads it in New York.
 */
import { afterAll, beforeAll, expect, it } from "vitest";
import { eventText } from "./eventText";

const { TZ } = process.env;
beforeAll(() => {
  process.env.TZ = "America/New_York";
});
afterAll(() => {
  process.env.TZ = TZ;
});

/**
 * A text without an offset is read in the zone of the moment. The rows below therefore hold texts,
 * converted only after beforeAll has run.
 */
const seconds = (text: string) => String(new Date(text).getTime() / 1000);

it.each<[string, string, boolean, string, string]>([
  ["2026-03-05T18:00", "2026-03-05T21:00", false, "05 March, 2026 6:00 PM EST", "9:00 PM EST"],
  ["2026-03-05T18:00", "2027-03-05T21:00", false, "05 March, 2026 6:00 PM EST", "05 March, 2027 9:00 PM EST"],
  ["2026-03-07T22:00", "2026-03-08T09:00", false, "07 March, 2026 10:00 PM EST", "08 March, 2026 9:00 AM EDT"],
  ["2026-03-05T00:00:01", "2026-03-05T23:59:59", true, "05 March, 2026", "All Day"],
  ["2026-03-05T00:00:01", "2026-03-06T23:59:59", true, "05 March, 2026", "06 March, 2026 All Day"],
])("from %s to %s", (from, to, allDayChecked, start, end) => {
  const event = { start_datetime: seconds(from), end_datetime: seconds(to), allDayChecked };
  expect(eventText(event)).toMatchObject({ start, end });
});

it.each(["Pacific/Honolulu", "Europe/Berlin", "Asia/Tokyo"])("whole days from %s are the same ones here", (author) => {
  process.env.TZ = author;
  // Both must be computed before TZ changes back. The first second of 28 March in Tokyo is
  // 11:00:01 on 27 March in New York, yet the text must say 28 March.
  const [start_datetime, end_datetime] = [seconds("2026-03-28T00:00:01"), seconds("2026-03-29T23:59:59")];
  process.env.TZ = "America/New_York";
  const event = eventText({ start_datetime, end_datetime, allDayChecked: true });
  expect(event).toMatchObject({ start: "28 March, 2026", end: "29 March, 2026 All Day" });
});
