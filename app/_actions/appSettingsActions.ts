import { ownText } from "app/_helpers/ownTexts";
import { request } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { createTranslator } from "app/_helpers/translator";
import { isBrandedNativeApp, isDesktopApp, isGenericNativeApp } from "app/_helpers/y/platform";
import { isLoggedIn, reload } from "app/_helpers/y/session";
import {
  type AppSettingsAction,
  FETCH_APPSETTINGS_BEGIN,
  FETCH_APPSETTINGS_ERROR,
  FETCH_APPSETTINGS_SUCCESS,
  LANGUAGE_UPDATED,
  LOGIN_NATIVE_INITAL,
} from "app/_reducers/appSettingsReducer";
import type { Thunk } from "app/_reducers/store";
import type { AppSettings, AppSettingsAnswer, AvailableLanguage } from "app/types/appSettings";
import { sendingRequest, switchFormView } from "./loginActions";
import { openModal } from "./modalActions";
import { updateUserSettings } from "./userSettingsActions";

declare global {
  interface Zelto {
    /** The record of the last successful fetch; absent until the first one. Do not change it. */
    appSettings?: AppSettings;
    availableLanguages?: AvailableLanguage[];
    userLanguageCombined?: string;
  }
}

const fetchAppSettingsBegin = (): AppSettingsAction => ({ type: FETCH_APPSETTINGS_BEGIN });
const fetchAppSettingsError = (error: unknown): AppSettingsAction => ({ type: FETCH_APPSETTINGS_ERROR, error });
const setInitialLoginNative = (): AppSettingsAction => ({ type: LOGIN_NATIVE_INITAL });

export function fetchAppSettingsSuccess(answer: AppSettingsAnswer): AppSettingsAction {
  const { app_settings, language_map, available_languages, user_combined_code, user_language_code } = answer;
  if (!app_settings) throw new ServiceError("", 200);
  ZELTO.appSettings = app_settings;
  return {
    type: FETCH_APPSETTINGS_SUCCESS,
    appSettings: app_settings,
    language_map,
    available_languages,
    user_combined_code,
    ...(user_language_code && { user_language_code }),
  };
}

/** Rebuilds the translator. No slice stores this action; it is there for the store's subscribers. */
function newLanguageDownloaded(answer: AppSettingsAnswer): AppSettingsAction {
  const { language_map, user_language_code, user_combined_code, available_languages } = answer;
  const action: AppSettingsAction = { type: LANGUAGE_UPDATED };
  if (language_map && user_language_code) {
    Object.assign(action, { language_map, user_language_code });
    ZELTO.___ = createTranslator(language_map, user_language_code);
  }
  if (user_combined_code) {
    action.user_combined_code = user_combined_code;
    ZELTO.userLanguageCombined = user_combined_code;
  }
  if (available_languages) {
    action.available_languages = available_languages;
    ZELTO.availableLanguages = available_languages;
  }
  return action;
}

/** Without its first settings a page has no texts, so a failure is no answer yet. */
async function fetchPatiently(): Promise<AppSettingsAnswer> {
  for (const pause of [1000, 3000]) {
    const answer = await request<AppSettingsAnswer | undefined>("/app_settings.json").catch(() => undefined);
    if (answer?.app_settings) return answer;
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
  return request("/app_settings.json");
}

/** The first settings of a page, asked for once by the root component. */
export const fetchInitialAppSettings = (): Thunk<Promise<AppSettingsAnswer | undefined>> => async (dispatch) => {
  dispatch(fetchAppSettingsBegin());
  const signedOut = !isLoggedIn();
  const withoutAddress = isGenericNativeApp() || isDesktopApp();
  if (signedOut && (withoutAddress || isBrandedNativeApp())) dispatch(setInitialLoginNative());
  try {
    if (signedOut && withoutAddress) {
      // Loaded only here, because most apps have settings of their own.
      const { builtInSettings } = await import("./builtInSettings");
      const builtIn = builtInSettings();
      dispatch(fetchAppSettingsSuccess(builtIn));
      await new Promise((resolve) => setTimeout(resolve, 50));
      return builtIn;
    }
    const answer = await fetchPatiently();
    // The member's record first: the shell reads it as soon as the settings have arrived.
    dispatch(updateUserSettings(answer));
    dispatch(fetchAppSettingsSuccess(answer));
  } catch (failure) {
    dispatch(fetchAppSettingsError(failure));
    const [body, buttonText] = [ownText("texts_not_loaded"), ownText("reload")];
    dispatch(openModal("CONFIRM", { body, buttonText, buttonFunc: reload, isOfTheApp: true }));
  }
  return undefined;
};

/**
 * Fetches the settings again in the same page: after signing in, or after picking an app (which keeps the form on the
 * screen).
 */
export const fetchAppSettings =
  (keepForm = false): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    try {
      const answer = await request<AppSettingsAnswer>("/app_settings.json");
      dispatch(newLanguageDownloaded(answer));
      if (!keepForm && !isLoggedIn()) dispatch(switchFormView("login"));
      dispatch(updateUserSettings(answer));
      dispatch(fetchAppSettingsSuccess(answer));
    } catch (failure) {
      dispatch(fetchAppSettingsError(failure));
    }
  };
