/*
 * Loads the menu from /menu.json and puts it into the store through MENU__SETUP. An answer without
 * a menu dispatches nothing, and a failed request ends in MENU__FETCH_ERROR instead of a rejected
 * promise.
 */
import { request } from "app/_helpers/request";
import type { Thunk } from "app/_reducers/store";
import type { MenuData } from "app/types/menu";

export const MENU__SETUP = "MENU__SETUP";
export const MENU__FETCH_ERROR = "MENU__FETCH_ERROR";

export type MenuAction = { type: typeof MENU__SETUP; updates: { menu: MenuData } } | { type: typeof MENU__FETCH_ERROR };

export const fetchMenuData =
  (_refreshPostList = false): Thunk<Promise<void>> =>
  async (dispatch) => {
    try {
      const { menu } = await request<{ menu?: MenuData }>("/menu.json");
      if (menu) dispatch({ type: MENU__SETUP, updates: { menu } });
    } catch {
      // The menu that is shown stays.
      dispatch({ type: MENU__FETCH_ERROR });
    }
  };
