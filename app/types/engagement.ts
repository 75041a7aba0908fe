/** The activities of members that are counted. */
export type ActivityFigure = "active_users" | "logged_in" | "content_creators";

export interface ActiveRoom {
  room_id: number;
  name: string;
  /** A path at the content host. */
  room_icon: string;
  values?: { views?: number; posts?: number } | null;
}

export interface ActivePost {
  post_id: number;
  title: string;
  loop_id: number;
  values?: { views?: number; comments?: number } | null;
}

export interface OpenedPlugin {
  plugin_id: number;
  count: number;
  /** JSON, or a record in script style, as the author of the plug-in wrote it. */
  config: string;
}

/** How much the app was used within a time frame. */
export interface EngagementMetrics extends Record<ActivityFigure, number> {
  /** The counts by the day's Unix time. */
  chart_data: Partial<Record<ActivityFigure, Record<string, number>>>;
  active_rooms: ActiveRoom[];
  active_posts: ActivePost[];
  lists: { plugin_links: OpenedPlugin[] };
}

/** The figures are still being compiled: ask for `q` again. */
export interface PendingMetrics {
  p: true;
  q: string;
}
