import { MENU__SETUP, type MenuAction } from "app/_actions/menuActions";
import type { MenuData } from "app/types/menu";

export interface MenuState extends MenuData {
  isLoading: boolean;
  /** What each landing zone collects. */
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

export const menuReducer = (state = initialState, action: MenuAction): MenuState =>
  action.type === MENU__SETUP ? { ...state, ...action.updates.menu, isLoading: false } : state;
