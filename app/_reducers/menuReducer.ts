export interface MenuState {
  isLoading: boolean;
  /** What each category holds. */
  parents: Record<string, string[]>;
  hidden: unknown[];
  default_links: Record<string, unknown>;
  total_items: number;
  categories_info: Record<string, Record<string, unknown>>;
  links_info: Record<string, Record<string, unknown>>;
  /** The top level, landing zones last. */
  order: string[];
  order_info: Record<string, unknown>;
  default_links_info: Record<string, Record<string, unknown>>;
  unsorted_zones_info: Record<string, Record<string, unknown>>;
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

export const menuReducer = (state = initialState): MenuState => state;
