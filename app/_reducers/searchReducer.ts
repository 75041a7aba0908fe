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

export const searchReducer = (state = initialState): SearchState => state;
