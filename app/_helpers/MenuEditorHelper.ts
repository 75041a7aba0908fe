import type { MenuCategory, MenuData, MenuUpdate } from "app/types/menu";

/** The built-in sections keep their names, and stay on the top level. */
export const SPECIAL_CATEGORIES = ["favoritesSection", "hiddenSection", "chatsSection", "directMessagesSection"];

type Lists = Record<string, string[]>;

/**
 * The changes that are not saved yet, with copies of the changed parts of the menu. Each copy is used once its flag,
 * such as `orderUpdated`, is set.
 */
export interface MenuEdits {
  menuUpdatesToSave: Record<string, MenuUpdate>;
  categoryKeysMarkedForRemoval: string[];
  order: string[];
  orderUpdated: boolean;
  parents: Lists;
  parentsUpdated: boolean;
  categoriesInfo: Record<string, MenuCategory>;
  categoriesUpdated: boolean;
  unsortedLinks: Lists;
  unsortedLinksUpdated: boolean;
}

/** The parts of the menu that can be edited, as everybody has them. */
export type EditableMenu = Pick<MenuData, "order" | "parents" | "categories_info"> & { unsorted_children: Lists };

/** What the administrator entered in the dialog for an entry. */
export interface ItemEdit {
  /** Empty for a category that is still to be made. */
  itemKey: string;
  newName: string;
  newParent: string;
  newSortAfter: string;
  itemType: "category" | "link";
  /** The administrator has not chosen another place. */
  staysPut?: boolean;
}

interface Step<Edit> {
  state: MenuEdits;
  menu: EditableMenu;
  edit: Edit;
}

const without = (keys: string[], itemKey: string) => keys.filter((key) => key !== itemKey);

function insertAfter(keys: string[], itemKey: string, sortAfter: string): string[] {
  // An unknown neighbour, "top" among them, is at -1: the entry comes first.
  return keys.toSpliced(keys.indexOf(sortAfter) + 1, 0, itemKey);
}

