import type { SearchAction } from "app/_actions/searchActions";

export interface SearchState {
  showTray: boolean;
  /** The tray was opened and not left since: its side tab stays. */
  searchActivated?: boolean;
  /** The forms that may be searched. */
  forms?: Record<string, unknown>[];
  postListFilter?: boolean;
  curLoop?: Record<string, unknown>;
}

const initialState: SearchState = { showTray: false };

export function searchReducer(state = initialState, { type, ...changes }: SearchAction): SearchState {
  return type === "SEARCH__POST_LIST_FILTER" ? { ...state, ...changes } : state;
}
