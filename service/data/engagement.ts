import type { EngagementMetrics } from "../../app/types/engagement.ts";
import type { Organisation } from "../organisation.ts";

const day = 24 * 60 * 60;

/** Active members by weekday, beginning with Sunday: hardly anybody works at the weekend. */
const activeByWeekday = [26, 145, 168, 179, 184, 171, 41];

/** Busy rooms and posts, the busiest first: their views in a week. Room 99 has been deleted since. */
const busyRooms = [
  [1, 321],
  [31, 240],
  [15, 185],
  [12, 164],
  [17, 105],
  [99, 98],
  [13, 80],
  [30, 67],
  [5, 51],
  [28, 47],
] as const;
const busyPosts = [
  [77, 128],
  [361, 108],
  [345, 93],
  [500, 52],
  [350, 41],
  [370, 40],
  [355, 22],
] as const;

/** The settings of the plug-ins, as their authors wrote them. */
const openedPlugins = [
  { plugin_id: 7, count: 218, config: '{"title":"Time Sheets","url":"/plugin-page.html?title=Time%20Sheets"}' },
  { plugin_id: 9, count: 103, config: "{title: 'Shift Plan', url: '/plugin-page.html?title=Shift%20Plan'}" },
  { plugin_id: 12, count: 61, config: "null" },
  { plugin_id: 11, count: 24, config: "{}" },
];

function dailyCounts(now: number, days: number, share: number): Record<string, number> {
  const today = Math.floor(now / day);
  const counts = Array.from({ length: days }, (_, index) => {
    const date = today - days + 1 + index;
    // The first of January 1970 was a Thursday.
    const usual = activeByWeekday[(date + 4) % 7] ?? 0;
    return [date * day, Math.round((usual + (date % 5) * 2) * share)];
  });
  return Object.fromEntries(counts);
}

/** How much the app was used in the last days. */
export function engagement({ rooms, posts, comments }: Organisation, now: number, days: number): EngagementMetrics {
  const weeks = days / 7;
  const times = (count: number) => Math.round(count * weeks);
  const commentsOf = (id: number) => [...comments.values()].filter(({ post_id }) => post_id === id).length;
  const postsOf = (id: number) => [...posts.values()].filter(({ loop_id }) => loop_id === id).length;
  return {
    active_users: days > 7 ? 312 : 268,
    logged_in: days > 7 ? 287 : 241,
    content_creators: days > 7 ? 94 : 52,
    chart_data: {
      active_users: dailyCounts(now, days, 1),
      logged_in: dailyCounts(now, days, 0.88),
      content_creators: dailyCounts(now, days, 0.2),
    },
    active_rooms: busyRooms.map(([room_id, views]) => {
      const { name = "Moving house", loop_icon = "" } = rooms.get(room_id) ?? {};
      return { room_id, name, room_icon: loop_icon, values: { views: times(views), posts: postsOf(room_id) } };
    }),
    active_posts: busyPosts.flatMap(([id, views]) => {
      const post = posts.get(id);
      if (!post) return [];
      const { post_id, title, loop_id } = post;
      return [{ post_id, title, loop_id, values: { views: times(views), comments: commentsOf(post_id) } }];
    }),
    lists: { plugin_links: openedPlugins.map((plugin) => ({ ...plugin, count: times(plugin.count) })) },
  };
}
