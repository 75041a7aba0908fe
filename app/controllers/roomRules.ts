import type { Loop } from "app/types/rooms";

/** A rule of the room in words: an icon and a phrase. */
export interface Rule {
  icon: string;
  key: string;
  values?: Record<string, unknown>;
}

type Room = Partial<Loop>;
/** A rule with the condition under which it is shown. */
type Line = [isShown: unknown, icon: string, key: string, values?: Record<string, unknown>];

/**
 * Whether posts are sorted by time. Rooms sorted by title do not group posts by days. The room's editor stores 0 or 1,
 * the service the name of the order.
 */
export const isSortedByTime = ({ loop_post_sort }: Room): boolean =>
  ["default", "0", "undefined", ""].includes(String(loop_post_sort));

const inWords = (lines: Line[]): Rule[] =>
  lines.filter(([isShown]) => isShown).map(([, icon, key, values]) => ({ icon, key, ...(values && { values }) }));

const visibilityOf = ({ visibility }: Room): Line =>
  visibility === "public" ? [true, "globe", "public_loop"] : [true, "lock", "private_loop"];

/** The rules for posts and comments. Administrators read what applies to the members; members read what they may do. */
function writersOf(room: Room, isAdministrator: boolean): Line[] {
  const say = (icon: string, forAdministrators: string, forMembers: string): Line => [
    true,
    icon,
    isAdministrator ? forAdministrators : forMembers,
  ];
  const onlyOwners: Line = [isAdministrator, "user", "only_owners_can_post"];
  if (room.only_admin_can_create_posts) {
    return room.prohibit_comments
      ? [say("comment", "prohibit_comments", "room_settings_only_view"), onlyOwners]
      : [say("comment", "all_members_comment", "room_settings_comment"), onlyOwners];
  }
  return room.prohibit_comments
    ? [say("bullhorn", "all_members_post", "room_settings_post"), [isAdministrator, "comment", "prohibit_comments"]]
    : [say("bullhorn", "members_can_post", "room_settings_post_and_comment")];
}

/** The rules on the room's page. */
export function rulesOf(room: Room, isAdministrator: boolean): Rule[] {
  const { status, days } = room.meta?.auto_archive ?? {};
  return inWords([
    visibilityOf(room),
    [!room.users_can_leave_voluntarily, "sign-out", "members_cannot_leave"],
    [room.dont_allow_home_feed_removal, "eye", "members_cannot_hide"],
    // Only the room's own administrators can change the automatic subscription. Those of the app are subscribed like
    // all other members.
    [room.auto_subscribe, "feed", room.is_admin ? "members_are_autosubscribed" : "room_settings_autosub"],
    [!isSortedByTime(room), "sort-alpha-asc", "posts_sorted"],
    [status === "active", "feed", "loop_setting_auto_archive_smart_count", { smart_count: days }],
    ...writersOf(room, isAdministrator),
    [room.wiki_room, "pencil", "loop_option_wiki_room"],
    [room.request_loop, "retweet", isAdministrator ? "request_loop" : "room_settings_view"],
  ]);
}

/** The rules for members who open the room for the first time. */
export function welcomeRulesOf(room: Room, isAdministrator: boolean): Rule[] {
  const { only_admin_can_create_posts, prohibit_comments, loop_post_sort } = room;
  const mayPost = isAdministrator || !only_admin_can_create_posts;
  const icon = only_admin_can_create_posts ? (prohibit_comments ? "user" : "comment") : "bullhorn";
  const writing = prohibit_comments
    ? mayPost
      ? "room_settings_post"
      : "room_settings_only_view"
    : mayPost
      ? "room_settings_post_and_comment"
      : "room_settings_comment";
  return inWords([
    visibilityOf(room),
    [room.auto_subscribe, "feed", "room_settings_subscribe"],
    [true, icon, writing],
    [["title_alpha_asc", "1"].includes(String(loop_post_sort)), "sort-alpha-asc", "posts_sorted"],
    [!room.users_can_leave_voluntarily, "sign-out", "members_cannot_leave"],
    [room.request_loop, "retweet", isAdministrator ? "room_settings_all_view" : "room_settings_view"],
  ]);
}
