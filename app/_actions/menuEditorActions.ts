import { placeOf } from "app/_components/MenuEditor/Helpers/utils";
import { type ItemEdit, MenuEditorHelper, SPECIAL_CATEGORIES } from "app/_helpers/MenuEditorHelper";
import { requestOrThrow } from "app/_helpers/request";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { errorMsg } from "app/_helpers/y/feedback";
import {
  MENU_EDITOR__CLEANUP,
  MENU_EDITOR__CREATE_CATEGORY,
  MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL,
  MENU_EDITOR__SET_REFRESH_FALSE,
  MENU_EDITOR__STARTUP,
  MENU_EDITOR__UPDATE_ITEM,
} from "app/_reducers/menuEditorReducer";
import { MENU_EDITOR__FILTER, type MenuState } from "app/_reducers/menuReducer";
import type { Thunk } from "app/_reducers/store";
import type { MenuUpdate } from "app/types/menu";
import { keyBy } from "es-toolkit";
import { fetchMenuUpdates } from "./menuActions";
import { hideModal } from "./modalActions";

export const startMenuEditor = (): Thunk => (dispatch) => {
  dispatch({ type: MENU_EDITOR__STARTUP });
};

export const onFilter =
  (value: string): Thunk =>
  (dispatch) => {
    dispatch({ type: MENU_EDITOR__FILTER, updates: { value } });
  };

export const setRefreshFalse = (): Thunk => (dispatch) => {
  dispatch({ type: MENU_EDITOR__SET_REFRESH_FALSE, updates: { refreshTree: false } });
};

/** Drops all changes that are not saved. */
export const onCleanup = (): Thunk => (dispatch) => {
  dispatch({ type: MENU_EDITOR__CLEANUP });
};

export const saveItem =
  (updates: ItemEdit): Thunk =>
  (dispatch, getState) => {
    dispatch({ type: MENU_EDITOR__UPDATE_ITEM, updates, menuState: getState().menu });
    errorMsg("The item has been updated!");
    dispatch(hideModal());
  };

export const createNewCategory =
  (updates: ItemEdit): Thunk =>
  (dispatch, getState) => {
    dispatch({ type: MENU_EDITOR__CREATE_CATEGORY, updates, menuState: getState().menu });
    errorMsg("Your new category has been created!");
    dispatch(hideModal());
  };

export const deleteItem =
  ({ itemKey }: { itemKey: string }): Thunk =>
  (dispatch) => {
    dispatch({ type: MENU_EDITOR__MARK_CATEGORY_FOR_REMOVAL, categoryKey: itemKey });
    errorMsg("The category has been removed");
    dispatch(hideModal());
  };

/** The changes as they are sent: what others have saved since they were made stays. */
function withOthersChanges(updates: Record<string, MenuUpdate>, menu: MenuState): Record<string, MenuUpdate> {
  const first = Math.min(...Object.values(updates).map(({ timestamp }) => timestamp)) - 1;
  // What is moved into a category that others have removed would vanish from everybody's menu. The service itself looks
  // after the entries of those that are removed now.
  const isLost = ({ parent }: MenuUpdate) =>
    parent !== undefined &&
    !MenuEditorHelper.isTopLevel(parent) &&
    !(menu.categories_info[parent] || updates[parent]?.info || updates[parent]?.action === "removed");
  // Links that have lost their new place stay where they are.
  const kept = Object.values(updates).filter((update) => update.itemType === "category" || !isLost(update));
  // Categories that were not renamed here go with the name that they have by now, and entries that were not moved with
  // their place. These come first, because later changes may move their neighbours.
  const sent = kept.map((update) => {
    const isKept = update.action === "removed" || SPECIAL_CATEGORIES.includes(update.key);
    const info = isKept ? undefined : menu.categories_info[update.key];
    const isUnmoved = update.action !== "removed" && update.parent === undefined;
    return {
      ...(info && { info }),
      ...update,
      // The category around it may have been moved into it, so it does not go back there.
      ...(isLost(update) && { parent: "main", sortAfter: "top" }),
      ...(isUnmoved && { ...placeOf(update.key, menu), timestamp: first }),
    };
  });
  return keyBy(sent, ({ key }) => key);
}

let isSaving = false;

/** Saves all changes. The service then announces them, and everybody's menu is loaded anew. */
export const saveMenuChanges = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  const { menuEditor, modals: question } = getState();
  const { menuUpdatesToSave: updates } = menuEditor;
  if (isSaving || Object.keys(updates).length === 0 || !userSettingsUtils.isAppAdmin()) return;
  isSaving = true;
  try {
    // The news of what others have saved may still be on its way.
    await dispatch(fetchMenuUpdates());
    const sent = withOthersChanges(updates, getState().menu);
    await requestOrThrow("/menu.json", { method: "PUT", body: JSON.stringify({ updates: sent }) });
  } catch {
    errorMsg("We've encountered an issue saving your menu");
    return;
  } finally {
    isSaving = false;
  }
  // If the administrator went on editing meanwhile, all changes stay to be saved again: the later ones are based on the
  // earlier ones.
  if (getState().menuEditor.menuUpdatesToSave !== updates) return;
  dispatch(onCleanup());
  // If the question was closed meanwhile, the administrator is busy with something else and stays there.
  if (getState().modals !== question) return;
  dispatch(hideModal());
  ZELTO.appRouter.navigate("/", { trigger: true });
};
