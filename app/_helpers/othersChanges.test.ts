/*
 * Checks the merging of three states: what a member edited, what was there before, and what others
 * have saved by now.
 */
import { expect, it } from "vitest";
import { mergeList, mergeValues } from "./othersChanges";

it("keeps the values that the member has not changed as others have made them", () => {
  const before = { name: "Sales", icon: "a", days: [1] };
  const latest = { name: "Selling", icon: "b", days: [2] };
  // Only the icon differs from before, so "c" stays; the days are compared by content.
  expect(mergeValues({ name: "Sales", icon: "c", days: [1] }, before, latest)).toEqual({
    ...{ name: "Selling", icon: "c", days: [2] },
  });
});

// Each letter is an item and its own key. Additions go last: "ac" stays, then "b" follows.
it.each([
  ["an addition beside another one", "ab", "a", "ac", "acb"],
  ["the same addition", "ab", "a", "ab", "ab"],
  ["a removal beside an addition", "b", "ab", "abc", "bc"],
  ["what others have taken away", "ab", "ab", "b", "b"],
  ["no change of others", "ba", "a", "a", "ab"],
])("merges a list with %s", (_, chosen, before, latest, merged) =>
  expect(mergeList([...chosen], [...before], [...latest], (item) => item).join("")).toBe(merged),
);
