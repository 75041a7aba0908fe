/*
 * Checks the way from a stored assignee to its chip and back: the kind is put before a bare id
 * once, a long name is cut only for display, and the entry can be rebuilt from the chip.
 */
import { expect, it } from "vitest";
import { chipOf, cleanAssignedId, entryOf, fixAssignedIds } from "./chips";

it.each([
  [5, "users-5"],
  ["5", "users-5"],
  ["groups-2", "groups-2"],
])("names the assignee %j as %s", (id, reference) => {
  expect(fixAssignedIds(id, "users")).toBe(reference);
  expect(cleanAssignedId(reference)).toBe(reference.replace(/\D/g, ""));
});

it.each([
  ["Thirteen char", "Thirteen char"],
  ["Fourteen chars", "Fourteen char..."],
])("shortens %j", (alias, text) => {
  // The rebuilt entry equals this one even for the cut name, because entryOf reads the chip's full
  // name and not its text.
  const entry = { user_id: 5, alias };
  const chip = chipOf(entry, {});
  expect(chip).toEqual({ id: "users-5", text, name: alias });
  expect(entryOf(chip)).toEqual(entry);
});

it("prefers the full name, and keeps an assignee without any", () => {
  const names = { "users-5": "Peter Plain" };
  expect(chipOf({ user_id: 5, alias: "peter" }, names).text).toBe("Peter Plain");
  expect(chipOf({ group_id: 2, group_name: "" }, names)).toMatchObject({ id: "groups-2", text: "groups-2" });
});
