/**
 * The records that the service stores. The form in which a member gets a record (with their own flags, counts and
 * rights) is made when it is sent: see `present/`. All times are Unix seconds.
 */
import type { Flag } from "../app/types/flags.ts";
import type { Form } from "../app/types/forms.ts";
import type { NotificationSettings, NotificationType, SavedSearch } from "../app/types/inbox.ts";
import type { EmailAddress } from "../app/types/people.ts";
import type { MiniApp, MiniAppDisplayDetails } from "../app/types/platform.ts";
import type { Atom, EventTimes, ViewerAnswer } from "../app/types/posts.ts";
import type { RoomMeta, RoomOptions, RoomVisibility } from "../app/types/rooms.ts";
import type { TrainingPermission } from "../app/types/training.ts";

export interface MemberRecord {
  user_id: number;
  first_name: string;
  last_name: string;
  /** May be a single blank: such members are shown by their alias. */
  display_user_name: string;
  alias: string;
  /** The primary address. */
  email: string;
  password: string;
  admin_level: "super" | "app" | "team" | "none";
  external_user: Flag;
  status: "active" | "disabled";
  /** A path at the content host, or "". */
  user_avatar_src: string;
  member_bg: string;
  groups: Set<number>;
  /** "local", or the type of the outside service that signs this member in. */
  provider: string;
  webViewCapable?: boolean;
  /** "<code>-<region>" */
  language: string;
  /** The client's own small settings, kept as they were sent. */
  client_settings: Record<string, unknown>;
  /** How the member has arranged the older menu, as JSON text. */
  menu_settings?: string | undefined;
  /** The id of the post that holds the fields of the member's page. */
  profile_post_id: number;
  skills: string[];
  /** Members whom this one may act as. */
  managed: Set<number>;
  direct_reports: Set<number>;
  /** The rooms whose posts are on the member's home page. */
  home_feed: Set<number>;
  subscriptions: SubscriptionSets;
  menu: MemberMenu;
  addresses: EmailAddress[];
  email_corporate: string;
  /** The ids of the addresses that are shown on the member's page. */
  show_on_profile: Set<number>;
  notification_settings: NotificationSettings;
}

/** A subscribed room is one whose folders are all subscribed. */
interface SubscriptionSets {
  folders: Set<number>;
  members: Set<number>;
  /** Without "#". */
  hashtags: Set<string>;
}

/** The member's own settings of the left menu. */
interface MemberMenu {
  favorites: string[];
  /** Categories that the member has opened or closed. */
  expand: Record<string, Flag>;
  /** Rooms that the app's menu does not list, in the order in which the member joined them. */
  rooms: Set<number>;
}

export interface GroupRecord {
  group_id: number;
  group_name: string;
  system_group: Flag;
  /** 1 if the directory decides who is in the group. */
  external_managed: Flag;
}

/** A permission of a group. The group's name is added when it is sent. */
export type TrainingPermissionRecord = Omit<TrainingPermission, "permission_info">;

export type FormRecord = Omit<Form, "loops">;

/** Records that a field offers as choices. */
export interface DataSetRecord {
  data_set_id: number;
  name: string;
  records: { value: string; name: string }[];
}

export interface HashtagRecord {
  interest_id: number;
  /** Without "#". */
  hashtag: string;
}

export interface RoomRecord extends RoomOptions {
  loop_id: number;
  name: string;
  description: string;
  visibility: RoomVisibility;
  loop_type: string;
  loop_icon: string;
  loop_bg: string;
  members: Set<number>;
  admins: Set<number>;
  loop_post_sort: "default" | "title_alpha_asc";
  meta: RoomMeta;
  /** 1 if other calendars can subscribe to the room's calendar. */
  calendar_subscription: Flag;
  /** Whether the room's lessons are required or only recommended. */
  training: "required" | "recommended";
  direct_message: Flag;
  /** 1 if lists show the room as a tile with its picture. */
  has_tile?: Flag;
  /** For chats: the number of messages that each member has not read. */
  unread_messages: Map<number, number>;
}

export interface FolderRecord {
  folder_id: number;
  loop_id: number;
  form_id: number;
  name: string;
  folder_hashtag: string;
  email_address: string;
  meta: { inbound_email_address?: string };
}

/** Whom a mention field names. A text that names neither a member nor a group is kept as it was typed. */
export type MemberOrGroup = { user_id: number } | { group_id: number } | { typed: string };

