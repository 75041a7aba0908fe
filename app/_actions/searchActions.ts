import type { Thunk } from "app/_reducers/store";
import type { Form } from "app/types/forms";

/** Opens or closes the newer search tray. While it is open, the header's search button looks like its tab. */
export const setSearchTray =
  (showTray: boolean): Thunk =>
  (dispatch) => {
    ZELTO.headerControls.closedTabStyle();
    if (showTray) ZELTO.headerControls.applyOpenTabStyle("#searchIcon");
    dispatch({ type: "SEARCH__SET_STATE", updates: { showTray, searchActivated: true } });
  };

export const toggleSearchTray = (): Thunk => (dispatch, getState) => {
  dispatch(setSearchTray(!getState().search.showTray));
};

/** Closes the tray and removes its side tab too. */
export const exitSearchTray = (): Thunk => (dispatch) => {
  ZELTO.headerControls.closedTabStyle();
  dispatch({ type: "SEARCH__TRAY_EXIT", updates: { showTray: false, searchActivated: false } });
};

export const getSearchForms = (): Thunk => (dispatch) => {
  const forms = ZELTO.forms.formsAllowedToSearch().map((form) => form.toJSON() as Form);
  dispatch({ type: "SEARCH__GET_FORMS", updates: { forms } });
};

/** Opens the search for the list of the present room. */
export const filterLoopList = (): Thunk => (dispatch) => {
  dispatch(setSearchTray(true));
  const curLoop = ZELTO.loops.get(ZELTO.loops.curLoopId)?.toJSON();
  dispatch({ type: "SEARCH__POST_LIST_FILTER", updates: { postListFilter: true, curLoop } });
};
