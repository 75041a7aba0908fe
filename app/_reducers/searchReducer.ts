import type { Form } from "app/types/forms";

export interface SearchAction {
  type: "SEARCH__SET_STATE" | "SEARCH__TRAY_EXIT" | "SEARCH__GET_FORMS" | "SEARCH__POST_LIST_FILTER";
  updates: Partial<SearchState>;
}

export interface SearchState {
  showTray: boolean;
  /** Whether the tray was opened and not left since. Its side tab is shown as long. */
  searchActivated?: boolean;
  /**
   * The forms that may be searched. Once they are set, even to an empty list, they replace those of the slice `forms`.
   */
  forms?: Form[];
  postListFilter?: boolean;
  /** The room whose list the member wants to search. */
  curLoop?: Record<string, unknown>;
}

const initialState: SearchState = { showTray: false };

export function searchReducer(state = initialState, action: SearchAction): SearchState {
  switch (action.type) {
    case "SEARCH__SET_STATE":
    case "SEARCH__TRAY_EXIT":
    case "SEARCH__GET_FORMS":
    case "SEARCH__POST_LIST_FILTER":
      return { ...state, ...action.updates };
    default:
      return state;
  }
}