/** The rules by which the menu is rearranged. They return new records and change none of their arguments. */
export const MenuEditorHelper = {
  /** The menu as the administrator has arranged it so far. */
  getCorrectReference<Menu extends EditableMenu>(state: MenuEdits, menu: Menu): Menu {
    return {
      ...menu,
      order: state.orderUpdated ? state.order : menu.order,
      parents: state.parentsUpdated ? state.parents : menu.parents,
      categories_info: state.categoriesUpdated ? state.categoriesInfo : menu.categories_info,
      unsorted_children: state.unsortedLinksUpdated ? state.unsortedLinks : menu.unsorted_children,
    };
  },

  isUnsorted: (parent: string): boolean => /landing|unsorted/i.test(parent),

  /** A landing zone fills itself: an entry that is placed there by hand comes to the top level. */
  isTopLevel: (parent: string): boolean =>
    parent === "main" || parent === "menuTrunk" || MenuEditorHelper.isUnsorted(parent),

  /** Takes an entry out of its place. The member's own star on it stays. */
  removeItemFromLocation(itemKey: string, { order, parents, unsorted_children }: EditableMenu): Partial<MenuEdits> {
    if (order.includes(itemKey)) return { order: without(order, itemKey), orderUpdated: true };
    const parentsWithoutIt = Object.entries(parents).map(([category, keys]) => [
      category,
      category === "favoritesSection" ? keys : without(keys, itemKey),
    ]);
    const removed = { parents: Object.fromEntries(parentsWithoutIt), parentsUpdated: true };
    if (!Object.values(unsorted_children).some((keys) => keys.includes(itemKey))) return removed;
    const zones = Object.entries(unsorted_children).map(([zone, keys]) => [zone, without(keys, itemKey)]);
    return { ...removed, unsortedLinks: Object.fromEntries(zones), unsortedLinksUpdated: true };
  },

  assignNewPosition({ itemKey, newParent, newSortAfter }: ItemEdit, menu: EditableMenu): Partial<MenuEdits> {
    const { order, parents } = menu;
    if (MenuEditorHelper.isTopLevel(newParent)) {
      return { order: insertAfter(order, itemKey, newSortAfter), orderUpdated: true };
    }
    const siblings = insertAfter(parents[newParent] ?? [], itemKey, newSortAfter);
    return { parents: { ...parents, [newParent]: siblings }, parentsUpdated: true };
  },

  moveItem({ state, menu, edit }: Step<ItemEdit>): MenuEdits {
    const { getCorrectReference, removeItemFromLocation, assignNewPosition } = MenuEditorHelper;
    const taken = { ...state, ...removeItemFromLocation(edit.itemKey, getCorrectReference(state, menu)) };
    return { ...taken, ...assignNewPosition(edit, getCorrectReference(taken, menu)) };
  },

  /** Only the organisation's own categories can be renamed. */
  updateItemInfo({ state, menu, edit: { itemKey, newName, itemType } }: Step<ItemEdit>): MenuEdits {
    const { categories_info } = MenuEditorHelper.getCorrectReference(state, menu);
    const category = categories_info[itemKey];
    const update = state.menuUpdatesToSave[itemKey];
    if (itemType !== "category" || SPECIAL_CATEGORIES.includes(itemKey) || !category || !update) return state;
    // A category that was only moved keeps the name that others may give it meanwhile.
    if (category.title === newName && update.action !== "new") return state;
    const info = { ...category, title: newName };
    return {
      ...state,
      categoriesInfo: { ...categories_info, [itemKey]: info },
      categoriesUpdated: true,
      menuUpdatesToSave: { ...state.menuUpdatesToSave, [itemKey]: { ...update, info } },
    };
  },

  /** However often an entry is edited, a single record with its last state is saved. */
  updateItem(step: Step<ItemEdit>, action: "updated" | "new" = "updated"): MenuEdits {
    const { itemKey, itemType, newParent, newSortAfter, staysPut } = step.edit;
    const moved = staysPut ? step.state : MenuEditorHelper.moveItem(step);
    const earlier = moved.menuUpdatesToSave[itemKey];
    const update: MenuUpdate = {
      ...earlier,
      key: itemKey,
      itemType,
      ...(!staysPut && { parent: newParent, sortAfter: newSortAfter }),
      action,
      timestamp: (staysPut && earlier?.timestamp) || Date.now(),
    };
    const state = { ...moved, menuUpdatesToSave: { ...moved.menuUpdatesToSave, [itemKey]: update } };
    return MenuEditorHelper.updateItemInfo({ ...step, state });
  },

  createNewCategory({ state, menu, edit }: Step<ItemEdit>): MenuEdits {
    const { parents, categories_info } = MenuEditorHelper.getCorrectReference(state, menu);
    const key = `section${Date.now()}`;
    const { newName: title, newSortAfter: sortAfter, newParent: parent } = edit;
    const category: MenuCategory = { title, sortAfter, parent, expand: 1, key, type: "category" };
    const withCategory = {
      ...state,
      categoriesInfo: { ...categories_info, [key]: category },
      categoriesUpdated: true,
      parents: { ...parents, [key]: [] },
      parentsUpdated: true,
    };
    return MenuEditorHelper.updateItem(
      { state: withCategory, menu, edit: { ...edit, itemKey: key, staysPut: false } },
      "new",
    );
  },

  /** The entries of the category stay where they are until somebody moves them. */
  flagCategoryForRemoval(state: MenuEdits, key: string): MenuEdits {
    const removal: MenuUpdate = { key, itemType: "category", action: "removed", timestamp: Date.now() };
    return {
      ...state,
      categoryKeysMarkedForRemoval: [...state.categoryKeysMarkedForRemoval, key],
      menuUpdatesToSave: { ...state.menuUpdatesToSave, [key]: removal },
    };
  },
};
