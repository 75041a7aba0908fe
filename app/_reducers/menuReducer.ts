import { MenuHelper } from "app/_helpers/MenuHelper";
import type { MenuData } from "app/types/menu";

// The types are here and not beside the actions: the store is made before anybody has signed in, without the code of
// the actions.
export const MENU__SETUP = "MENU__SETUP";
export const MENU__FETCH_ERROR = "MENU__FETCH_ERROR";
export const MENU__RETRY = "MENU__RETRY";
export const MENU__UPDATE_FAVORITES = "MENU__UPDATE_FAVORITES";
export const MENU__UPDATE_CATEGORY = "MENU__UPDATE_CATEGORY";
export const MENU__FILTER = "MENU__FILTER";
export const MENU__SET_REFRESH_TRUE = "MENU__SET_REFRESH_TRUE";
export const MENU__SET_REFRESH_FALSE = "MENU__SET_REFRESH_FALSE";
export const MENU__SET_SELECTED_ITEM = "MENU__SET_SELECTED_ITEM";
/** The editor's filter shares the menu's list of found entries. */
export const MENU_EDITOR__FILTER = "MENU_EDITOR__FILTER";

export type MenuAction =
  | { type: typeof MENU__SETUP; updates: { menu: MenuData } }
  | { type: typeof MENU__FETCH_ERROR | typeof MENU__RETRY | typeof MENU__UPDATE_CATEGORY }
  | { type: typeof MENU__UPDATE_FAVORITES; updates: { itemKey: string } }
  | { type: typeof MENU__FILTER | typeof MENU_EDITOR__FILTER; updates: { value: string } }
  | { type: typeof MENU__SET_REFRESH_TRUE | typeof MENU__SET_REFRESH_FALSE; updates: { refreshTree: boolean } }
  | { type: typeof MENU__SET_SELECTED_ITEM; updates: { selected: string } };

export interface MenuState extends MenuData {
  isLoading: boolean;
  /** Whether the first menu could not be loaded. A later failure leaves the menu as it is. */
  hasFailed: boolean;
  /** The entries of each landing zone. */
  unsorted_children: Record<string, string[]>;
  /** Asks the screen to build its tree again. */
  refreshTree: boolean;
  selected: string;
  /** Shared by the filters of the menu and of its editor. */
  filteredItems: string[];
  filterView: boolean;
  editorFilterView: boolean;
}

const initialState: MenuState = {
  isLoading: true,
  hasFailed: false,
  parents: {},
  hidden: [],
  default_links: {},
  total_items: 0,
  categories_info: {},
  links_info: {},
  order: [],
  order_info: {},
  default_links_info: {},
  unsorted_zones_info: {},
  unsorted_children: {},
  refreshTree: false,
  selected: "yh",
  filteredItems: [],
  filterView: false,
  editorFilterView: false,
};

export function menuReducer(state = initialState, action: MenuAction): MenuState {
  switch (action.type) {
    case MENU__SETUP:
      return { ...state, ...MenuHelper.organizeMenu(action.updates) };
    case MENU__FETCH_ERROR:
    case MENU__RETRY:
      return { ...state, hasFailed: state.isLoading && action.type === MENU__FETCH_ERROR };
    case MENU__UPDATE_FAVORITES:
      return MenuHelper.updateFavorites({ prevState: state, itemKey: action.updates.itemKey });
    case MENU__FILTER:
      return { ...state, refreshTree: true, ...filter(state, action.updates.value, "filterView") };
    case MENU_EDITOR__FILTER:
      return { ...state, ...filter(state, action.updates.value, "editorFilterView") };
    case MENU__SET_REFRESH_TRUE:
    case MENU__SET_REFRESH_FALSE:
    case MENU__SET_SELECTED_ITEM:
      return { ...state, ...action.updates };
    default:
      return state;
  }
}

const filter = (prevState: MenuState, keyword: string, filterViewType: "filterView" | "editorFilterView") =>
  MenuHelper.filter({ prevState, keyword, filterViewType });
