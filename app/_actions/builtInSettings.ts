/*
 * Supplies a ready settings answer, with look and phrases, for a signed-out app that has no
 * address to fetch one from. One default answer holds the full set of phrases, and a table keyed
 * by bundle id gives some apps their own look. `builtInSettings` picks the table entry, takes the
 * phrases from the default and swaps in another "about us" text where the entry has one. The
 * objects are built once, when the module loads, and are handed out without copying, so callers
 * must not change them.
 */
import { phoneShell } from "app/_helpers/phoneShell";
import { isGenericNativeApp } from "app/_helpers/y/platform";
import { settings } from "app/settings";
import type { AppSettings, AppSettingsAnswer } from "app/types/appSettings";

const welcomeLogo = `${settings.contentHost}/utils/global/images/brevanta-welcome-logo3.png`;
/**
 * Only the link target is stripped to digits and plus signs: "+1 (20) 33-44" would dial "+1203344"
 * while the visible text keeps its spacing.
 */
const phone = `<a href="tel:${settings.supportPhone.replace(/[^+\d]/g, "")}">${settings.supportPhone}</a>`;

/** The settings of an app that belongs to no organisation yet, so that no service has settings for it. */
export const defaultGenericAppSettings: AppSettingsAnswer = {
  app_settings: {
    theme_color_a: "#268FCE",
    app_logo: welcomeLogo,
    app_name: "Brevanta",
    hide_password_field: 1,
    password_reset_override: "",
  },
  language_map: {
    submit: "Submit",
    log_in: "Log In",
    login_no_access: "Can't access your account?",
    login_msg_email_or_usr: "Email or Username",
    back_arrows: "<< Back",
    email: "Email",
    login_password: "Password",
    login_confirm_password: "Confirm your password",
    login_send_pw_reset: "Send Password Reset",
    agree_terms: "I agree to the ",
    join_now: "Join Now",
    name: "Name",
    how_can_we_help: "How can we help?",
    about_us: "About Us",
    get_access: "Get Access",
    return_to_login: "<< Return",
    enter_valid_username: "Please enter a valid username/email and password",
    find_my_app: "Find My App",
    contact_you_shortly: "Thank you! We will be in contact shortly.",
    find_app_no_apps: `Sorry, we could not find your app. Please try again or contact ${settings.supportEmail}`,
    weak_network_signal: "Weak network connection",
    encountered_error: "Something went wrong. Please try again.",
    // The desktop app also tells signed-out members of a new version.
    updates_downloaded: "Update ready",
    updates_downloaded_details: "A new version has been downloaded. Restart the app to use it.",
    restart_app: "Restart now",
    cancel_send: "Close",
    about_us_blurb: `<p>Brevanta is one place for your organization's messages and for the knowledge that its work runs on. Nothing gets lost between mailboxes, and everybody finds what they need.</p><p>Members join rooms that are dedicated to a project or a job function. There they post, comment, learn and get things done together. Call us at ${phone}.</p>`,
  },
};

/**
 * `app_settings` replaces the default record as a whole, so an entry has to give every setting it
 * needs; nothing is filled in from the default.
 */
interface Edition {
  app_settings: AppSettings;
  about_us_override?: string;
}

const halvaneAbout = `<p>Halvane helps your people to work safely, wherever they are.</p>
<p>Everybody carries the rules, the training and the checks of the day in one app, and the organization sees at a glance what is done.</p>
<ul><li>Training on demand, with progress for every learner</li><li>Daily checklists for sites, vehicles and tools</li><li>Self-monitoring before each shift</li></ul>`;

/**
 * The keys must equal the bundle ids exactly. The type promises an entry for every string, but an
 * id that is not listed gives undefined.
 */
export const defaultAppSettingsPerGenericApplication: Record<string, Edition> = {
  "com.brevanta.all": { app_settings: defaultGenericAppSettings.app_settings },
  "com.halvane.hvall": {
    app_settings: {
      theme_color_a: "#970814",
      app_logo: `${settings.contentHost}/utils/global/images/hvlogo.png`,
      app_name: "Halvane",
      hide_password_field: 1,
      password_reset_override: "",
    },
    about_us_override: halvaneAbout,
  },
  "com.brevanta.testnoti": { app_settings: { ...defaultGenericAppSettings.app_settings, app_name: "noti test" } },
};

export function builtInSettings(): AppSettingsAnswer {
  const edition = isGenericNativeApp() && defaultAppSettingsPerGenericApplication[phoneShell.bundleId() ?? ""];
  // Covers both ways to have no edition: false when this is not the generic native app, undefined
  // when the table does not list the bundle id.
  if (!edition) return defaultGenericAppSettings;
  const { app_settings, about_us_override } = edition;
  const phrases = defaultGenericAppSettings.language_map;
  // The override comes after the spread so that it wins, and the new object leaves the shared
  // default phrases as they were.
  return {
    app_settings,
    language_map: about_us_override ? { ...phrases, about_us_blurb: about_us_override } : phrases,
  };
}
