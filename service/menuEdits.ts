import type { MenuCategory, MenuData, MenuUpdate } from "../app/types/menu.ts";

type Edited = Pick<MenuData, "order" | "parents" | "categories_info">;

const builtIn = ["favoritesSection", "hiddenSection", "chatsSection", "directMessagesSection"];

function listsOf({ order, parents }: Edited): string[][] {
  const { favoritesSection: _, ...shared } = parents;
  return [order, ...Object.values(shared)];
}

/**
 * Removes a category. Its rooms are shown in a landing zone from then on. Categories inside it have no such zone, so
 * they take its place.
 */
function remove(menu: Edited, key: string): void {
  const categories = (menu.parents[key] ?? []).filter((child) => child in menu.categories_info);
  // A category that was made and removed within one save is in no list. Categories that were moved into it come first
  // in the menu.
  const list = listsOf(menu).find((keys) => keys.includes(key)) ?? menu.order;
  list.splice(Math.max(list.indexOf(key), 0), list.includes(key) ? 1 : 0, ...categories);
  delete menu.parents[key];
  delete menu.categories_info[key];
}

const holds = (parents: Edited["parents"], key: string, other: string): boolean =>
  key === other || (parents[key] ?? []).some((child) => holds(parents, child, other));

const isTopLevel = (parent: string) => /^(main|menuTrunk)$|landing|unsorted/i.test(parent);

/**
 * The index for an entry behind another one. The zones that the client makes for kinds of rooms are after the last
 * entry.
 */
const placeAfter = (keys: string[], sortAfter: string) =>
  sortAfter.endsWith("_landing_zone") && !keys.includes(sortAfter) ? keys.length : keys.indexOf(sortAfter) + 1;

/** Moves an entry to its new place. After an unknown neighbour, such as "top", it comes first. */
function place(menu: Edited, { key, parent = "main", sortAfter = "top" }: MenuUpdate): void {
  for (const list of listsOf(menu)) if (list.includes(key)) list.splice(list.indexOf(key), 1);
  const siblings = isTopLevel(parent) ? menu.order : (menu.parents[parent] ?? []);
  siblings.splice(placeAfter(siblings, sortAfter), 0, key);
  if (!isTopLevel(parent)) menu.parents[parent] = siblings;
}

/** The app's menu after an administrator has saved changes; undefined if the result would not be a valid menu. */
export function applyMenuUpdates<Menu extends Edited>(before: Menu, updates: MenuUpdate[]): Menu | undefined {
  const menu = structuredClone(before);
  for (const update of updates.toSorted((one, other) => one.timestamp - other.timestamp)) {
    const { key, itemType, action, info } = update;
    if (action === "removed") {
      if (builtIn.includes(key)) return undefined;
      remove(menu, key);
      continue;
    }
    if (itemType === "category" && info) menu.categories_info[key] = categoryOf(info);
    if (holds(menu.parents, key, update.parent ?? "")) return undefined;
    place(menu, update);
  }
  return menu;
}

const categoryOf = ({ key, title, type, expand }: MenuCategory): MenuCategory => ({ key, title, type, expand });
