// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from "vitest";

const tell = vi.fn();

let stop = () => {};

// Forgets loaded modules, so that each test imports its own copy under its own zone and clock.
beforeEach(() => {
  vi.resetModules();
  tell.mockClear();
});
afterEach(() => {
  stop();
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

/**
 * Zone and clock are set before the import, so the module never sees the real ones. The start has
 * no offset and is therefore read in the stubbed zone.
 */
async function follow(zone: string, start: string) {
  vi.stubEnv("TZ", zone);
  vi.useFakeTimers({ now: new Date(start) });
  stop = (await import("./today")).followDay(tell);
}

// The last number is the hours left until midnight. From one o'clock there are 23, less one when
// summer begins (22) and one more when it ends (24).
test.each([
  ["an ordinary day", "UTC", "2026-03-04T09:30", 14.5],
  ["the day on which summer begins", "Europe/Berlin", "2026-03-29T01:00", 22],
  ["the day on which it ends", "Europe/Berlin", "2026-10-25T01:00", 24],
  ["a day that begins at one o'clock", "Africa/Cairo", "2026-04-23T23:00", 1],
])("%s ends at the reader's midnight, once", async (_, zone, start, hours) => {
  await follow(zone, start);
  vi.advanceTimersByTime(hours * 3_600_000);
  // Exactly at midnight nothing is told yet; one millisecond later it is.
  expect(tell).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(tell).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(20 * 3_600_000);
  expect(tell).toHaveBeenCalledTimes(1);
  stop();
  vi.advanceTimersByTime(24 * 3_600_000);
  expect(tell).toHaveBeenCalledTimes(1);
});

test("after a sleep the day is told when the page is looked at, or within a minute", async () => {
  await follow("UTC", "2026-03-04T20:00");
  // Timers stand still meanwhile.
  vi.setSystemTime(new Date("2026-03-05T08:00"));
  // Setting the clock runs no timers, so the new day goes unnoticed until the page is looked at.
  expect(tell).not.toHaveBeenCalled();
  document.dispatchEvent(new Event("visibilitychange"));
  expect(tell).toHaveBeenCalledTimes(1);
  // Two midnights pass in this sleep, but they are told as one change.
  vi.setSystemTime(new Date("2026-03-07T08:00"));
  vi.advanceTimersByTime(60_000);
  expect(tell).toHaveBeenCalledTimes(2);
});
