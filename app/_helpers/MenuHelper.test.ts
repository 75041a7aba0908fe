import type { MenuData, MenuLink } from "app/types/menu";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { MenuHelper } from "./MenuHelper";

const link = (key: string, more: Partial<MenuLink> = {}): MenuLink => ({
  key,
  id: key,
  type: "link",
  name: key,
  ...more,
});

const menu = (links: MenuLink[], more: Partial<MenuData> = {}): MenuData => ({
  order: ["yh", "loopsUnsorted"],
  parents: { favoritesSection: [] },
  categories_info: {},
  links_info: Object.fromEntries(links.map((each) => [each.key, each])),
  default_links_info: {},
  unsorted_zones_info: {},
  hidden: [],
  default_links: {},
  total_items: 0,
  order_info: {},
  ...more,
});

const plugin = { key: "pl7", name: "Time Sheets", href: "time/7" };

beforeEach(() => {
  vi.stubGlobal("ZELTO", { navPlugins: { pl7: plugin }, routes: { lastRoute: "" }, appRouter: { currentLoop: 0 } });
});

describe("links without a place", () => {
  const zone = (key: string, map_name: string, form_type_name: string) => ({
    [key]: { key, type: "landing_zone" as const, name: key, map_name, form_type_name },
  });
  const zones = { ...zone("a", "Old name", "event"), ...zone("b", "event", "other") };

  it.each([
    ["a room without a kind", { loop_id: 1 }, "loopsUnsorted"],
    ["a collection", { link_type: "collection" }, "loopsUnsorted"],
    ["a chat", { loop_type: "chat" }, "chatsUnsorted"],
    ["another link", { link_type: "external" }, ""],
    ["a kind that a zone names, before one that only spells it so", { loop_type: "event" }, "b"],
    ["a kind of no zone", { loop_type: "Team-Event  x" }, "team_event__x_landing_zone"],
  ])("%s", (_, more, key) => {
    const { unsorted_children } = MenuHelper.organizeMenu({
      menu: menu([link("l1", more)], { unsorted_zones_info: zones }),
    });
    expect(unsorted_children).toEqual({ pluginsUnsorted: ["pl7"], [key]: ["l1"] });
  });

  it("are also those in lists of categories that are gone", () => {
    const parents = { favoritesSection: [], main: ["inner"], inner: ["l1"], gone: ["lost", "l2"], lost: ["l3"] };
    const links = ["l1", "l2", "l3"].map((key) => link(key));
    const organized = MenuHelper.organizeMenu({ menu: menu(links, { order: ["main"], parents }) });
    expect(organized.unsorted_children.loopsUnsorted).toEqual(["l2", "l3"]);
  });

  it("share one new zone at the end of the menu", () => {
    const rooms = [link("l2", { loop_type: "Party" }), link("l1", { loop_type: "Party" })];
    const organized = MenuHelper.organizeMenu({ menu: menu(rooms) });
    expect(organized.order).toEqual(["yh", "loopsUnsorted", "party_landing_zone"]);
    expect(organized.unsorted_zones_info.party_landing_zone?.name).toBe("Unsorted Party Rooms");
    expect(organized.unsorted_children.party_landing_zone).toEqual(["l2", "l1"]);
  });

  it("are none of those that a list places, be it the favourites", () => {
    const parents = { favoritesSection: ["l1"], section1: ["l2", "pl7"] };
    const placed = menu([link("l1"), link("l2")], { order: ["section1"], parents });
    expect(MenuHelper.organizeMenu({ menu: placed }).unsorted_children).toEqual({ pluginsUnsorted: [] });
  });
});

it.each([
  ["tasks", 12, "ytask"],
  ["loopListView", "12", "l12"],
  ["", 0, "yh"],
  // A post that is open beside the list, and places without an entry.
  ["viewPost", "bookmarks", "yb"],
  ["searchResults", "searchResults", ""],
  ["viewPost", -1, ""],
  ["roomCreator", 12, ""],
  ["plugins", 12, "pl7"],
])("the route %s at %s selects %s", (lastRoute, currentLoop, selected) => {
  Object.assign(ZELTO, { routes: { lastRoute }, appRouter: { currentLoop } });
  vi.stubGlobal("location", { hash: "", pathname: lastRoute === "plugins" ? "/time/7" : "/rooms" });
  expect(MenuHelper.getSelectedItemBasedOnRoute()).toBe(selected);
});

it.each([
  [" ROOM ", ["l1"], true],
  ["time", ["pl7"], true],
  [" ", ["l1", "l2", "pl7"], true],
  ["", ["l1", "l2", "pl7"], false],
])("«%s» finds %j", (keyword, found, filterView) => {
  const prevState = menu([link("l1", { name: "Secret room" }), link("l2"), link("l3", { name: "" })]);
  expect(MenuHelper.filter({ prevState, keyword, filterViewType: "filterView" })).toEqual({
    filteredItems: [...found, "showAllButton"],
    filterView,
  });
});

it("a star is set at the end, and taken away", () => {
  expect(MenuHelper.favoritesHelper(["a", "b"], "c")).toEqual(["a", "b", "c"]);
  expect(MenuHelper.favoritesHelper(["a", "b", "a"], "a")).toEqual(["b"]);
});
