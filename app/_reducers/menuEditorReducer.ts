import { joinSlice } from "./joinSlice";

/** What saving will send for one item. A removal has neither a place nor `info`. */
export interface MenuUpdate {
  key: string;
  itemType: "category" | "link";
  parent?: string;
  /** The sibling before it, or "top". */
  sortAfter?: string;
  action: "updated" | "new" | "removed";
  /** Milliseconds. */
  timestamp: number;
  info?: Record<string, unknown>;
}

/** Each copy of a part of the menu counts only while its `…Updated` is true; until then the menu's own does. */
export interface MenuEditorState {
  isLoading: boolean;
  parents: Record<string, string[]>;
  categoriesInfo: Record<string, Record<string, unknown>>;
  order: string[];
  unsortedLinks: Record<string, string[]>;
  menuUpdatesToSave: Record<string, MenuUpdate>;
  unsortedLinksUpdated: boolean;
  categoriesUpdated: boolean;
  orderUpdated: boolean;
  parentsUpdated: boolean;
  categoryKeysMarkedForRemoval: string[];
  /** Asks the screen to build its tree again. */
  refreshTree: boolean;
  filteredItems: string[];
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

export const menuEditorReducer = (state = initialState): MenuEditorState => state;

declare global {
  interface LateSlices {
    menuEditor: { state: MenuEditorState; action: never };
  }
}

joinSlice("menuEditor", menuEditorReducer);
