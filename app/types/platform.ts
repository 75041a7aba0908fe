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

/** What the service knows of an app beyond its row. */
export interface MiniAppMetadata {
  /** Its container image. Empty until there is one. */
  ecr_image_url?: string;
  /** The registry of its images. */
  ecr_url?: string;
  app_url?: string;
  mysql_database_info?: MiniAppDatabaseInfo;
  postgresql_database_info?: MiniAppDatabaseInfo;
  rooms?: MiniAppRooms;
  /** Who may use it: a list, or a record by group. */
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

/** How members find an app: the same as the options of a plug-in's link. */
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
