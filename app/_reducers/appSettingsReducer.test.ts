// @vitest-environment jsdom
import { fetchAppSettingsSuccess } from "app/_actions/appSettingsActions";
import type { AppSettingsAnswer } from "app/types/appSettings";
import { beforeEach, expect, it } from "vitest";
import { appSettingsReducer } from "./appSettingsReducer";

beforeEach(() => {
  window.ZELTO = {} as Zelto;
});

/**
 * `language("en")` gives code "en", region "EN" and language "en", so entries differ in every
 * field and a half-merged one would show.
 */
const language = (code: string) => ({ code, region: code.toUpperCase(), language: code });
/**
 * Folds the answers through the real action creator and the reducer. The explicit `undefined`
 * makes the reducer start from its own initial state; without that argument `reduce` would take
 * the first action for the state.
 */
const after = (...answers: AppSettingsAnswer[]) =>
  answers
    .map(fetchAppSettingsSuccess)
    .reduce<ReturnType<typeof appSettingsReducer>>(appSettingsReducer, undefined as never);

it("only grows: records merge by key, lists by position, and what is empty changes nothing", () => {
  const state = after(
    {
      app_settings: { app_name: "A", hide_password_field: 1 },
      language_map: { a: "a", b: "b" },
      user_language_code: "en",
      available_languages: [language("en"), language("de")],
    },
    {
      app_settings: { app_name: "B" },
      language_map: {},
      user_language_code: "",
      available_languages: [language("fr")],
    },
  );
  // The second list has one entry, so it replaces position 0 and leaves "de" at position 1. The
  // empty map and the empty code are left out before the merge, so the first answer's values
  // remain.
  expect(state).toMatchObject({
    app_settings: { app_name: "B", hide_password_field: 1 },
    language_map: { a: "a", b: "b" },
    user_language_code: "en",
    available_languages: [language("fr"), language("de")],
    loading: false,
  });
});

it("keeps an old failure until a new first fetch begins", () => {
  const failed = appSettingsReducer(undefined, { type: "FETCH_APPSETTINGS_ERROR", error: "no" });
  // A success ends the loading but carries the error along; the begin action below is what sets it
  // back to null.
  const later = appSettingsReducer(failed, fetchAppSettingsSuccess({ app_settings: { app_name: "A" } }));
  expect(later).toMatchObject({ error: "no", loading: false, app_settings: { app_name: "A" } });
  expect(appSettingsReducer(later, { type: "FETCH_APPSETTINGS_BEGIN" }).error).toBeNull();
});
