/*
 * Loads the app's settings and hands them on as state: first loading, then data, an error or both.
 * Phrases in the same answer renew the global translator before the state changes, so what is
 * drawn next already uses them. An answer without `app_settings` gives the error together with
 * data, a failed request the error alone.
 */
import { request } from "app/_helpers/request";
import { createTranslator } from "app/_helpers/translator";
import type { AppTheme } from "app/theme/defaultTheme";
import { translateThemeSettings } from "app/theme/utils";
import { ErrorType, type ShownError } from "app/types";
import type { AppSettings, AppSettingsAnswer, AvailableLanguage } from "app/types/appSettings";
import { useEffect, useState } from "react";

export const LOAD_ERROR: ShownError = { type: ErrorType.error, message: "Error when loading settings." };

export interface Settings {
  app: AppSettings;
  availableLanguages?: AvailableLanguage[];
  theme: AppTheme;
}

interface Load {
  loading: boolean;
  error: ShownError | null;
  data: Settings | null;
}

/** Takes over new phrases. The former ones stay where the answer has none, or some that the translator refuses. */
function renewTranslator({ language_map, user_language_code }: AppSettingsAnswer): void {
  if (!language_map) return;
  // A throw from here would reach the catch in useLoadSettings, and good settings would be lost
  // over a bad phrase.
  try {
    ZELTO.___ = createTranslator(language_map, user_language_code);
  } catch {
    // The former phrases stay.
  }
}

/** The app's settings, asked for once in the life of the component. */
export function useLoadSettings(): Load {
  const [load, setLoad] = useState<Load>({ loading: true, error: null, data: null });
  useEffect(() => {
    const life = new AbortController();
    const finish = (error: ShownError | null, data: Settings | null) => {
      // After the cleanup has aborted the request, a late answer or failure must not change the
      // state.
      if (!life.signal.aborted) setLoad({ loading: false, error, data });
    };
    request<AppSettingsAnswer>("/app_settings.json", { signal: life.signal })
      .then((answer) => {
        const { app_settings: app, available_languages: availableLanguages } = answer;
        renewTranslator(answer);
        finish(app ? null : LOAD_ERROR, { app, availableLanguages, theme: translateThemeSettings(answer) });
      })
      .catch(() => finish(LOAD_ERROR, null));
    return () => life.abort();
  }, []);
  return load;
}
