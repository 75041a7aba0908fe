export interface SearchAction extends Partial<SearchState> {
  type: "SEARCH__POST_LIST_FILTER" | "SEARCH__SET_STATE";
}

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
  return type === "SEARCH__POST_LIST_FILTER" || type === "SEARCH__SET_STATE" ? { ...state, ...changes } : state;
}
