/** One attribute of the organisation's directory, copied into one field of its members' profiles. */
export interface UserAttributeMapping {
  ad_field_name: string;
  zelto_field_name: string;
}

type Settings = Record<string, string | number | string[]>;

/** A server at which members of the directory sign in. */
export interface AuthServer {
  server_id: number;
  name: string;
  /** Only "ldap" can be changed here. */
  type: string;
  user_count: number;
  /** The settings by the ids of the form's fields, without the password. */
  settings_hidden: Settings;
}

/** A sync that copies the directory's members into the app. */
export interface SyncSetting {
  sync_setting_id: number;
  name: string;
  type: string;
  active: 0 | 1;
  last_time_run: string;
  /** Null if nothing has been set. */
  main_settings: Settings | null;
  user_attributes: UserAttributeMapping[] | null;
}

export interface DirectorySyncSettings {
  auth_settings: AuthServer[];
  sync_settings: SyncSetting[];
}

/** The answer to a change. */
export interface DirectorySyncReply {
  /** Set if the directory did not accept the settings; `ldap_message` says why. */
  invalid_ldap?: unknown;
  ldap_message?: string;
  server_id?: number;
  sync_setting_id?: number;
  sync_settings?: SyncSetting[];
}

/** The result of saving a server or a sync. */
export interface SyncResult {
  type: "Auth" | "Sync";
  /** A text in the member's language. */
  success: string;
  msgBody: string;
  passed: 0 | 1;
  /** 1 if a stored record was changed, 0 for a new one. */
  edit: 0 | 1;
}
