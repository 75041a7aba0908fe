/*
 * Loads the member's record and puts it, or the error that prevented this, into the store.
 */
import { laterWins } from "app/_helpers/laterWins";
import { requestOrThrow } from "app/_helpers/request";
import type { Thunk } from "app/_reducers/store";
import { USER_SETTINGS__ERROR, USER_SETTINGS__UPDATE } from "app/_reducers/userSettingsReducer";
import type { UserSettings } from "app/types/userSettings";

/** Updates the member's record from any answer that may hold it. */
export const updateUserSettings =
  (answer: { user_settings?: Partial<UserSettings> | null }): Thunk =>
  (dispatch) => {
    // An answer without the record is dispatched as well, so the reducer has to cope with
    // undefined and null.
    dispatch({ type: USER_SETTINGS__UPDATE, userSettings: answer.user_settings });
  };

const ask = laterWins();

export const fetchUserSettings = (): Thunk<Promise<void>> => async (dispatch) => {
  // Taken before the request starts, so that the check after the await can drop an answer that a
  // later call has overtaken.
  const isNewest = ask();
  try {
    const answer = await requestOrThrow<{ user_settings?: UserSettings }>("/member_settings.json");
    if (!isNewest()) return;
    if ("user_settings" in answer) dispatch(updateUserSettings(answer));
    else dispatch({ type: USER_SETTINGS__ERROR, errorMessage: "user_settings was not returned" });
  } catch (failure) {
    // Nothing is thrown on, so renewRights continues after a failure, too.
    dispatch({ type: USER_SETTINGS__ERROR, errorMessage: failure });
  }
};