/**
 * The values of a post by field name. Most are stored in the form in which they are sent. Values that depend on other
 * records or on the reader are not: mentions are ids, prerequisites alternate ids, data-set choices their values, and
 * the answers of readers are in `answers`. Attachments of a field are atoms with its id.
 */
export interface PostValues {
  event_datetime?: EventTimes;
  /** The author's settings for the answers. */
  viewer_input?: { max_responses?: string; require_approval?: Flag };
  assigned_to?: MemberOrGroup[];
  targeted?: MemberOrGroup[];
  prereq_ids?: string[];
  [name: string]: unknown;
}

/** The parts of a post that an edit changes. */
export interface PostText {
  title: string;
  values: PostValues;
  tags: string[];
  mentions: number[];
  loop_mention: Flag;
}

/** What an edit changes. */
export interface PostEdit extends Partial<PostText> {
  values: PostValues;
}

export interface PostVersion extends PostText {
  history_id: number;
  /** The member who saved this version. If missing, it was the author of the post. */
  saved_by?: number;
  saved_at: number;
  atoms: number[];
}

export interface AnswerRecord {
  value: ViewerAnswer;
  checked_in: Flag;
  answered_at: number;
}

export interface PostRecord extends PostText {
  post_id: number;
  loop_id: number;
  folder_id: number;
  form_id: number;
  /** The author. */
  user_id: number;
  status: "draft" | "visible" | "archived";
  /** The e-mail addresses among the recipients of a private message that is not sent yet. */
  outside: string[];
  /** The edits that are not published yet, by the member who writes them. */
  edits: Map<number, PostEdit>;
  /** Oldest first; the current version is the post itself. */
  earlier_versions: PostVersion[];
  created: number;
  /** The time of the last edit; 0 for none. */
  edited: number;
  /** The member who edited the post last. If missing, it was the author. */
  edited_by?: number;
  last_comment: number;
  unread_by: Set<number>;
  /** The time at which each reader opened the post last. */
  viewed_at: Map<number, number>;
  liked_by: Set<number>;
  bookmarked_by: Set<number>;
  subscribers: Set<number>;
  answers: Map<number, AnswerRecord>;
  featured_post: Flag;
  prohibit_comments: Flag;
  wiki: Flag;
}

export interface CommentRecord {
  comment_id: number;
  post_id: number;
  parent_comment_id: number;
  user_id: number;
  status: "draft" | "visible" | "deleted";
  body: string;
  draft: { body: string } | null;
  loop_mention: Flag;
  liked_by: Set<number>;
  created: number;
  edited: number;
}

export interface AtomRecord extends Atom {
  /** The highest number of seconds of the film that each member has watched. */
  watched: Map<number, number>;
  /** The members who have finished the attachment. */
  completed_by: Set<number>;
  /** The text in the file, for searches. */
  text: string;
}

export interface MessageAtom {
  atom_id: number;
  type: "image" | "video" | "file";
  url: string;
  name: string;
  width?: number;
  height?: number;
  /** The size as a text: "48 KB". */
  size?: string;
  extension?: string;
}

export interface MessageRecord {
  message_id: number;
  loop_id: number;
  user_id: number;
  content: string;
  sent_at: number;
  uuid: string;
  atoms: MessageAtom[];
}

/** One update. The inbox shows the latest one of each post, and the number of the others. */
export interface NotificationRecord {
  notification_id: number;
  /** The member whose inbox has the update. */
  user_id: number;
  /** The post that the update is about; 0 if it is about something else. */
  post_id: number;
  comment_id: number;
  /** The address that the update is about; empty for the post. */
  content_url: string;
  /** If missing, the title of the post is used. */
  content_title?: string | false;
  type: NotificationType;
  priority: "priority" | "";
  hashtag: string;
  viewed: Flag;
  created: number;
  from_user_id: number;
  message: string;
}

export interface SavedSearchRecord extends SavedSearch {
  user_id: number;
}

/** A phone that gets push messages. */
export interface DeviceRecord {
  uuid: string;
  device_token: string;
  user_id: number;
  /** The phone's system and model, and the version of the app. */
  about: Record<string, unknown>;
}

/** An application of the organisation's own. */
export interface MiniAppRecord extends MiniApp {
  platform_account_id: number;
  /** The groups that may use the app. */
  groups: number[];
  /** The number of containers that should run, and the time when it was set: starting and stopping takes a while. */
  tasks: number;
  tasksSince: number;
  display?: MiniAppDisplayDetails;
}
