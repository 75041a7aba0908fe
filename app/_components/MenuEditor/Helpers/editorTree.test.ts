/*
 * Checks the rows and places that `walkEditor` works out, and the options that the dialog offers
 * for parent and neighbour. One small menu serves all tests, and `placesIn` shortens each row to
 * "key parent neighbour" so that whole trees compare as lists of strings. The tests vary the keys
 * marked for removal and the filter, never the menu itself.
 */
import { type MenuState, menuReducer } from "app/_reducers/menuReducer";
import type { MenuCategory, MenuLink } from "app/types/menu";
import { beforeEach, expect, it, vi } from "vitest";
import { walkEditor } from "./editorTree";
import { constructParentsOptions, constructSortAfter } from "./utils";

// The helpers read plug-ins from the global `ZELTO`, so it has to exist before each test; "p1" is
// an entry known only there.
beforeEach(() => vi.stubGlobal("ZELTO", { navPlugins: { p1: { key: "p1", title: "Plug-in" } }, ___: { t: String } }));

const link = (key: string): [string, MenuLink] => [key, { key, id: key, type: "link", name: `Room ${key}` }];
const category = (key: string, title: string): [string, MenuCategory] => [
  key,
  { key, title, type: "category", expand: 0 },
];

/**
 * The odd entries are deliberate cases: "yh" is only a default link, "gone" is in no record, "l1"
 * is listed twice, "l4" is in no list of `parents`, and "c" has no list at all.
 */
const menu: MenuState = {
  ...menuReducer(undefined, { type: "MENU__FETCH_ERROR" }),
  order: ["yh", "favoritesSection", "a", "hiddenSection", "loopsUnsorted"],
  parents: { favoritesSection: ["l1"], a: ["l1", "b", "gone"], b: ["l2", "p1"], hiddenSection: ["l3"] },
  categories_info: Object.fromEntries([
    ...[category("favoritesSection", "Favorites"), category("a", "beta"), category("b", "Zeta")],
    ...[category("hiddenSection", "Hidden"), category("c", "Alpha")],
  ]),
  links_info: Object.fromEntries(["l1", "l2", "l3", "l4"].map(link)),
  default_links_info: Object.fromEntries([link("yh")]),
  unsorted_zones_info: {
    loopsUnsorted: { key: "loopsUnsorted", type: "landing_zone", name: "Unsorted", map_name: "", form_type_name: "" },
  },
  unsorted_children: { loopsUnsorted: ["l4"] },
};

const placesIn = (state: MenuState, removed: string[] = []) =>
  walkEditor(state, removed).map(({ itemKey, parent, sortAfterKey }) => [itemKey, parent, sortAfterKey].join(" "));

// "yh" gets no row but still counts as the neighbour before the favourites. "l1" appears under "a"
// only, not under the favourites.
it("everything shows that can be edited, with its place", () => {
  expect(placesIn(menu)).toEqual([
    ...["favoritesSection menuTrunk yh", "a menuTrunk favoritesSection", "l1 a top", "b a l1", "l2 b top", "p1 b l2"],
    ...["hiddenSection menuTrunk a", "l3 hiddenSection top", "loopsUnsorted menuTrunk hiddenSection"],
    "l4 loopsUnsorted top",
  ]);
});

// "hiddenSection" follows "a" in the order; with "a" skipped, the nearest one before it is
// "favoritesSection".
it("a removed category leaves its entries, and is nobody's neighbour", () => {
  expect(placesIn(menu, ["a"]).slice(1, 3)).toEqual(["l1 a top", "b a l1"]);
  expect(placesIn(menu, ["a"])).toContain("hiddenSection menuTrunk favoritesSection");
});

// Parents are looked up by key here: "l1" belongs to "a" because favourites are passed over, and
// "l4", found in no list, falls back to "main" and "top". "showAllButton" is in no record and
// drops out.
it("entries that are found keep their places in the menu", () => {
  const filteredItems = ["l1", "l2", "l4", "p1", "showAllButton"];
  expect(placesIn({ ...menu, editorFilterView: true, filteredItems })).toEqual([
    ...["l1 a top", "l2 b top", "l4 main top", "p1 b l2"],
  ]);
});

const labels = (options: { label: string }[]) => options.map(({ label }) => label);

it("offers parents by their titles, capitals first, and neighbours in their order", () => {
  const categoryKeysMarkedForRemoval = ["hiddenSection"];
  const parents = constructParentsOptions({ categories: menu.categories_info, categoryKeysMarkedForRemoval });
  expect(labels(parents)).toEqual(["", "Alpha", "Zeta", "beta"]);
  const after = (itemKey: string, currentParent: string) =>
    labels(constructSortAfter({ itemKey, currentParent, menu, categoryKeysMarkedForRemoval }));
  expect(after("a", "main")).toEqual(["", "Favorites", "Unsorted"]);
  // "loopsUnsorted" is no category, so the entries of the top level are offered. "c" below is one,
  // but without entries, so only the blank choice remains.
  expect(after("l4", "loopsUnsorted")).toEqual(["", "Favorites", "beta", "Unsorted"]);
  expect(after("l2", "b")).toEqual(["", "Plug-in"]);
  expect(after("l2", "c")).toEqual([""]);
});
