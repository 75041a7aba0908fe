import type { SearchState } from "app/_reducers/searchReducer";
import type { Thunk } from "app/_reducers/store";

export interface SearchAction extends Partial<SearchState> {
  type: "SEARCH__POST_LIST_FILTER";
}

/** Opens the search tray for the current room. */
export const filterLoopList = (): Thunk => (dispatch) => {
  const curLoop = ZELTO.loops.get(ZELTO.loops.curLoopId)?.toJSON();
  dispatch({
    type: "SEARCH__POST_LIST_FILTER",
    showTray: true,
    searchActivated: true,
    postListFilter: true,
    curLoop,
  } satisfies SearchAction);
};
