import { USER_SETTINGS__ERROR, USER_SETTINGS__UPDATE, type UserSettingsAction } from "app/_actions/userSettingsActions";
import type { UserSettings } from "app/types/userSettings";

/** The member's record at the top level, and what became of the last fetch. */
export interface UserSettingsState extends Partial<UserSettings> {
  error: boolean;
  /** What the last failure said; a later success leaves it. */
  errorMessage: unknown;
}

const initialState: UserSettingsState = { error: false, errorMessage: "" };

export function userSettingsReducer(state = initialState, action: UserSettingsAction): UserSettingsState {
  switch (action.type) {
    case USER_SETTINGS__UPDATE:
      return { ...state, ...action.userSettings, error: false };
    case USER_SETTINGS__ERROR:
      return { ...state, error: true, errorMessage: action.errorMessage };
    default:
      return state;
  }
}
