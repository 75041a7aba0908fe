/*
 * Gives the client its configuration, phrases and languages, and stores the settings that members
 * change. The app's settings can be read without a session; the answer is then in English and has
 * no user_settings. The values from appSettings are overlaid with the service's settingsPatch
 * before they are sent. The PUT routes change the member's record in place, and languageOf reads
 * the stored language from there on the next request.
 */
import type { AppSettings, AppSettingsAnswer } from "../../app/types/appSettings.ts";
import type { UserSettings } from "../../app/types/userSettings.ts";
import phrases from "../data/phrases.json" with { type: "json" };
import { createRoomTemplates } from "../data/roomTemplates.ts";
import { allow, memberOf, type Request, routes } from "../http.ts";
import { presentUserSettings } from "../present/userSettings.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";

/**
 * A language is stored and compared as code and region with a hyphen, such as de-DE. A further
 * entry would be offered and accepted at once, but its phrases would carry the [de] mark, because
 * inLanguage tells only "en" apart.
 */
const languages = [
  { code: "en", region: "US", language: "English" },
  { code: "de", region: "DE", language: "Deutsch" },
];

/**
 * The phrases in a language. The second language has the texts of the first with a mark, so that texts that were not
 * updated after a switch are easy to see.
 */
const inLanguage = (code: string) =>
  code === "en" ? phrases : Object.fromEntries(Object.entries(phrases).map(([key, phrase]) => [key, `[de] ${phrase}`]));

/**
 * The servers' addresses are taken from the request itself, so they fit the host and port by which
 * the client reached the service. The patch is not applied here but in the route.
 */
export function appSettings(c: Request): AppSettings {
  const { origin, host } = new URL(c.req.url);
  return {
    app_name: "Acme",
    app_logo: `${origin}/cdn/pics/logo.png`,
    app_icon_url: `${origin}/cdn/pics/icon.png`,
    app_name_under_icon: "Acme",
    about_us: "<p>Acme makes things that last.</p>",
    theme_color_a: "#268FCE",
    cdn_url: `${origin}/cdn`,
    graphql_server: origin,
    realtime_server: origin,
    trusted_plugin_servers: [origin],
    domain_name: host,
    main_domain_name: host,
    zelp_id: 4711,
    hide_password_field: 0,
    invite_tool_active: 1,
    password_reset_override: "",
    profile_form_id: 11,
    profile_folder_id: 11,
    loop_form_id: 13,
    realtime_form_id: 14,
    private_message_form_id: 15,
    help_desk_statuses: ["Open", "Assigned", "In Review", "Closed"],
    room_creation: { room_premade_options: createRoomTemplates() },
  };
}

/**
 * A null in the patch removes a setting: { zelp_id: null } gives an answer without zelp_id. Other
 * values replace the setting, 0 and false included. The merge is one level deep, so a patch for
 * room_creation has to hold the whole object.
 */
function patched(settings: AppSettings, patch: Record<string, unknown>): AppSettings {
  return Object.fromEntries(Object.entries({ ...settings, ...patch }).filter(([, value]) => value !== null));
}

/**
 * Falls back to en-US when nobody is signed in or the stored language is not in the list.
 */
const languageOf = (member: MemberRecord | undefined) =>
  languages.find(({ code, region }) => `${code}-${region}` === member?.language) ?? { code: "en", region: "US" };

export const settings = routes((app) => {
  app.get("/app_settings", (c) => {
    const { organisation, settingsPatch } = c.get("service");
    // The session is read directly and may be missing, because visitors need these settings before
    // they sign in.
    const member = c.get("session")?.member;
    const { code, region } = languageOf(member);
    const answer: AppSettingsAnswer = {
      app_settings: patched(appSettings(c), settingsPatch),
      language_map: inLanguage(code),
      user_language_code: code,
      user_combined_code: `${code}-${region}`,
      available_languages: languages,
      ...(member && { user_settings: presentUserSettings(organisation, member) }),
    };
    return c.json(answer);
  });

  app.get("/member_settings", (c) => {
    const answer: { user_settings: UserSettings } = {
      user_settings: presentUserSettings(c.get("service").organisation, memberOf(c)),
    };
    return c.json(answer);
  });

  /**
   * The client's own small settings, which are always sent as a whole. For another member, a team administrator may
   * only reset the tour.
   */
  app.put("/client/1/member_settings", (c) => {
    const member = memberOf(c);
    const { settings: sent = {}, as_user_id } = c.get("body") as {
      settings?: Record<string, object>;
      as_user_id?: string;
    };
    // A member's own settings are replaced as a whole, so whatever the client leaves out is gone
    // afterwards.
    if (!as_user_id || Number(as_user_id) === member.user_id) {
      member.client_settings = sent;
      return c.json({});
    }
    const other = c.get("service").organisation.members.get(Number(as_user_id));
    allow(other && hasLevel(member, "team"));
    // Of the sent settings, only tutorials is used for another member. It is merged entry by
    // entry: stored { a: … } and sent { b: … } give both, and a sent entry wins over a stored one
    // of the same name.
    other.client_settings = {
      ...other.client_settings,
      tutorials: { ...(other.client_settings.tutorials as object), ...sent.tutorials },
    };
    return c.json({});
  });

  app.put("/members/0/language", (c) => {
    const chosen = String(c.get("body").language_code);
    // The language is checked before the record is changed. A missing code becomes the text
    // "undefined" and is refused like en-GB.
    allow(languages.some(({ code, region }) => `${code}-${region}` === chosen));
    memberOf(c).language = chosen;
    return c.json({});
  });
});
