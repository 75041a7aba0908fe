/*
 * Pins down how a name is stripped, freed of clashes by counting up, and moved off reserved or
 * numeric names.
 */
import { expect, it } from "vitest";
import { checkNameSuggestion, generateName } from "./fieldNames";

// The part after the last underscore decides: "due_date" loses "date" and becomes "due_1", while
// "2020" has no underscore, so it counts on from itself.
it.each([
  ["Due Date!", [], "DueDate"],
  ["body", ["body", "body_1"], "body_2"],
  ["due_date", ["due_date"], "due_1"],
  ["item_007", ["item_007"], "item_8"],
  ["2020", ["2020"], "2020_2021"],
  ["x_", ["x_"], "x_1"],
  ["_field", ["_field"], "_1"],
  ["body", ["Body"], "body"],
  // These numbers don't grow by one.
  ["a_9007199254740993", ["a_9007199254740993", "a_1"], "a_2"],
  ["a_Infinity", ["a_Infinity"], "a_1"],
])("makes %s free of %j", (name, taken, free) => {
  expect(generateName(name, taken)).toBe(free);
});

it.each([
  ["status", [], "status_field"],
  ["status", ["status_field"], "status_1"],
  ["Status", [], "Status"],
  ["q!", [], "q_field"],
  ["42", [], "42_field"],
  ["0x1F", [], "0x1F_field"],
  [" ", [], "_field"],
  ["First Name", ["FirstName"], "FirstName"],
])("permits %s beside %j", (name, taken, permitted) => {
  expect(checkNameSuggestion(name, taken)).toBe(permitted);
});
