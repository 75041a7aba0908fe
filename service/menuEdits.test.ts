/*
 * Checks how saved edits change the menu: their order, the removal of categories, and the edits
 * that make the whole save invalid.
 */
import { expect, it } from "vitest";
import type { MenuUpdate } from "../app/types/menu.ts";
import { createMenu } from "./data/menu.ts";
import { applyMenuUpdates } from "./menuEdits.ts";

const edit = (key: string, parent: string, more: Partial<MenuUpdate> = {}): MenuUpdate => ({
  ...{ key, itemType: "link", parent, sortAfter: "top", action: "updated", timestamp: 1 },
  ...more,
});

it("replays the edits in the order in which they were made", () => {
  const info = { key: "section9", title: "New", type: "category", expand: 1 } as const;
  // The edits are passed in reverse order of time. The link enters `section9` at 2, before that
  // category gets its own place at 3.
  const menu = applyMenuUpdates(createMenu(), [
    edit("section9", "menuTrunk", { itemType: "category", timestamp: 3, sortAfter: "ynf", info }),
    edit("l30", "section9", { timestamp: 2 }),
    { key: "section1", itemType: "category", action: "removed", timestamp: 1 },
  ]);
  expect(menu?.order.slice(0, 4)).toEqual(["yh", "ynf", "section9", "yu"]);
  expect(menu?.parents).toMatchObject({ section9: ["l30"], section2: ["l16"] });
  expect(menu?.categories_info).not.toHaveProperty("section1");
});

// When `section9` is removed it is in no list yet, so the category inside it goes to the front of
// the menu.
it("keeps a category whose new home is removed before it is saved", () => {
  const menu = applyMenuUpdates(createMenu(), [
    edit("section2", "section9", { itemType: "category", timestamp: 1 }),
    { key: "section9", itemType: "category", action: "removed", timestamp: 2 },
  ]);
  expect(menu?.order[0]).toBe("section2");
});

it.each([
  ["a category in what it holds", edit("section1", "section2")],
  ["a menu without its chats", { key: "chatsSection", itemType: "category", action: "removed", timestamp: 1 } as const],
])("refuses %s", (_, update) => {
  // One invalid edit gives undefined for the whole save, not a partly changed menu.
  expect(applyMenuUpdates(createMenu(), [update])).toBeUndefined();
});
