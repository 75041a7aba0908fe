/*
 * Checks times in both directions. Twelve counts as hour zero of its half: "12:05am" is 5 and "12
 * pm" is 720.
 */
import { expect, it } from "vitest";
import { readTime, writeTime } from "./timeOfDay";

it.each([
  ["6:30 PM", 1110, "6:30 PM"],
  ["12:05am", 5, "12:05 AM"],
  ["12 pm", 720, "12:00 PM"],
  ["18:30", 1110, "6:30 PM"],
])("%s is a time", (text, minutes, written) => {
  expect(readTime(text)).toBe(minutes);
  expect(writeTime(minutes)).toBe(written);
});

it.each(["", "soon", "13 PM", "25:00", "9:75"])("%j is none", (text) => expect(readTime(text)).toBeUndefined());
