/*
 * Checks both directions of a range's text, "[min TO max]", where "*" stands for an open bound and
 * an empty string for it in the fields.
 */
import { expect, test } from "vitest";
import { makeRangeFieldValue, parseRange } from "./searchRange";

// Only the type "date" rewrites days: "event_datetime" keeps "03/04/2021" as typed. "soon" is no
// day, so both ends are open and the text is empty.
test.each([
  ["", "", "", ""],
  ["5", "", "", "[5 TO *]"],
  ["", "100", "", "[* TO 100]"],
  ["0", "10", "", "[0 TO 10]"],
  ["03/04/2021", "", "date", "[2021-03-04 TO *]"],
  ["2021-03-04", "3/9/2021", "date", "[2021-03-04 TO 2021-03-09]"],
  ["soon", "", "date", ""],
  ["03/04/2021", "", "event_datetime", "[03/04/2021 TO *]"],
])("writes %j to %j of a %j as %j", (min, max, type, text) => {
  expect(makeRangeFieldValue(min, max, type)).toBe(text);
});

// A lower bound with a space in it does not match, so both bounds come back empty.
test.each([
  ["[* TO 100]", "", "100"],
  ["[2021-03-04 TO *]", "2021-03-04", ""],
  ["[1 000 TO 5]", "", ""],
  ["", "", ""],
])("reads %j", (text, min, max) => {
  expect(parseRange(text)).toEqual([min, max]);
});
