/*
 * Keeps the app's settings and language data in one slice that accumulates over several answers. A
 * successful answer first loses its empty top-level fields and is then laid over the known values,
 * depth by depth. The loading flag and the error stay outside that merge, so an answer cannot
 * overwrite them. Beginning a fetch clears the error, while a success passes it on.
 */
import type { AppSettings, AppSettingsAnswer, AvailableLanguage, LanguageMap } from "app/types/appSettings";

export const FETCH_APPSETTINGS_BEGIN = "FETCH_APPSETTINGS_BEGIN";
export const FETCH_APPSETTINGS_SUCCESS = "FETCH_APPSETTINGS_SUCCESS";
export const FETCH_APPSETTINGS_ERROR = "FETCH_APPSETTINGS_ERROR";
/**
 * This reducer ignores the action; the sign-in reducer responds to it by showing its native
 * screen.
 */
export const LOGIN_NATIVE_INITAL = "LOGIN_NATIVE_INITAL";
export const LANGUAGE_UPDATED = "LANGUAGE_UPDATED";

type LanguageFields = Pick<
  AppSettingsAnswer,
  "language_map" | "user_language_code" | "user_combined_code" | "available_languages"
>;

export type AppSettingsAction =
  | { type: typeof FETCH_APPSETTINGS_BEGIN }
  | ({ type: typeof FETCH_APPSETTINGS_SUCCESS; appSettings: AppSettings } & LanguageFields)
  | { type: typeof FETCH_APPSETTINGS_ERROR; error: unknown }
  | { type: typeof LOGIN_NATIVE_INITAL }
  | ({ type: typeof LANGUAGE_UPDATED } & LanguageFields);

/**
 * Every successful fetch is merged into the values of earlier ones, so nothing is removed until the page is reloaded.
 */
export interface AppSettingsState {
  app_settings: AppSettings;
  language_map: LanguageMap;
  user_language_code?: string;
  available_languages?: AvailableLanguage[];
  user_combined_code?: string;
  /** Only the first fetch of a page sets it. */
  loading: boolean;
  error: unknown;
}

const initialState: AppSettingsState = { app_settings: {}, language_map: {}, loading: false, error: null };

/**
 * Arrays pass as well, which is what lets lists merge by position. `null` needs its own check
 * because its `typeof` is "object".
 */
const isRecord = (value: unknown): value is object => typeof value === "object" && value !== null;

/** The known values, with the received ones laid over them at every depth. */
function laidOver<Known>(known: Known, received: unknown): Known {
  // A plain value replaces the known one, and so does `null`; only `undefined` leaves it alone. A
  // name that is not known yet takes the received value as it is.
  if (!isRecord(received) || !isRecord(known)) return (received === undefined ? known : received) as Known;
  const values = Object.entries(received).map(([name, value]) => [name, laidOver(known[name as never], value)]);
  // Copies before assigning, because the earlier state must not change. An array has to stay an
  // array: assigning key "0" of `[fr]` to a copy of `[en, de]` gives `[fr, de]`.
  return Object.assign(Array.isArray(known) ? [...known] : { ...known }, Object.fromEntries(values)) as Known;
}

function merged(
  { loading: _, error, ...known }: AppSettingsState,
  received: Extract<AppSettingsAction, { type: typeof FETCH_APPSETTINGS_SUCCESS }>,
): AppSettingsState {
  // `type` is taken out here, or it would be stored in the state with the language fields.
  const { type: _type, appSettings, ...language } = received;
  // `Object.keys` of a string lists its positions, so "en" counts 2 and passes. The filter looks
  // at the top level only: an empty text inside `app_settings` still replaces the known one.
  const filled = Object.fromEntries(
    Object.entries({ app_settings: appSettings, ...language }).filter(
      ([, value]) => value && Object.keys(value).length > 0,
    ),
  );
  return { ...laidOver(known, filled), loading: false, error };
}

export function appSettingsReducer(state = initialState, action: AppSettingsAction): AppSettingsState {
  switch (action.type) {
    case FETCH_APPSETTINGS_BEGIN:
      return { ...state, loading: true, error: null };
    case FETCH_APPSETTINGS_SUCCESS:
      return merged(state, action);
    case FETCH_APPSETTINGS_ERROR:
      return { ...state, loading: false, error: action.error };
    default:
      return state;
  }
}
