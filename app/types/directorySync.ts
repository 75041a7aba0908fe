/** One attribute of the organisation's directory, copied into one field of its members' profiles. */
export interface UserAttributeMapping {
  ad_field_name: string;
  zelto_field_name: string;
}

type Settings = Record<string, string | number | string[]>;

/** Where members of the directory sign in. */
export interface AuthServer {
  server_id: number;
  name: string;
  /** Only "ldap" can be changed here. */
  type: string;
  user_count: number;
  /** By the ids of the form's fields, without the password. */
  settings_hidden: Settings;
}

/** What brings the directory's members into the app. */
export interface SyncSetting {
  sync_setting_id: number;
  name: string;
  type: string;
  active: 0 | 1;
  last_time_run: string;
  /** Null where nothing has been set. */
  main_settings: Settings | null;
  user_attributes: UserAttributeMapping[] | null;
}

export interface DirectorySyncSettings {
  auth_settings: AuthServer[];
  sync_settings: SyncSetting[];
}

/** What answers a change. */
export interface DirectorySyncReply {
  /** The directory did not take the settings; `ldap_message` says why. */
  invalid_ldap?: unknown;
  ldap_message?: string;
  server_id?: number;
  sync_setting_id?: number;
  sync_settings?: SyncSetting[];
}

/** What came of saving a server or a sync. */
export interface SyncResult {
  type: "Auth" | "Sync";
  /** In the member's language. */
  success: string;
  msgBody: string;
  passed: 0 | 1;
  /** 1: something stored was changed. */
  edit: 0 | 1;
}
