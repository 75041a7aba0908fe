/*
 * Checks how durations and stored names are turned into readable text.
 */
import { expect, test } from "vitest";
import { formatTimeToString, toNamedCounts } from "./figures";

// The text "3725.9" is cut to 3725 seconds, which are 62 whole minutes. The last two rows stand on
// either side of a full day.
test.each([
  [undefined, "0h, 0m"],
  [59, "0h, 0m"],
  ["3725.9", "1h, 2m"],
  [86_399, "23h, 59m"],
  [86_400, "1d, 0h, 0m"],
])("%s seconds read %s", (time, text) => {
  expect(formatTimeToString(time)).toBe(text);
});

test("stored names become readable, and keep the names that the service uses", () => {
  // "100%" is no valid percent encoding and has to come through unchanged.
  expect(toNamedCounts({ "In%20Review": 4, "Can\\'t work": 1, "100%": 2 })).toEqual([
    { name: "In Review", originalName: "In%20Review", count: 4 },
    { name: "Can't work", originalName: "Can\\'t work", count: 1 },
    { name: "100%", originalName: "100%", count: 2 },
  ]);
});
