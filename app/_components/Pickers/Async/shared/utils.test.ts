// @vitest-environment jsdom
import { expect, test } from "vitest";
import { getDefaultValue } from "./utils";

// To isEmpty from es-toolkit/compat, numbers and flags are as empty as {} and undefined, so 5 and
// true give way to [] where several can be chosen.
test.each([
  [[{ _id: "users-5" }], true, [{ _id: "users-5" }]],
  ["Ann Lee", false, "Ann Lee"],
  [undefined, false, ""],
  [{}, false, ""],
  [5, true, []],
  [true, true, []],
])("a picker that is given %j (several: %s) starts with %j", (defaultValue, multiple, expected) => {
  expect(getDefaultValue<unknown>({ defaultValue, multiple })).toEqual(expected);
});
