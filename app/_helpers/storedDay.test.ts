import { afterAll, describe, expect, it } from "vitest";
import { dayHere, sharedMoment } from "./storedDay";
import { unixDateToISODate } from "./y/format";

const { TZ } = process.env;
afterAll(() => {
  process.env.TZ = TZ;
});

const zones = [
  "Pacific/Honolulu",
  "America/New_York",
  "Europe/London",
  "Europe/Berlin",
  "Asia/Kolkata",
  "Asia/Tokyo",
  "Pacific/Auckland",
];
/** The days around which clocks change in one of the zones, and one in the middle of summer. */
const dates = ["2026-03-08", "2026-03-09", "2026-03-29", "2026-03-30", "2026-07-05", "2026-10-25", "2026-11-01"];

/** The Unix time of a moment by the clocks of a zone. */
function secondsIn(zone: string, time: string): number {
  process.env.TZ = zone;
  return new Date(time).getTime() / 1000;
}

describe.each(zones)("picked in %s", (author) => {
  it.each(zones)("a day is the same one in %s", (reader) => {
    for (const date of dates) {
      const stored = secondsIn(author, `${date}T00:00`);
      const midnight = secondsIn(reader, `${date}T00:00`);
      expect(dayHere(String(stored))).toBe(midnight);
      expect(dayHere(midnight)).toBe(midnight);
      expect(unixDateToISODate(dayHere(stored))).toBe(date);
      expect(new Date(sharedMoment(stored) * 1000).toISOString().slice(0, 10)).toBe(date);
    }
  });
});

it.each(["Pacific/Pago_Pago", "Pacific/Kiritimati"])("members in %s see their own days right", (zone) => {
  const midnight = secondsIn(zone, "2026-03-05T00:00");
  expect(dayHere(midnight)).toBe(midnight);
});

it.each([0, "", null, undefined, "soon"])("%j is no day", (stored) => expect(dayHere(stored)).toBe(0));
