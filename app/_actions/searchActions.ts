import type { Thunk } from "app/_reducers/store";
import type { Form } from "app/types/forms";

/** The newer search tray. The header's search button is its tab while it is open. */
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

/** Takes the side tab away too. */
export const exitSearchTray = (): Thunk => (dispatch) => {
  ZELTO.headerControls.closedTabStyle();
  dispatch({ type: "SEARCH__TRAY_EXIT", updates: { showTray: false, searchActivated: false } });
};

export const getSearchForms = (): Thunk => (dispatch) => {
  const forms = ZELTO.forms.formsAllowedToSearch().map((form) => form.toJSON() as Form);
  dispatch({ type: "SEARCH__GET_FORMS", updates: { forms } });
};

/** A room's list asks for a search. */
export const filterLoopList = (): Thunk => (dispatch) => {
  dispatch(setSearchTray(true));
  const curLoop = ZELTO.loops.get(ZELTO.loops.curLoopId)?.toJSON();
  dispatch({ type: "SEARCH__POST_LIST_FILTER", updates: { postListFilter: true, curLoop } });
};
