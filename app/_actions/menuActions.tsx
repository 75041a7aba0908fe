import { laterWins } from "app/_helpers/laterWins";
import { loadShared } from "app/_helpers/loadShared";
import { MenuHelper } from "app/_helpers/MenuHelper";
import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { ZeltoPlugins } from "app/_helpers/ZeltoPlugins";
import {
  MENU__FETCH_ERROR,
  MENU__FILTER,
  MENU__RETRY,
  MENU__SET_REFRESH_FALSE,
  MENU__SET_REFRESH_TRUE,
  MENU__SET_SELECTED_ITEM,
  MENU__SETUP,
  MENU__UPDATE_CATEGORY,
  MENU__UPDATE_FAVORITES,
} from "app/_reducers/menuReducer";
import type { Thunk } from "app/_reducers/store";
import type { Flag } from "app/types/flags";
import type { MenuData } from "app/types/menu";
import { type ModalWrapperProps, openGenericModal } from "./modalActions";
import { updateNotificationCounts } from "./notificationActions";

const maxFavorites = 20;

const ask = laterWins();
let asked = 0;
let shown = 0;
let ended = 0;

/** Every load of the menu also loads all unread counts. */
export const fetchMenuData =
  (refreshPostList = false): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(updateNotificationCounts({ notification_reason: "fetch_all" }, refreshPostList));
    asked += 1;
    const isNewest = ask();
    try {
      const answer = await requestOrThrow<{ menu?: MenuData } | undefined>("/menu.json");
      if (!answer?.menu) throw new ServiceError();
      if (!isNewest()) return;
      shown += 1;
      dispatch({ type: MENU__SETUP, updates: { menu: answer.menu } });
      // The service tells of a room's new name by the menu alone.
      for (const { loop_id, name } of Object.values(answer.menu.links_info ?? {})) {
        if (loop_id) ZELTO.loops?.get(loop_id)?.set({ name });
      }
    } catch {
      dispatch({ type: MENU__FETCH_ERROR });
    } finally {
      ended += 1;
    }
  };

export const retryMenu = (): Thunk => (dispatch) => {
  dispatch({ type: MENU__RETRY });
  dispatch(fetchMenuData());
};

/** Loads the menu anew after the service has announced a change. */
export const fetchMenuUpdates =
  (reason?: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (reason === "plugins_update") await dispatch(getPlugins());
    await loadShared("menu", () => dispatch(fetchMenuData()));
    dispatch({ type: MENU__SET_REFRESH_TRUE, updates: { refreshTree: true } });
  };

/** Runs the plug-ins' code anew, which registers their entries again. */
export const getPlugins = (): Thunk<Promise<void>> => async () => {
  try {
    const { plugins } = await requestOrThrow<{ plugins?: { inject_code: string; init_code: string } }>(
      "/plugins.json?client=1",
    );
    if (!plugins) return;
    ZELTO.navPlugins = {};
    new ZeltoPlugins(plugins.inject_code, plugins.init_code).init();
  } catch {
    // After a failure the present entries stay.
  }
};

/**
 * Checks whether a star may be set or removed. If so, a toast tells of the change; else the returned options are for a
 * dialog about the limit.
 */
export function checkFavoritesLimit({ favorites = [], itemKey }: { favorites?: string[]; itemKey: string }): {
  allowSave: boolean;
  favoritesLimitReachedModalOptions: ModalWrapperProps;
} {
  const isFavorite = favorites.includes(itemKey);
  const allowSave = isFavorite || favorites.length < maxFavorites;
  if (allowSave) errorMsg(t(isFavorite ? "removed_from_favorites" : "added_to_favorites"));
  return {
    allowSave,
    favoritesLimitReachedModalOptions: {
      title: t("exceeded_limit"),
      wrapperStyle: { width: 420 },
      body: (
        <>
          <div>{t("reached_max_favorites")}</div>
          <div>{t("reached_max_favorites_cont")}</div>
        </>
      ),
    },
  };
}

/** Sets or removes an entry's star. */
export const updateFavorites =
  ({ itemKey }: { itemKey: string }): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const favorites = getState().menu.parents.favoritesSection;
    const { allowSave, favoritesLimitReachedModalOptions } = checkFavoritesLimit({ favorites, itemKey });
    if (!allowSave) {
      dispatch(openGenericModal(favoritesLimitReachedModalOptions));
      return;
    }
    dispatch({ type: MENU__UPDATE_FAVORITES, updates: { itemKey } });
    const before = { shown, ended };
    try {
      const { saveStar } = await import("app/_helpers/saveStar");
      await saveStar(itemKey, !favorites?.includes(itemKey));
      // A menu that was being loaded at the same time may not have the new star.
      if (asked > before.ended) await dispatch(fetchMenuUpdates());
    } catch (failure) {
      tellFailure(failure);
      // Takes the star back, because without a connection no new menu would do so. With one, the menu from the service
      // shows the star's true state.
      if (shown === before.shown) dispatch({ type: MENU__UPDATE_FAVORITES, updates: { itemKey } });
      dispatch(fetchMenuUpdates());
    }
  };

export const updateCategory =
  ({ categoryKey, update }: { categoryKey: string; update: { expand: Flag } }): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: MENU__UPDATE_CATEGORY });
    const body = JSON.stringify({ categoryKey, update });
    // A failure only means that the category has its former state when the page is loaded again.
    await requestOrThrow("/category/1/menu.json", { method: "PUT", body }).catch(() => {});
  };

export const onFilter =
  (value: string): Thunk =>
  (dispatch) => {
    dispatch({ type: MENU__FILTER, updates: { value } });
  };

export const setRefreshFalse = (): Thunk => (dispatch) => {
  dispatch({ type: MENU__SET_REFRESH_FALSE, updates: { refreshTree: false } });
};

/** Marks the entry of the place that is shown, however the member got there. */
export const selectShownItem = (): Thunk => (dispatch, getState) => {
  const { links_info, selected } = getState().menu;
  const shown = MenuHelper.getSelectedItemBasedOnRoute(links_info);
  if (shown !== selected) dispatch(setSelectedItem(shown));
};

export const setSelectedItem =
  (itemKey: string): Thunk =>
  (dispatch) => {
    dispatch({ type: MENU__SET_SELECTED_ITEM, updates: { selected: itemKey } });
  };
