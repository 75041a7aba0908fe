import type { SearchAction } from "app/_reducers/searchReducer";
import type { Thunk } from "app/_reducers/store";

/** Opens or closes the newer search tray, whose tab is the header's search button. */
export const toggleSearchTray = (): Thunk => (dispatch, getState) => {
  const showTray = !getState().search.showTray;
  if (showTray) ZELTO.headerControls.applyOpenTabStyle("#searchIcon");
  else ZELTO.headerControls.closedTabStyle();
  dispatch({ type: "SEARCH__SET_STATE", showTray, searchActivated: true } satisfies SearchAction);
};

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
