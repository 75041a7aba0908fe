import { expect, test } from "vitest";
import { dayMarkers } from "./dayMarkers";

const none = undefined;
const at = (day: number, hour: number) => new Date(2026, 2, day, hour).getTime();

// 4 March 2026 is a Wednesday.
test.each([
  [
    "Wednesday",
    at(4, 15),
    [at(4, 10), at(4, 8), at(3, 23), at(2, 0), at(1, 23), at(-40, 1)],
    ["today", none, 2, 1, 0, none],
  ],
  ["Sunday", at(8, 12), [at(8, 1), at(7, 5), at(2, 1), at(1, 1)], ["today", 6, 1, 0]],
  ["Monday", at(2, 12), [at(1, 23), at(0, 1)], [0, none]],
  ["nothing today", at(4, 15), [at(3, 9), at(3, 8)], [2, none]],
  ["clocks go forward", at(30, 12), [at(30, 1), at(29, 1)], ["today", 0]],
  ["no time", at(4, 15), [Number.NaN, at(4, 8)], [none, "today"]],
  // A post can get a comment while the page is loaded. Its row is then newer than the one above it.
  ["out of order", at(4, 15), [at(3, 9), at(4, 8), at(2, 8)], [2, none, 1]],
])("%s", (_, now, times, expected) => {
  const markerFor = dayMarkers(now);
  expect(times.map((time) => markerFor(time / 1000))).toEqual(expected);
});
