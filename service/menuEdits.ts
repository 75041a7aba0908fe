import type { MenuCategory, MenuData, MenuUpdate } from "../app/types/menu.ts";

type Edited = Pick<MenuData, "order" | "parents" | "categories_info">;

const builtIn = ["favoritesSection", "hiddenSection", "chatsSection", "directMessagesSection"];

function listsOf({ order, parents }: Edited): string[][] {
  const { favoritesSection: _, ...shared } = parents;
  return [order, ...Object.values(shared)];
}

/** Its rooms find a zone by themselves. Categories in it have none, so they take its place. */
function remove(menu: Edited, key: string): void {
  const categories = (menu.parents[key] ?? []).filter((child) => child in menu.categories_info);
  // A category that was made and removed within one save stands nowhere: what went into it comes first.
  const list = listsOf(menu).find((keys) => keys.includes(key)) ?? menu.order;
  list.splice(Math.max(list.indexOf(key), 0), list.includes(key) ? 1 : 0, ...categories);
  delete menu.parents[key];
  delete menu.categories_info[key];
}

const holds = (parents: Edited["parents"], key: string, other: string): boolean =>
  key === other || (parents[key] ?? []).some((child) => holds(parents, child, other));

const isTopLevel = (parent: string) => /^(main|menuTrunk)$|landing|unsorted/i.test(parent);

/** Behind the last entry stand the zones that the client makes for kinds of rooms. */
const placeAfter = (keys: string[], sortAfter: string) =>
  sortAfter.endsWith("_landing_zone") && !keys.includes(sortAfter) ? keys.length : keys.indexOf(sortAfter) + 1;

/** An unknown neighbour, "top" among them, puts it first. */
function place(menu: Edited, { key, parent = "main", sortAfter = "top" }: MenuUpdate): void {
  for (const list of listsOf(menu)) if (list.includes(key)) list.splice(list.indexOf(key), 1);
  const siblings = isTopLevel(parent) ? menu.order : (menu.parents[parent] ?? []);
  siblings.splice(placeAfter(siblings, sortAfter), 0, key);
  if (!isTopLevel(parent)) menu.parents[parent] = siblings;
}

/** The app's menu after an administrator has saved his edits; undefined when they make no menu. */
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
