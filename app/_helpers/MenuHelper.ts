import type { LandingZone, MenuData, MenuLink } from "app/types/menu";

/** The entry that the menu selects for a route. */
export const RouteDictionary: Record<string, string> = {
  home: "yh",
  notifications: "ynf",
  memberManagementView: "yuseman",
  drafts: "yd",
  engagementAnalytics: "yea",
  bookmarks: "yb",
  featuredPosts: "yf",
  privatePosts: "ypp",
  usersSearch: "yu",
  trainingPermissions: "ytp",
  mytraining: "ymtr",
  training: "ytr",
  managees: "ymanag",
  platform: "ypman",
  tasks: "ytask",
};

/**
 * Lists that have an entry, by the name of their place: the entry stays marked when a post is opened beside the list.
 */
const entriesOfPlaces: Record<string, string> = { ...RouteDictionary, subscribedList: "ynf", 0: "yh" };

/** Screens over the whole main panel. The list behind them is not shown. */
const coveringRoutes = [
  ...["plugins", "collection", "roomCreator", "formBuilder", "editForm", "cloneForm", "menuEditor"],
  ...["calendarView", "radadeTest"],
];

/** The path of an address, whether it is given in full or not. */
const pathOf = (address: string) => URL.canParse(address, "https://app/") && new URL(address, "https://app/").pathname;

/** Whether a search lists all members: it asks for their pages and for nothing else. */
export function isListOfMembers(query: string): boolean {
  const [, form] = /^.(?:q=&)?form_id_i=(\d+)$/.exec(query) ?? [];
  return form !== undefined && ZELTO.forms.get(Number(form))?.get("form_type_name") === "profile";
}

type Zones = Record<string, LandingZone>;
type Named = Record<string, { key: string; name?: string }>;

function findZone(loop_type: string, zones: Zones): LandingZone {
  const all = Object.values(zones);
  return (
    all.find(({ map_name }) => map_name === loop_type) ??
    all.find(({ form_type_name }) => form_type_name === loop_type) ??
    MenuHelper.constructUnsortedParentObj({ loop_type })
  );
}

/** All entries that the menu shows in a list. Lists of categories that were removed stay behind, and show nothing. */
function placedIn(order: string[], parents: MenuData["parents"]): Set<string> {
  const placed = new Set([...order, ...Object.keys(parents).filter((key) => key.endsWith("Section"))]);
  // The set grows while it is walked, until it holds the lists inside other lists too.
  for (const key of placed) for (const child of parents[key] ?? []) placed.add(child);
  return placed;
}

/** The built-in zone of a link; undefined for a room that has a kind. */
function builtInZone({ loop_type, link_type = "default" }: MenuLink): string | undefined {
  if (loop_type === "chat") return "chatsUnsorted";
  if (loop_type) return undefined;
  // No zone shows links of other types: they are found by the filter and in collections.
  return link_type === "default" || link_type === "collection" ? "loopsUnsorted" : "";
}

