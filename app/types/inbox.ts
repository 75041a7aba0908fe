import type { Flag } from "./flags.ts";
import type { Person } from "./people.ts";
import type { RoomVisibility } from "./rooms.ts";

/** The reason for a notification. For "" nothing is drawn. */
export type NotificationType =
  | "replied_to_post"
  | "replied_to_comment"
  | "like"
  | "following_post"
  | "following_user"
  | "mentioned"
  | "loop_mention"
  | "task_assigned"
  | "subscribed_loop"
  | "subscribed_folder"
  | "subscribed_search"
  | "ticket_closed"
  | "ticket_comment_response"
  | "targeted"
  | "loop_add"
  | "";

/** One row of the inbox: the latest of all updates about the same thing. */
export interface Notification {
  notification_id: number;
  /** Missing if the update is not about a post; `content_url` then has the address of its subject. */
  post_id?: number;
  /** 0: the post itself. */
  comment_id: number;
  content_url: string;
  /** Rich text; false, also as text, means "no title". */
  content_title: string | false;
  /** "PM": a private post. */
  loop_name: string;
  folder_name: string;
  type: NotificationType;
  priority: "priority" | "";
  /** For a subscribed search this is its name. */
  hashtag: string;
  viewed: Flag;
  unread_count: number;
  total_count: number;
  unix_timestamp_created: number;
  from_user_id: number;
  from_user_name: string;
  from_user_avatar_src: string;
  message: string;
}

export interface SavedSearch {
  search_id: number;
  name: string;
  /** "&q=…", exactly as it was saved, even if it is badly encoded. */
  params: string;
  subscribed: Flag;
}

export interface NotificationWays {
  push: Flag;
  email: Flag;
}

/** A switch that turns off all messages of one way, whatever is chosen for each action. */
export type GlobalNotificationSwitch = `global_${keyof NotificationWays}`;

export interface NotificationSettings {
  global_email: Flag;
  global_push: Flag;
  subscribed_search: NotificationWays;
  subscribed_members: NotificationWays;
  subscribed_posts: NotificationWays;
  subscribed_loops_folders: NotificationWays;
  added_to_loop: NotificationWays;
  mentions: NotificationWays;
  likes: NotificationWays;
  chat: NotificationWays;
  /** Minutes of silence after which a chat message is mailed; 0 never. */
  inactiveChatMsg: 0 | 1 | 2 | 5 | 15 | 20 | 30;
}

/** The member's subscriptions. */
export interface Subscriptions {
  saved_searches: SavedSearch[];
  loops: {
    loop_id: number;
    name: string;
    visibility: RoomVisibility;
    loop_icon: string;
    /** 1 if the member has subscribed to all folders of the room. */
    loop_subscribed: Flag;
    folders: { folder_id: number; name: string; folder_subscribed: Flag }[];
  }[];
  members: Person[];
}
