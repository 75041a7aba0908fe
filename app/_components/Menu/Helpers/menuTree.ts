import { t } from "app/_helpers/translator";
import type { MenuState } from "app/_reducers/menuReducer";
import type { MenuCategory, MenuLink, NavPluginEntry } from "app/types/menu";

/** The types of entries that hold others. */
export const SECTION_TYPES = ["category", "section"];
/** These categories are shown even when they are empty: somebody may want to start a chat. */
export const CHAT_CATEGORIES = ["chatsSection", "directMessagesSection"];

const rowHeight = 33;
const buttonHeight = 50;
/** The height of the line between entries without a category and the category above them. */
export const zoneHeight = 17;

type Known = Partial<Omit<MenuCategory, "type"> & Omit<MenuLink, "type"> & Omit<NavPluginEntry, "type">>;

/** An entry as the tree finds it by its key; of type null when the key names nothing. */
export type MenuItem = Known & { type: string | null; name: string; defaultHeight: number };

export interface MenuTreeNode {
  id: string;
  itemKey: string;
  nestingLevel: number;
  type: string;
  name: string;
  parent: string | 0;
  /** In pixels; entries without height have no row of their own. */
  defaultHeight: number;
  isOpenByDefault: boolean;
  info: Known;
  children: string[];
}

/** The trunk of the tree, or another node, with the values that `overrides` has. */
export const constructNode = (overrides: Partial<MenuTreeNode> = {}): MenuTreeNode => ({
  id: "menuTrunk",
  itemKey: "menuTrunk",
  nestingLevel: 0,
  type: "trunk",
  name: "",
  parent: 0,
  defaultHeight: 0,
  isOpenByDefault: true,
  info: {},
  children: [],
  ...overrides,
});

type Lookups = Pick<MenuState, "categories_info" | "links_info" | "default_links_info" | "unsorted_zones_info">;

export function findItemInMenu({
  categories_info,
  links_info,
  default_links_info,
  unsorted_zones_info,
  onEdit = false,
  unsortedDefaultHeight = 0,
}: Lookups & { onEdit?: boolean; unsortedDefaultHeight?: number }) {
  return ({
    itemKey,
    itemIsFlaggedForRemoval = false,
  }: {
    itemKey: string;
    itemIsFlaggedForRemoval?: boolean;
  }): MenuItem => {
    const category = categories_info[itemKey];
    if (category && onEdit && itemIsFlaggedForRemoval) {
      return { ...category, name: "", type: "flaggedCategory", defaultHeight: 0 };
    }
    if (category) return { ...category, name: category.title, defaultHeight: rowHeight };
    const link = links_info[itemKey] ?? default_links_info[itemKey];
    if (link) return { ...link, defaultHeight: rowHeight };
    const zone = unsorted_zones_info[itemKey];
    if (zone) return { ...zone, name: onEdit ? zone.name : "", defaultHeight: unsortedDefaultHeight };
    const plugin = ZELTO.navPlugins[itemKey];
    if (plugin) return { ...plugin, name: plugin.title, defaultHeight: rowHeight };
    const isButton = itemKey === "showAllButton";
    const button = { type: "button", name: t("show_all"), defaultHeight: buttonHeight };
    return isButton ? button : { type: null, name: "", defaultHeight: 0 };
  };
}

export const findChildren =
  ({ parents, unsorted_children }: Pick<MenuState, "parents" | "unsorted_children">) =>
  ({ itemKey, type, onEdit = false }: { itemKey: string; type: string | null; onEdit?: boolean }): string[] => {
    if (onEdit && itemKey === "favoritesSection") return [];
    if (type === "landing_zone") return unsorted_children[itemKey] ?? [];
    return type === "flaggedCategory" || SECTION_TYPES.includes(String(type)) ? (parents[itemKey] ?? []) : [];
  };

interface Visibility {
  favorites?: string[];
  filterView: boolean;
  links: MenuState["links_info"];
  parents: MenuState["parents"];
  unsorted: MenuState["unsorted_children"];
}

