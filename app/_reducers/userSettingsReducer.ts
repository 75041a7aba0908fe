import type { UserSettings } from "app/types/userSettings";

export const USER_SETTINGS__UPDATE = "USER_SETTINGS__UPDATE";
export const USER_SETTINGS__ERROR = "USER_SETTINGS__ERROR";

export type UserSettingsAction =
  | { type: typeof USER_SETTINGS__UPDATE; userSettings?: Partial<UserSettings> | null }
  | { type: typeof USER_SETTINGS__ERROR; errorMessage: unknown };

/** The member's record at the top level, and whether the last fetch failed. */
export interface UserSettingsState extends Partial<UserSettings> {
  error: boolean;
  /** The error of the last failure. It stays after a later success. */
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
