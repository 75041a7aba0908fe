/*
 * Checks the functions behind the menu editor on one small menu with a section inside another. The
 * moves go through `placeBehind` and `move` together, as a drop in the editor does, and the lists
 * are compared as strings of ids.
 */
import { expect, it } from "vitest";
import { arrangementOf, type EditRow, flatten, hiddenIn, move, placeBehind, removeSection } from "./editRows";

/**
 * An id that starts with "S" makes a section, any other a link.
 */
const entry = (uid: string, parent = "0", more: Partial<EditRow> = {}): EditRow => ({
  uid,
  parent,
  title: uid,
  type: uid.startsWith("S") ? "section" : "link",
  ...more,
});

const rows = flatten([
  entry("home"),
  entry("S1"),
  entry("l1", "S1", { isLoop: 1 }),
  entry("S2", "S1"),
  entry("l2", "S2", { isLoop: 2 }),
  entry("last"),
]);
const keys = (list: EditRow[]) => list.map(({ uid }) => uid).join(" ");

it("lists the entries of sections between the sections and their ends", () => {
  expect(keys(rows)).toBe("home S1 l1 S2 l2 S2End S1End last");
});

// `behind` is the row above the drop. S1 is open, so the row becomes its first entry, while S1End
// leads to the place after S1. For l2 the parent would be S2, which lies within the moved S1, so
// nothing changes.
it.each([
  { what: "into a section", uid: "last", behind: "S1", result: "home S1 last l1 S2 l2 S2End S1End" },
  { what: "below a section", uid: "l1", behind: "S1End", result: "home S1 S2 l2 S2End S1End l1 last" },
  { what: "to the top, with all it holds", uid: "S2", behind: undefined, result: "S2 l2 S2End home S1 l1 S1End last" },
  { what: "not into itself", uid: "S1", behind: "l2", result: "home S1 l1 S2 l2 S2End S1End last" },
])("moves a row $what", ({ uid, behind, result }) => {
  const { parent, after } = placeBehind(rows, behind);
  expect(keys(move(rows, uid, parent, after))).toBe(result);
});

it("moves a row below a folded section, after its hidden entries", () => {
  const folded = rows.map((row) => (row.uid === "S1" ? { ...row, expand: "0" as const } : row));
  expect([...hiddenIn(folded)].join(" ")).toBe("l1 S2 l2 S2End S1End");
  const { parent, after } = placeBehind(folded, "S1");
  // The target is "after S1", and `move` skips its whole block of six rows.
  expect(keys(move(folded, "home", parent, after))).toBe("S1 l1 S2 l2 S2End S1End home last");
});

it("keeps the entries of a removed section", () => {
  const left = removeSection(rows, "S1");
  expect(keys(left)).toBe("home l1 S2 l2 S2End last");
  // l1 takes over the parent of S1, while l2 stays in S2.
  expect(left[1]?.parent).toBe("0");
});

it("stores the order up to the last row that was moved", () => {
  const { order, parents, extend } = arrangementOf(move(rows, "l2", "S1", "l1"), true);
  // Only l2 was moved, so the order of S1 ends with it and S2 is left out.
  expect(order).toEqual(["l1", "l2"]);
  // For all members, the plain links "home" and "last" at the top level are left out. The member's
  // own arrangement below lists them under "0".
  expect(parents).toEqual({ S1: ["l1", "l2"] });
  expect(Object.keys(extend)).toEqual(["S1", "S2"]);
  expect(arrangementOf(rows, false).parents[0]).toEqual(["home", "last"]);
});
