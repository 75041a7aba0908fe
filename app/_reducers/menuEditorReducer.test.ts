// @vitest-environment jsdom
import type { ItemEdit } from "app/_helpers/MenuEditorHelper";
import type { MenuCategory } from "app/types/menu";
import { beforeEach, expect, it, vi } from "vitest";
import { type MenuEditorAction, type MenuEditorState, menuEditorReducer } from "./menuEditorReducer";

/**
 * A key and value pair, as `Object.fromEntries` expects below.
 */
const category = (key: string, title: string): [string, MenuCategory] => [
  key,
  { key, title, type: "category", expand: 1 },
];

/**
 * `Object.freeze` returns the same object, so the value keeps its identity, and its parts are
 * frozen in turn. A value that contains itself would recurse without end.
 */
const deepFreeze = <Value>(value: Value): Value => {
  if (typeof value === "object" && value !== null) Object.values(Object.freeze(value)).forEach(deepFreeze);
  return value;
};

/** The menu is frozen, so that a test fails if the editor changes it in place. */
const menuState = deepFreeze({
  order: ["yh", "favoritesSection", "a", "b", "loopsUnsorted", "l9"],
  parents: { favoritesSection: ["l1"], a: ["l1", "l2"], b: ["l3"] } as Record<string, string[]>,
  categories_info: Object.fromEntries([category("a", "A"), category("b", "B"), category("chatsSection", "Chats")]),
  unsorted_children: { loopsUnsorted: ["l5", "l6"] } as Record<string, string[]>,
});

/**
 * The clock stands still because the expected timestamps, and the key of a new category, are made
 * from it.
 */
const now = 1_700_000_000_000;
beforeEach(() => void vi.useFakeTimers({ now }));

/**
 * The type follows from the first letter: "l1" is a link, "a" a category. A category whose key
 * starts with "l" would be taken for a link here.
 */
const edit = (itemKey: string, newParent: string, newSortAfter: string, newName = ""): MenuEditorAction => ({
  type: "MENU_EDITOR__UPDATE_ITEM",
  updates: { itemKey, newName, newParent, newSortAfter, itemType: /^l/.test(itemKey) ? "link" : "category" },
  menuState,
});
/**
 * The key of a new category is not chosen here: the last test expects it to be `section` followed
 * by the time of creation.
 */
const alpha: ItemEdit = { itemKey: "", newName: "Alpha", newParent: "main", newSortAfter: "top", itemType: "category" };
const create: MenuEditorAction = { type: "MENU_EDITOR__CREATE_CATEGORY", updates: alpha, menuState };
const remove = (categoryKey: string): MenuEditorAction => ({
  type: "MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL",
  categoryKey,
});
/**
 * Starts from undefined, so the first action meets the initial state. Every result is frozen
 * before the next step, which therefore fails if it writes to the state it was given.
 */
const run = (...actions: MenuEditorAction[]) =>
  actions.reduce<MenuEditorState | undefined>(
    (state, action) => deepFreeze(menuEditorReducer(state, action)),
    undefined,
  );

// Each row holds the end of the test's name, the steps, and the fields worth checking. In the
// first one `l1` leaves `a` for the place after `l3` in `b`, while the list of favourites still
// has it.
it.each<[string, MenuEditorAction[], Partial<MenuEditorState>]>([
  [
    "into another category, and stays a favourite",
    [edit("l1", "b", "l3")],
    { parents: { favoritesSection: ["l1"], a: ["l2"], b: ["l3", "l1"] }, orderUpdated: false },
  ],
  [
    "after a neighbour that stood behind it",
    [edit("l1", "a", "l2")],
    { parents: { ...menuState.parents, a: ["l2", "l1"] } },
  ],
  [
    "to the front, after whatever is not there",
    [edit("l1", "b", "l2")],
    { parents: { ...menuState.parents, a: ["l2"], b: ["l1", "l3"] } },
  ],
  ["into a category that held nothing yet", [edit("l9", "c", "top")], { parents: { ...menuState.parents, c: ["l9"] } }],
  [
    "out of its landing zone to the top level",
    [edit("l6", "loopsUnsorted", "b")],
    {
      order: ["yh", "favoritesSection", "a", "b", "l6", "loopsUnsorted", "l9"],
      unsortedLinks: { loopsUnsorted: ["l5"] },
    },
  ],
  [
    "twice, from where it stands by now",
    [edit("a", "b", "top"), edit("a", "menuTrunk", "l9")],
    { order: ["yh", "favoritesSection", "b", "loopsUnsorted", "l9", "a"], parents: menuState.parents },
  ],
])("an entry moves %s", (_, actions, expected) => {
  // `toMatchObject` ignores fields that are not named, but compares arrays in full, so the order
  // and the number of entries count.
  expect(run(...actions)).toMatchObject({ ...expected, refreshTree: true });
});

it("one record says where an entry ended", () => {
  // `l1` moves twice, and the second step overwrites the record of the first: its parent ends as
  // `loopsUnsorted`, not `b`.
  const state = run(
    edit("l1", "b", "top"),
    edit("l1", "loopsUnsorted", "l5"),
    edit("chatsSection", "menuTrunk", "a", "Talk"),
  );
  expect(state?.menuUpdatesToSave).toEqual({
    l1: { key: "l1", itemType: "link", parent: "loopsUnsorted", sortAfter: "l5", action: "updated", timestamp: now },
    chatsSection: {
      ...{ key: "chatsSection", itemType: "category", parent: "menuTrunk", sortAfter: "a" },
      ...{ action: "updated", timestamp: now },
    },
  });
});

it("a new category is edited like any other, and its removal replaces all of it", () => {
  const key = `section${now}`;
  const info = { title: "Alpha", sortAfter: "top", parent: "main", expand: 1, key, type: "category" };
  const update = { key, itemType: "category", parent: "main", sortAfter: "top", timestamp: now };
  const created = run(create);
  expect(created?.menuUpdatesToSave).toEqual({ [key]: { ...update, action: "new", info } });
  // "top" means the very front, even before "yh".
  expect(created?.order[0]).toBe(key);

  // It keeps its turn: another one that was made after it stays before it.
  vi.setSystemTime(now + 1);
  const rename = { ...alpha, itemKey: key, newName: "Beta", staysPut: true };
  const renamed = menuEditorReducer(created, { type: "MENU_EDITOR__UPDATE_ITEM", updates: rename, menuState });
  vi.setSystemTime(now);
  // The rename ran at `now + 1`, yet the record must still carry `now`. Its action turns from
  // "new" to "updated", and `info` stays complete with the new title.
  expect(renamed?.menuUpdatesToSave[key]).toEqual({ ...update, action: "updated", info: { ...info, title: "Beta" } });

  // This run begins afresh instead of going on from `created`. It finds the same key because the
  // clock was set back to `now` just before.
  const removed = run(create, edit("l1", key, "top"), remove(key));
  // Parent, position and `info` are gone from the record, though `parents` still lists `l1` under
  // the removed key.
  expect(removed?.menuUpdatesToSave[key]).toEqual({ key, itemType: "category", action: "removed", timestamp: now });
  expect(removed).toMatchObject({ categoryKeysMarkedForRemoval: [key], parents: { [key]: ["l1"] } });
});
