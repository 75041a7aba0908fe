import type { Group } from "./people";

/** A cloud account in which the organisation runs its own applications. */
export interface PlatformAccount {
  platform_account_id: number | string;
  account_name: string;
}

export interface MiniAppDatabaseInfo {
  database_url?: string;
  database_port?: number | string;
  username?: string;
  password?: string;
  database_name?: string;
}

/** Further data of an app, which its row does not show. */
export interface MiniAppMetadata {
  /** The address of the app's container image; empty until there is one. */
  ecr_image_url?: string;
  /** The registry of the app's images. */
  ecr_url?: string;
  app_url?: string;
  mysql_database_info?: MiniAppDatabaseInfo;
  postgresql_database_info?: MiniAppDatabaseInfo;
  rooms?: MiniAppRooms;
  /** The groups that may use the app: a list, or a record by group. */
  groups?: Group[] | Record<string, Group>;
  initial_build_error?: string;
}

export type MiniAppRooms = Partial<Record<"help_desk" | "training" | "chat", number | string | null>>;

export interface MiniApp {
  platform_app_id: number | string;
  app_name: string;
  type: string;
  /** "creating", "processing", "error", "ready" or "deleted". */
  status: string;
  metadata: MiniAppMetadata;
}

/** The containers that run an app in the cloud account. */
export interface MiniAppTaskSummary {
  desiredCount?: number;
  pendingCount?: number;
  runningCount?: number;
  lastEvent?: string;
}

/** The app's entry in the menu. The values are those of a plug-in's link. */
export interface MiniAppDisplayDetails {
  title: string;
  iconUrl: string;
  /** "external", "wide" or "modal". */
  screenType: string;
}

export interface MiniAppDetails extends MiniApp {
  tasks?: MiniAppTaskSummary;
  plugin_details?: { custom_config_code?: Partial<MiniAppDisplayDetails> }[];
}
