import type { SelectOption } from "app/_components/FormElements/Select";
import { type EditableMenu, SPECIAL_CATEGORIES } from "app/_helpers/MenuEditorHelper";
import type { MenuState } from "app/_reducers/menuReducer";
import type { MenuCategory } from "app/types/menu";

const choice = (value: string, label: string): SelectOption => ({ key: value, value, label });

const nothing = { inputDisabled: false, allowParentChange: true, allowDelete: false, allowHide: false, showMsg: "" };

/** What an administrator may do to an entry. */
export function getPermissions({ itemKey, itemType, parent }: { itemKey: string; itemType: string; parent: string }) {
  if (SPECIAL_CATEGORIES.includes(itemKey)) {
    const showMsg = "This category cannot be nested or deleted";
    return { ...nothing, inputDisabled: true, allowParentChange: false, showMsg };
  }
  if (itemType === "link") return { ...nothing, inputDisabled: true, allowHide: parent !== "hiddenSection" };
  return { ...nothing, allowDelete: itemKey !== "" };
}

const cleanFlaggedKeys = (keys: string[], flagged: string[]) => keys.filter((key) => !flagged.includes(key));

/** Favourites are the member's own: nobody else puts something there. */
export function constructParentsOptions({
  categories,
  categoryKeysMarkedForRemoval,
}: {
  categories: Record<string, MenuCategory>;
  categoryKeysMarkedForRemoval: string[];
}): SelectOption[] {
  const options = cleanFlaggedKeys(Object.keys(categories), ["favoritesSection", ...categoryKeysMarkedForRemoval])
    .map((key) => choice(key, categories[key]?.title ?? ""))
    .sort((one, other) => Number(one.label > other.label) - Number(one.label < other.label));
  return [choice("main", ""), ...options];
}

type Lists = Pick<EditableMenu, "order" | "parents" | "categories_info">;

/** The entries of a category, or those of the top level if `parent` is no category. */
const findSiblings = (parent: string, { order, parents, categories_info }: Lists) =>
  parents[parent] ?? (categories_info[parent] ? [] : order);

/** The entries after which another one can be put. Built-in links have a place, but it cannot be chosen. */
export function constructSortAfter({
  itemKey,
  currentParent,
  menu,
  categoryKeysMarkedForRemoval,
}: {
  itemKey: string;
  currentParent: string;
  menu: MenuState;
  categoryKeysMarkedForRemoval: string[];
}): SelectOption[] {
  const { categories_info, links_info, unsorted_zones_info } = menu;
  const options = cleanFlaggedKeys(findSiblings(currentParent, menu), [
    itemKey,
    ...categoryKeysMarkedForRemoval,
  ]).flatMap((key) => {
    const named = links_info[key] ?? unsorted_zones_info[key];
    const label = named?.name ?? categories_info[key]?.title ?? ZELTO.navPlugins[key]?.title;
    return label === undefined ? [] : choice(key, label);
  });
  return [choice("top", ""), ...options];
}

/** Finds the entries that can be edited. Built-in links belong to the app. */
export const getVisibleChildrenKeys =
  ({ links_info, categories_info, unsorted_zones_info }: MenuState) =>
  (children: string[]): string[] =>
    children.filter((key) =>
      [links_info, categories_info, unsorted_zones_info, ZELTO.navPlugins].some((items) => items[key]),
    );

/** The category of an entry that was found: search results are not listed by category. */
const findParentOfKey = (itemKey: string, parents: EditableMenu["parents"]) =>
  Object.keys(parents).findLast((key) => key !== "favoritesSection" && parents[key]?.includes(itemKey)) ?? "main";

/** The entry before this one. Those that are to be removed do not count: the service would not find them. */
function findSortAfterKey(itemKey: string, parent: string, menu: Lists, flagged: string[]): string {
  const siblings = findSiblings(parent, menu);
  const before = siblings.slice(0, Math.max(siblings.indexOf(itemKey), 0));
  return before.findLast((key) => !flagged.includes(key)) ?? "top";
}

/** The place of an entry in the menu, as it is saved. */
export function placeOf(itemKey: string, menu: Lists): { parent: string; sortAfter: string } {
  const parent = findParentOfKey(itemKey, menu.parents);
  return { parent, sortAfter: findSortAfterKey(itemKey, parent, menu, []) };
}

/** The place of a row, as the dialog starts with it. */
export const getCorrectParentsAndSortAfter =
  (menu: MenuState, categoryKeysMarkedForRemoval: string[]) =>
  ({ itemKey, parentKey }: { itemKey: string; parentKey: string }) => {
    const correctedParent = menu.editorFilterView ? findParentOfKey(itemKey, menu.parents) : parentKey;
    return {
      correctedParent,
      correctedSortAfterKey: findSortAfterKey(itemKey, correctedParent, menu, categoryKeysMarkedForRemoval),
    };
  };

/** Whether a category would be inside itself, and disappear from the menu with all its entries. */
export function isInsideItself(itemKey: string, parent: string, parents: EditableMenu["parents"]): boolean {
  if (itemKey === parent) return true;
  return (parents[itemKey] ?? []).some((key) => isInsideItself(key, parent, parents));
}