export function checkItemVisibility({ favorites = [], filterView, links, parents, unsorted }: Visibility) {
  // A favourite is shown among the favourites, and nowhere else.
  const isElsewhere = (key: string, parent?: string) =>
    !filterView && parent !== "favoritesSection" && favorites.includes(key);

  const holdsSomething = (key: string, parent?: string): boolean => {
    if (links[key] || ZELTO.navPlugins[key]) return !isElsewhere(key, parent);
    const children = parents[key]?.length ? parents[key] : unsorted[key];
    return children?.some((child) => holdsSomething(child)) ?? false;
  };

  return ({
    itemKey,
    parent,
    children = [],
    type,
  }: {
    itemKey: string;
    parent?: string;
    children?: string[];
    type: string;
  }) => {
    if (itemKey === "hiddenSection" || (parent === "hiddenSection" && !filterView)) return false;
    if (isElsewhere(itemKey, parent)) return false;
    if (!SECTION_TYPES.includes(type)) return true;
    if (children.length > 0 && children.every((child) => isElsewhere(child, itemKey))) return false;
    return CHAT_CATEGORIES.includes(itemKey) || children.some((child) => holdsSomething(child, itemKey));
  };
}

/** Among the results of a search, favourites still show their star. */
export const fixFilterViewFavoritesParent =
  ({ favorites = [], filterView }: Pick<Visibility, "favorites" | "filterView">) =>
  ({ itemKey, prevParent }: { itemKey: string; prevParent: string }): string =>
    filterView && favorites.includes(itemKey) ? "favoritesSection" : prevParent;

/** Whether a row is indented beside the line of its category. */
export const fixNestedLine =
  ({
    order,
    unsorted_zones_info,
    filterView,
    categoryKeysMarkedForRemoval = [],
  }: Pick<MenuState, "order" | "unsorted_zones_info" | "filterView"> & { categoryKeysMarkedForRemoval?: string[] }) =>
  ({ data: { itemKey, nestingLevel, parent }, locked }: { data: MenuTreeNode; locked: boolean }): boolean => {
    if (filterView || !locked || itemKey === "menuTrunk" || nestingLevel < 2) return false;
    const above = String(parent);
    // A zone has no row: its entries are not indented below it.
    if (unsorted_zones_info[above] && order.includes(above)) return false;
    return !categoryKeysMarkedForRemoval.includes(above);
  };

/** The rows of the menu from top to bottom. Closed entries are not searched for rows. */
export function walkMenu(menu: MenuState, isOpen: (node: MenuTreeNode) => boolean): MenuTreeNode[] {
  const { parents, filterView, links_info: links, unsorted_children: unsorted } = menu;
  const favorites = parents.favoritesSection;
  const find = findItemInMenu({ ...menu, unsortedDefaultHeight: zoneHeight });
  const childrenOf = findChildren(menu);
  const isVisible = checkItemVisibility({ favorites, filterView, links, parents, unsorted });
  const parentOf = fixFilterViewFavoritesParent({ favorites, filterView });
  const rows: MenuTreeNode[] = [];

  const visit = (node: MenuTreeNode) => {
    const isZone = node.type === "landing_zone";
    const above = rows.at(-1);
    // One line separates entries without a category from the rows above, however many zones they come from.
    const isParting = node.nestingLevel === 1 && above && !(String(above.parent) in menu.unsorted_zones_info);
    if (isZone ? isParting : node.defaultHeight > 0) rows.push(node);
    if (!isOpen(node)) return;
    for (const itemKey of node.children) {
      const { type, name, defaultHeight, ...info }: MenuItem = find({ itemKey });
      if (type === null) continue;
      const children = childrenOf({ itemKey, type });
      if (!isVisible({ itemKey, parent: node.itemKey, children, type })) continue;
      visit({
        id: itemKey,
        itemKey,
        nestingLevel: node.nestingLevel + 1,
        type,
        name,
        parent: parentOf({ itemKey, prevParent: node.itemKey }),
        defaultHeight,
        isOpenByDefault: !SECTION_TYPES.includes(type) || Boolean(info.expand),
        info,
        children,
      });
    }
    if (isZone && rows.at(-1) === node) rows.pop();
  };
  visit(constructNode({ children: filterView ? menu.filteredItems : menu.order }));
  return rows;
}
