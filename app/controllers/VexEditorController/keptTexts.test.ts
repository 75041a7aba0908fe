/*
 * Checks that typed texts follow field names first, then places, and that fields left without one
 * get undefined.
 */
import { expect, it } from "vitest";
import { textsFor } from "./keptTexts";

const kept = [
  { name: "body", markup: "<p>Text</p>" },
  { name: "notes", markup: "<p>Notes</p>" },
];

// In the fourth row, "summary" gets nothing: the text in its place is that of "body", which claims
// it by name.
it.each([
  ["the same form", ["body", "notes"], ["<p>Text</p>", "<p>Notes</p>"]],
  ["its fields in another order", ["notes", "body"], ["<p>Notes</p>", "<p>Text</p>"]],
  ["other names", ["description", "remarks"], ["<p>Text</p>", "<p>Notes</p>"]],
  ["a field before a known one", ["summary", "body"], [undefined, "<p>Text</p>"]],
  ["more fields", ["description", "notes", "more"], ["<p>Text</p>", "<p>Notes</p>", undefined]],
  ["fewer fields", ["description"], ["<p>Text</p>"]],
])("typed texts go to %s", (_, names, expected) => expect(textsFor(names, kept)).toEqual(expected));
