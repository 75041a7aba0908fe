/*
 * Checks which rows `walkMenu` yields, and in what order, for small menus. `menu` fills in a whole
 * state around the few fields a case names, and `keysOf` reduces the walk to its keys. The last
 * two tests cover landing zones, whose separating line depends on the rows already collected.
 */
import { type MenuState, menuReducer } from "app/_reducers/menuReducer";
import type { MenuLink } from "app/types/menu";
import { beforeEach, expect, it, vi } from "vitest";
import { fixNestedLine, walkMenu } from "./menuTree";

// `findItemInMenu` looks in `navPlugins` for keys that it finds nowhere else, so the object must
// exist even when empty.
beforeEach(() => vi.stubGlobal("ZELTO", { navPlugins: {}, ___: { t: (key: string) => key } }));

const links = (...keys: string[]) =>
  Object.fromEntries(keys.map((key): [string, MenuLink] => [key, { key, id: key, type: "link", name: key }]));

/**
 * Gives every field a value from the reducer itself, so a case lists only what it is about.
 */
const empty = menuReducer(undefined, { type: "MENU__FETCH_ERROR" });

/**
 * Each key of `parents` becomes an open category at the top level. A case that nests one category
 * in another must therefore pass its own `order`, or the inner one would also be walked from the
 * trunk.
 */
function menu({ parents = {}, ...more }: Partial<MenuState>): MenuState {
  // `expand: 1` makes `isOpenByDefault` true; otherwise the walk would stop at the category and
  // leave out its children.
  const categories = Object.keys(parents).map((key) => [key, { key, title: key, type: "category", expand: 1 }]);
  return {
    ...empty,
    order: Object.keys(parents),
    categories_info: Object.fromEntries(categories),
    links_info: links("l1", "l2"),
    default_links_info: links("yh"),
    ...more,
    parents,
  };
}

const keysOf = (state: MenuState) =>
  walkMenu(state, ({ isOpenByDefault }) => isOpenByDefault).map(({ itemKey }) => itemKey);

// Each case has a title, the fields that differ and the expected keys. In the first, l1 is skipped
// under a because it is a favourite, which leaves l2. The built-in yh doesn't keep its category
// because only `links_info` and the plugins count as content.
it.each<[string, Partial<MenuState>, string[]]>([
  [
    "a favourite stands among the favourites only",
    { parents: { favoritesSection: ["l1"], a: ["l1", "l2"] } },
    ["favoritesSection", "l1", "a", "l2"],
  ],
  [
    "a category of favourites is gone",
    { parents: { favoritesSection: ["l1"], a: ["l1"] } },
    ["favoritesSection", "l1"],
  ],
  [
    "an empty category is gone, one for chats stays",
    { parents: { favoritesSection: [], a: [], chatsSection: [] } },
    ["chatsSection"],
  ],
  [
    "but not when all its chats are favourites",
    { parents: { favoritesSection: ["l1"], chatsSection: ["l1"] } },
    ["favoritesSection", "l1"],
  ],
  ["built-in links do not fill a category", { parents: { a: ["yh"] } }, []],
  ["what lies deep fills all above it", { order: ["a"], parents: { a: ["b"], b: ["l1"] } }, ["a", "b", "l1"]],
  [
    "unless it is a favourite",
    { order: ["favoritesSection", "a"], parents: { favoritesSection: ["l1"], a: ["b"], b: ["l1"] } },
    ["favoritesSection", "l1"],
  ],
  ["the hidden section never shows", { parents: { hiddenSection: ["l1"] } }, []],
  ["keys without an entry are left out", { parents: { a: ["gone", "l1"] } }, ["a", "l1"]],
  [
    "a found entry shows wherever it is",
    {
      filterView: true,
      filteredItems: ["l1", "l2", "showAllButton"],
      parents: { favoritesSection: ["l1"], hiddenSection: ["l2"] },
    },
    ["l1", "l2", "showAllButton"],
  ],
])("%s", (_, state, keys) => expect(keysOf(menu(state))).toEqual(keys));

it("one line separates entries without a category from the categories", () => {
  // The zone none gets no children below, to show that its line is taken back.
  const zones = ["one", "two", "none"].map((key) => [
    key,
    { key, type: "landing_zone" as const, name: key, map_name: "", form_type_name: "" },
  ]);
  const state = menu({
    order: ["a", "none", "one", "two"],
    parents: { a: ["l2"] },
    unsorted_zones_info: Object.fromEntries(zones),
    unsorted_children: { one: ["l1"], two: ["l1"] },
  });
  // After l2, none adds its line and removes it again, having no rows. Then one adds the line that
  // stays. For two, the row above is l1 with parent one, a zone, so no second line is added.
  expect(keysOf(state)).toEqual(["a", "l2", "one", "l1", "l1"]);
});

it("a zone has no row, and its rooms are indented only within a category", () => {
  const zone = (key: string) => ({
    [key]: { key, type: "landing_zone" as const, name: key, map_name: "", form_type_name: "" },
  });
  // The zone top comes first, with no row above to part from, and inner lies at level 2, where no
  // line is drawn. So neither has a row.
  const state = menu({
    order: ["top", "a"],
    parents: { a: ["inner"] },
    unsorted_zones_info: { ...zone("top"), ...zone("inner") },
    unsorted_children: { top: ["l1"], inner: ["l2"] },
  });
  const rows = walkMenu(state, () => true);
  // Both rooms lie deeper than level 1, but l1's parent is a zone in `order`, which rules out the
  // indent. The zone inner is not in `order`, so l2 keeps it.
  expect(rows.map((data) => [data.itemKey, fixNestedLine(state)({ data, locked: true })])).toEqual([
    ["l1", false],
    ["a", false],
    ["l2", true],
  ]);
  expect(rows.some((data) => fixNestedLine(state)({ data, locked: false }))).toBe(false);
});