/** Turns the service's record of the menu into what the menu draws. */
export const MenuHelper = {
  organizeMenu({ menu }: { menu: MenuData }) {
    const zones = MenuHelper.assignChildrenToLandingZone(menu);
    return {
      parents: menu.parents,
      hidden: menu.hidden,
      default_links: menu.default_links,
      total_items: menu.total_items,
      categories_info: menu.categories_info,
      links_info: menu.links_info,
      order_info: menu.order_info,
      default_links_info: menu.default_links_info,
      order: [...menu.order, ...zones.newOrderWithGeneratedLandings],
      unsorted_zones_info: { ...menu.unsorted_zones_info, ...zones.newUnsortedZonesInfo },
      unsorted_children: zones.unsorted_children,
      isLoading: false,
      selected: MenuHelper.getSelectedItemBasedOnRoute(menu.links_info),
    };
  },

  /** Finds a place for links and plug-ins that are in no list. */
  assignChildrenToLandingZone({
    order,
    parents,
    links_info,
    unsorted_zones_info,
  }: Pick<MenuData, "order" | "parents" | "links_info" | "unsorted_zones_info">) {
    const placed = placedIn(order, parents);
    const unsorted_children: Record<string, string[]> = {
      pluginsUnsorted: Object.keys(ZELTO.navPlugins).filter((key) => !placed.has(key)),
    };
    const newUnsortedZonesInfo: Zones = {};
    const newOrderWithGeneratedLandings: string[] = [];
    for (const [key, link] of Object.entries(links_info)) {
      if (placed.has(key)) continue;
      let zoneKey = builtInZone(link);
      if (zoneKey === undefined) {
        const zone = findZone(link.loop_type ?? "", unsorted_zones_info);
        zoneKey = zone.key;
        if (!(zoneKey in unsorted_zones_info)) newUnsortedZonesInfo[zoneKey] = zone;
        const isPlaced = MenuHelper.findChildInParents({ parents, order, key: zoneKey, newOrderWithGeneratedLandings });
        if (!isPlaced) newOrderWithGeneratedLandings.push(zoneKey);
      }
      const children = unsorted_children[zoneKey] ?? [];
      children.push(key);
      unsorted_children[zoneKey] = children;
    }
    return { unsorted_children, newUnsortedZonesInfo, newOrderWithGeneratedLandings };
  },

  constructUnsortedParentObj({ loop_type }: { loop_type: string }): LandingZone {
    const form_type_name = loop_type.toLowerCase().replace(/[-\s]/g, "_");
    return {
      key: `${form_type_name}_landing_zone`,
      type: "landing_zone",
      name: `Unsorted ${loop_type} Rooms`,
      map_name: loop_type,
      form_type_name,
    };
  },

  findChildInParents({
    parents,
    order,
    key,
    newOrderWithGeneratedLandings,
  }: Pick<MenuData, "parents" | "order"> & { key: string; newOrderWithGeneratedLandings: string[] }): boolean {
    return [order, newOrderWithGeneratedLandings, ...Object.values(parents)].some((keys) => keys.includes(key));
  },

  /** The entry of the place that is shown; empty when the menu has none for it. */
  getSelectedItemBasedOnRoute(links: MenuData["links_info"] = {}): string {
    const { lastRoute } = ZELTO.routes;
    const ofRoute = RouteDictionary[lastRoute];
    if (ofRoute) return ofRoute;
    if (coveringRoutes.includes(lastRoute)) {
      // The address bar counts: a plug-in's entry has an address of its own, which the router replaces by another one.
      const address = pathOf(location.hash.length > 2 ? location.hash.slice(1) : location.pathname);
      const entries = Object.values({ ...links, ...ZELTO.navPlugins });
      return entries.find(({ href }) => href && pathOf(href) === address)?.key ?? "";
    }
    const { currentLoop: place = 0, lastSearchParams } = ZELTO.appRouter;
    if (place === "searchResults" && isListOfMembers(lastSearchParams)) return "yu";
    return Number(place) > 0 ? `l${Number(place)}` : (entriesOfPlaces[place] ?? "");
  },

  updateFavorites<State extends Pick<MenuData, "parents">>({
    prevState,
    itemKey,
  }: {
    prevState: State;
    itemKey: string;
  }): State & { refreshTree: true } {
    const favoritesSection = MenuHelper.favoritesHelper(prevState.parents.favoritesSection, itemKey);
    return { ...prevState, parents: { ...prevState.parents, favoritesSection }, refreshTree: true };
  },

  favoritesHelper: (favorites: string[] = [], itemKey: string): string[] =>
    favorites.includes(itemKey) ? favorites.filter((key) => key !== itemKey) : [...favorites, itemKey],

  filter<Flag extends "filterView" | "editorFilterView">({
    prevState,
    keyword,
    filterViewType,
  }: {
    prevState: Pick<MenuData, "links_info">;
    keyword: string;
    filterViewType: Flag;
  }): { filteredItems: string[] } & Record<Flag, boolean> {
    const find = MenuHelper.filterHelper(String(keyword).toLowerCase().trim());
    const filteredItems = [...find(prevState.links_info), ...find(ZELTO.navPlugins), "showAllButton"];
    return { filteredItems, [filterViewType]: keyword !== "" } as never;
  },

  filterHelper:
    (needle: string) =>
    (items: Named): string[] =>
      Object.values(items)
        .filter(({ name = "" }) => name !== "" && name.toLowerCase().includes(needle))
        .map(({ key }) => key),
};
