import type { Flag } from "./flags.ts";
import type { FormTypeName } from "./forms.ts";
import type { Person } from "./people.ts";

/** "realtime" rooms are chats; a "private_posts" room holds the private posts among its members. */
export type RoomVisibility = "public" | "private" | "private_posts" | "realtime";

/** The options of the settings page. It leaves out those that a room does not have. */
export interface RoomOptions {
  auto_subscribe?: Flag;
  default_hide_from_home?: Flag;
  dont_allow_home_feed_removal?: Flag;
  only_admin_can_create_posts?: Flag;
  prohibit_comments?: Flag;
  /** 1 for a question box: members see their own posts only. */
  request_loop?: Flag;
  users_can_leave_voluntarily?: Flag;
  wiki_room?: Flag;
}

export type RoomTab = "details" | "analytics" | "events" | "tasks" | "helpDesk" | "training" | "policy";
export type RoomPostList = "room" | "targeted" | "policy" | "upcomingEvents" | "openTasksMine" | "allOpen";

export interface RoomMeta {
  auto_archive?: { status: "active" | "inactive"; days: number; folders: number[] };
  /** The tab with which the room opens. If it is missing, the room's folders decide. */
  roomTab?: RoomTab;
  postListRoute?: RoomPostList;
}

export interface Folder {
  folder_id: number;
  loop_id: number;
  form_id: number;
  form_type_name: FormTypeName;
  name: string;
  folder_hashtag: string;
  /** E-mails to this address become posts of the folder. */
  email_address: string;
  subscribed_to_folder: Flag;
  /** JSON text when read, a record when written; may hold `inbound_email_address`. */
  meta: string;
}

/** A room as one member sees it. */
export interface Loop extends RoomOptions {
  loop_id: number;
  /** May hold HTML entities. */
  name: string;
  /** Rich text. */
  description: string;
  visibility: RoomVisibility;
  /** Name of the template from which the room was made, or "chat". */
  loop_type: string;
  loop_icon: string;
  loop_data: { loop_bg: string };
  is_admin: Flag;
  is_member: Flag;
  subscribed_to_loop: Flag;
  in_home_feed: Flag;
  unread: number;
  can_loop_notify: Flag;
  pinned: Flag;
  admins: Person[];
  /** Sent only for rooms of private posts. */
  members?: Person[];
  folders: Folder[];
  /** Written as 0 or 1. */
  loop_post_sort: "default" | "title_alpha_asc";
  meta: RoomMeta;
  total_members: number;
  external_members: number;
  members_subscribed_to_loop: number;
  total_post_count: number;
  contains_training: Flag;
  contains_task: Flag;
  contains_events: Flag;
  contains_policy: Flag;
  contains_tickets: Flag;
  only_events: Flag;
  only_tickets: Flag;
  total_training: number;
  total_training_complete: number;
  /**
   * The ids of the member's tasks in this room. Every room with a task form has the list: without it the task tab never
   * loads any.
   */
  my_tasks?: number[];
}

export interface RoomTemplate {
  name: string;
  description: string;
  folders?: { form_id?: number; form?: string; folder_name?: string }[];
  room_options?: Partial<
    Record<
      | "loopEditAdminOnly"
      | "loopEditAllowHomeFeedRemoval"
      | "loopEditAutoSubscribe"
      | "loopEditProhibitComments"
      | "loopEditSort"
      | "loopEditUnLeavable"
      | "loopEditWikiRoom"
      | "requestLoop",
      Flag
    >
  >;
}
