import type { RoomTemplate } from "./rooms.ts";
import type { UserSettings } from "./userSettings.ts";

/** Links to the phone app, for phone browsers. Only apps with a phone app have them. */
export interface MobileInfo {
  apple_native_link: string;
  itunes_app_link: string;
  android_native_link: string;
  android_app_link: string;
  /** Markup for the head that holds "app-argument=/". */
  apple_store_banner?: string;
}

export interface AvailableLanguage {
  code: string;
  region: string;
  language: string;
}

/**
 * The settings of one app. The record is passed on as a whole: subsystems read fields of their own from it, and the
 * service may send more than is named here.
 */
export interface AppSettings {
  app_name?: string;
  app_logo?: string;
  app_icon_url?: string;
  app_name_under_icon?: string;
  about_us?: string;
  app_stage?: string;
  /** "#" and six hexadecimal digits. */
  theme_color_a?: string;
  cdn_url?: string;
  graphql_server?: string;
  realtime_server?: string;
  trusted_plugin_servers?: string[];
  /** Host with port, without scheme. */
  domain_name?: string;
  main_domain_name?: string;
  zelp_id?: number;
  hide_password_field?: number;
  password_reset_override?: string;
  prefer_session_storage?: number;
  new_search_active?: number;
  search_into_files?: number;
  auto_logout?: number;
  prompt_desktopapp?: number;
  invite_tool_active?: number;
  who_viewed_for_all?: number;
  profile_form_id?: number;
  profile_folder_id?: number;
  loop_form_id?: number;
  realtime_form_id?: number;
  private_message_form_id?: number;
  help_desk_statuses?: string[];
  /** Missing if the app lets nobody create rooms. */
  room_creation?: { room_premade_options?: RoomTemplate[] };
  mobile_info?: MobileInfo;
  theme_css?: string;
  css_custom?: string;
  js_custom?: string;
  /** The reason why nobody can sign in at present. */
  error?: string;
}

export type LanguageMap = Record<string, string>;

export interface AppSettingsAnswer {
  app_settings: AppSettings;
  language_map?: LanguageMap;
  user_language_code?: string;
  /** Language code, "-", region: "en-US". */
  user_combined_code?: string;
  available_languages?: AvailableLanguage[];
  /** Sent only for valid session keys. */
  user_settings?: UserSettings;
}
