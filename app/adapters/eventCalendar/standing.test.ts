/*
 * Checks which background lookOf gives for a status: none, pale or striped.
 */
import { expect, test } from "vitest";
import { lookOf } from "./standing";

const stripes = (full: string, light: string) =>
  `repeating-linear-gradient(-55deg, ${full}, ${full} 5px, ${light} 5px, ${light} 10px)`;

// Hex colours go through hexToRGBA, which writes no blanks; "rgb(1, 2, 3)" is rewritten as text
// and keeps its own.
test.each([
  ["Attending", "#27a0c9", undefined],
  ["view_only", "#27a0c9", undefined],
  [undefined, "#27a0c9", undefined],
  ["Closed", "#27a0c9", "rgba(39,160,201,.1)"],
  ["Past Event", "rgb(1, 2, 3)", "rgba(1, 2, 3, .1)"],
  ["No Response", "#27a0c9", stripes("rgba(39,160,201,1)", "rgba(39,160,201,.8)")],
])("an event with %j in %s", (status, colour, background) => {
  expect(lookOf(status, colour)?.background).toBe(background);
});
