/*
 * Reads texts under two locales and compares the midnight that `readDay` gives with that of the
 * expected day.
 */
import dayjs from "dayjs";
import { expect, it } from "vitest";
import { readDay } from "./readDay";

it.each([
  ["en-US", "31.12.2026", "2026-12-31"],
  ["en-US", "3.4.26", "2026-04-03"],
  ["en-US", "3/4/2026", "2026-03-04"],
  ["en-GB", "3/4/2026", "2026-04-03"],
  ["en-US", "31/12/2026", "2026-12-31"],
  ["en-GB", "12/31/2026", "2026-12-31"],
  ["en-US", "31 December, 2026", "2026-12-31"],
  ["en-US", "2026/12/31", "2026-12-31"],
  ["en-US", "31 December 2026 14:00", "2026-12-31"],
  ["en-US", "31.2.2026", undefined],
  ["en-US", "40/40/2026", undefined],
  ["en-US", "soon", undefined],
  ["en-US", "12/31", undefined],
  ["en-US", "31 December", undefined],
  ["en-US", "", undefined],
])("%s: %s", (locale, text, day) => {
  // Both sides are undefined in a row without a day, so a text that is read as some day fails
  // there.
  expect(readDay(text, locale)?.unix()).toBe(day && dayjs(day).unix());
});
