/*
 * Collects the administrator's unsaved changes to the menu as the late slice `menuEditor`. Each
 * edit arrives together with the menu it applies to, `MenuEditorHelper` works out the changed
 * fields, and these are laid over the state. Nearly every action also raises `refreshTree`, which
 * the screen can lower again through `MENU_EDITOR__SET_REFRESH_FALSE`. Starting up keeps earlier
 * changes; only the cleanup discards them.
 */
import { type EditableMenu, type ItemEdit, MenuEditorHelper, type MenuEdits } from "app/_helpers/MenuEditorHelper";
import { joinSlice } from "./joinSlice";
import { MENU_EDITOR__FILTER } from "./menuReducer";

export const MENU_EDITOR__STARTUP = "MENU_EDITOR__STARTUP";
export const MENU_EDITOR__UPDATE_ITEM = "MENU_EDITOR__UPDATE_ITEM";
export const MENU_EDITOR__CREATE_CATEGORY = "MENU_EDITOR__CREATE_CATEGORY";
export const MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL = "MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL";
export const MENU_EDITOR__SET_REFRESH_FALSE = "MENU_EDITOR__SET_REFRESH_FALSE";
export const MENU_EDITOR__CLEANUP = "MENU_EDITOR__CLEANUP";

export type MenuEditorAction =
  | { type: typeof MENU_EDITOR__STARTUP | typeof MENU_EDITOR__CLEANUP }
  | { type: typeof MENU_EDITOR__FILTER; updates: { value: string } }
  | {
      type: typeof MENU_EDITOR__UPDATE_ITEM | typeof MENU_EDITOR__CREATE_CATEGORY;
      updates: ItemEdit;
      /**
       * The menu has to travel with the action, since this reducer sees its own slice and not that
       * of the menu.
       */
      menuState: EditableMenu;
    }
  | { type: typeof MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL; categoryKey: string }
  | { type: typeof MENU_EDITOR__SET_REFRESH_FALSE; updates: { refreshTree: boolean } };

export interface MenuEditorState extends MenuEdits {
  isLoading: boolean;
  /** Asks the screen to build its tree again. */
  refreshTree: boolean;
  /** Always empty: the entries that the filter finds are in the menu's own slice. */
  filteredItems: string[];
}

declare global {
  interface LateSlices {
    menuEditor: { state: MenuEditorState; action: MenuEditorAction };
  }
}

const initialState: MenuEditorState = {
  isLoading: true,
  parents: {},
  categoriesInfo: {},
  order: [],
  unsortedLinks: {},
  menuUpdatesToSave: {},
  unsortedLinksUpdated: false,
  categoriesUpdated: false,
  orderUpdated: false,
  parentsUpdated: false,
  categoryKeysMarkedForRemoval: [],
  refreshTree: false,
  filteredItems: [],
};

/** Changes that are not saved yet stay when the administrator goes elsewhere. */
export function menuEditorReducer(state = initialState, action: MenuEditorAction): MenuEditorState {
  // Prepared for the cases that change something. An unknown action must return `state` itself, or
  // everything that watches this slice would see a change.
  const refreshed = { ...state, refreshTree: true };
  switch (action.type) {
    case MENU_EDITOR__STARTUP:
    // The search text is not read here. `menuReducer` answers the same action and does the
    // filtering, and this slice just asks for a new tree.
    case MENU_EDITOR__FILTER:
      return refreshed;
    case MENU_EDITOR__UPDATE_ITEM:
      // The helper's fields are spread last and win; those it leaves out keep their value.
      return { ...refreshed, ...MenuEditorHelper.updateItem(stepOf(refreshed, action)) };
    case MENU_EDITOR__CREATE_CATEGORY:
      return { ...refreshed, ...MenuEditorHelper.createNewCategory(stepOf(refreshed, action)) };
    case MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL:
      return { ...refreshed, ...MenuEditorHelper.flagCategoryForRemoval(refreshed, action.categoryKey) };
    case MENU_EDITOR__SET_REFRESH_FALSE:
      return { ...state, ...action.updates };
    case MENU_EDITOR__CLEANUP:
      // Drops the pending changes, but still asks for a new tree, because the one on the screen
      // may show them.
      return { ...initialState, refreshTree: true };
    default:
      return state;
  }
}

const stepOf = (state: MenuEdits, { updates, menuState }: { updates: ItemEdit; menuState: EditableMenu }) => ({
  state,
  menu: menuState,
  edit: updates,
});

joinSlice("menuEditor", menuEditorReducer);
