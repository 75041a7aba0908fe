import type { RoomFlag } from "app/types/roomCreator";

type Switch = [flag: RoomFlag, phrase: string];

/** The switches that only administrators of the app see. */
export const adminSwitches: Switch[] = [
  ["dont_allow_home_feed_removal", "loop_option_home_feed"],
  ["users_can_leave_voluntarily", "loop_option_leave"],
];

export const roomSwitches: Switch[] = [
  ["auto_subscribe", "loop_option_auto_sub_all"],
  ["default_hide_from_home", "loop_option_default_hide_from_home"],
  ["loop_post_sort", "loop_option_sort_alpha"],
  ["only_admin_can_create_posts", "loop_option_only_owners_create"],
  ["prohibit_comments", "loop_option_prohibit_comments"],
  ["request_loop", "loop_option_request_loop"],
  ["wiki_room", "loop_option_wiki_room"],
];
