import { putPath } from "app/_helpers/TemplateSetup";
import jQuery from "jquery";

type Fields = Record<string, unknown>;

const ownId = () => ZELTO.store.getState().userSettings.user_id;

/** All settings are saved in one piece, so the member's other windows have to know each new value. */
const windows = new BroadcastChannel("settings");
windows.onmessage = ({ data: [userId, path, value] }) => {
  if (userId === ownId()) putPath(ZELTO.clientSettings, path, value);
};

/**
 * The member's small settings of the client: which steps of the tour they have seen, whether the menu is locked. Read
 * and written by dotted paths, and saved in one piece: `ZELTO.settings.set("tutorials.w1", 1).save()`.
 */
export const Settings = {
  /** Whose settings the next `save` changes; undefined: the member's own. */
  asUserId: undefined as number | string | undefined,

  /** False when the member's own settings could not be read: then the values here are not theirs. */
  areRead: false,

  read(text?: string): Fields {
    const fields = text ? JSON.parse(text) : ZELTO.clientSettings;
    Settings.areRead = true;
    // Services may write an empty record as "[]". What is set in a list would not be sent.
    return { ...fields };
  },

  get(path: string): unknown {
    const value = path
      .split(".")
      .reduce<unknown>((record, step) => (record as Fields | undefined)?.[step], ZELTO.clientSettings);
    // The service returns every value as text.
    return value === "0" ? 0 : value;
  },

  set(path: string, value: unknown, asUserId?: number | string) {
    const steps = path.split(".");
    putPath(ZELTO.clientSettings, steps, value);
    windows.postMessage([ownId(), steps, value]);
    Settings.asUserId = asUserId;
    return Settings;
  },

  /** Sends the settings without waiting: the new values count here even if the request fails. */
  save(): Fields {
    const data = { settings: ZELTO.clientSettings, as_user_id: Settings.asUserId ?? "" };
    jQuery.ajax({ url: "/client/1/member_settings.json", method: "PUT", data });
    return ZELTO.clientSettings;
  },
};

declare global {
  interface Zelto {
    settings: typeof Settings;
    clientSettings: Fields;
  }
}
