export type AdminLevelName = "super" | "app" | "team" | "none" | "";

/**
 * The signed-in member. Lists of ids are texts with commas and without blanks. Most code that reads them also accepts
 * arrays.
 */
export interface UserSettings {
  user_id: number;
  first_name: string;
  last_name: string;
  display_user_name: string;
  alias: string;
  email: string;
  user_avatar_src: string;
  admin_level: AdminLevelName;
  loops_admin_of: string;
  loops_allowed: string | number[];
  request_loop_member_of: string;
  groups_allowed: string | number[];
  realtime_loops: number | number[];
  loops_in_home_feed?: string | number;
  loops_pp?: string | number;
  /** A member from outside has one of the two flags, or both. */
  external_user?: number;
  is_external?: number;
  profile_post_id?: number;
  permissions?: Record<string, unknown>;
}
