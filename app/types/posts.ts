import type { Flag, TextFlag } from "./flags.ts";
import type { FormTypeName } from "./forms.ts";
import type { NotificationType } from "./inbox.ts";
import type { GroupMembership, Person } from "./people.ts";
import type { RoomVisibility } from "./rooms.ts";

export interface FieldEntry<Value = unknown> {
  name: string;
  value: Value;
  /** The page sets this beside a plain answer. */
  require_approval?: Flag;
}

/** An entry of a mention field: a member or a group. */
export type MentionEntry = { user_id: number; alias: string } | { group_id: number; group_name: string };

export interface EventTimes {
  /** Minutes before the start. */
  reminders: (number | string)[];
  /** Unix seconds as text. */
  start_datetime: string;
  end_datetime: string;
  creator_timezone: string;
  /** Whether members who attend cannot withdraw in the last day before the start. */
  lockout: boolean;
  allDayChecked: boolean;
}

/**
 * The answer of a reader: 1 or 0 from a checkbox, "pending" while it waits for approval, else the text of the choice.
 */
export type ViewerAnswer = Flag | "pending" | (string & {});

/** The answer of the member who fetches the post. Without `viewer_input` they have given none. */
export interface ViewerInputValue {
  viewer_input?: ViewerAnswer;
  require_approval?: Flag;
  /** A number as text; missing or 0 for no limit. */
  max_responses?: string;
  total_attending?: number;
}

export interface Prerequisite {
  alt_post_id: string;
  post_id: number;
  title: string;
  completed: boolean;
}

export interface ContactValue {
  button_label: string;
  id: number;
  image: string;
  type: "users" | "loop";
  name: string;
}

/** The fields that lists and pages read by name; a form may have any others. */
export interface KnownValues {
  event_datetime: EventTimes;
  /** After a tick the page itself stores a plain answer here. */
  viewer_input: ViewerInputValue | ViewerAnswer;
  prereq_ids: Prerequisite[];
  /** The status of a task; missing on group tasks. */
  done: string;
  assigned_to: (MentionEntry | undefined)[];
  due_date: number;
  priority: string;
  ticket_status: string;
  urgency: string;
  duration: string;
  targeted: (MentionEntry | undefined)[];
}

export type PostForm = { [Name in keyof KnownValues]?: FieldEntry<KnownValues[Name]> } & {
  [name: string]: FieldEntry | undefined;
};

export interface PostContent {
  form: PostForm;
  /** Without "#". */
  tags: string[];
  mentions: { user_id: number; alias: string }[];
  loop_mention: Flag;
}

export interface FileContent {
  file_name: string;
  file_size: string;
  file_extension: string;
  viewable_pdf?: string;
  scorm_folder_url?: string;
  scorm_processing?: Flag;
}

export interface ImageContent {
  image_url: string;
  image_name: string;
  width: number;
  height: number;
}

/**
 * A video. The tools for `embed_video_code`, `show_download` and `show_view_report` are offered if these fields exist,
 * whatever their values.
 */
export interface VideoContent {
  video_name: string;
  video_size: string;
  duration: number;
  width: number;
  height: number;
  thumbnails: string[];
  processing: Flag;
  embed_video_code?: string;
  show_download?: Flag;
  /** Address of the report. */
  show_view_report?: string;
}

export interface LinkContent {
  type: string;
  url: string;
  title: string;
}

/** An attachment is required when `required` is set, or when it is missing and `default_required` is set. */
export interface RequirementMarks {
  required?: Flag;
  default_required?: Flag;
  required_possible?: Flag;
}

export type AtomContent = Partial<FileContent & ImageContent & VideoContent & LinkContent & RequirementMarks>;

/** The addresses of a file. Which of them it has depends on its kind. */
export interface FileAddresses {
  url: string;
  viewable_pdf?: string;
  rtmp_url?: string;
}

/** An attachment. */
export interface Atom {
  atom_id: number;
  module_type: "images" | "videos" | "files" | "urls" | "data";
  post_id: number;
  /** The comment with the attachment; 0 for the post itself. */
  comment_id: number;
  /** The field with the attachment; 0 for none. */
  field_id: number;
  note: string;
  cover: Flag;
  sort_index: number;
  thumbnail_url: string;
  /** Under 3 a video is still being converted; from 3 on that has failed. */
  ffmpeg_retry_count?: number;
  /** JSON text in the versions of a post's history. */
  content: AtomContent;
}

export interface Comment extends Person {
  comment_id: number;
  post_id: number;
  /** 0: an answer to the post. */
  parent_comment_id: number;
  /** "draft" is sent to the author only. Any other value than "draft" and "visible" is shown as deleted. */
  status: "draft" | "visible" | "deleted";
  /** The text when a comment is read. It is written as `body`. */
  content: { body: string };
  body: string;
  /** The author's changes that are not published yet. */
  draft: { content: { body: string } } | null;
  loop_mention: Flag;
  atoms: Atom[];
  atom_drafts: Atom[];
  likes: { liked_by_me: Flag; likes_total: number };
  prohibit_comments: Flag;
  unix_created_timestamp: number;
  unix_edited_timestamp: number;
}

/** A reason why the member is notified of a post. */
export interface PostNotice {
  type: NotificationType;
  status: "" | "archived";
  comment_id: number;
  from_user_id: number;
  from_user_name: string;
  from_user_avatar_src: string;
  hashtag: string;
  post_id: number;
}

export interface GroupTask {
  total_assigned: number;
  total_completed: number;
  percent_completed: number;
  total_percentage: string;
  /** The answer of one member, in lists about that member. */
  memberStatus?: { response: string };
}

/**
 * A post as one member sees it. It has the same form in lists and by itself, but comments are only sent with a single
 * post.
 */
export interface Post {
  post_id: number;
  loop_id: number;
  /** "PM": a private post. */
  loop_name: string;
  loop_icon: string;
  loop_visibility: RoomVisibility;
  folder_id: number;
  folder_name: string;
  form_id: number;
  form_type_name: FormTypeName;
  user_id: number;
  display_user_name: string;
  user_alias: string;
  user_avatar_src: string;
  /** Rich text. */
  title: string;
  thumbnail_url: string;
  status: "draft" | "edit_draft" | "visible" | "archived" | "admin_deleted";
  content: PostContent;
  atoms: Atom[];
  atom_drafts: Atom[];
  /** The author's changes that are not published yet. */
  draft: { title: string; content: PostContent } | null;
  comments?: Comment[];
  comment_count: number;
  unix_created_timestamp: number;
  /** 0 for a post that was never edited. */
  unix_edited_timestamp: number;
  unix_last_comment_timestamp: number;
  /** The time of the member's visit before the present one. */
  unix_last_viewed_timestamp: number;
  /** The same times as text. A missing one reads as 1 January 2020. */
  created_timestamp: string;
  edited_timestamp: string | null;
  last_comment_timestamp: string;
  read: Flag;
  bookmarked: TextFlag;
  subscribed: TextFlag;
  featured_post: Flag;
  liked_by_me: Flag;
  likes_total: number;
  prohibit_comments: Flag;
  shareable: Flag;
  share_url: string;
  wiki: Flag;
  /** 1 while the reader has not finished something that is required, such as a video. */
  completion_requirement_not_met: Flag;
  private_post_members: Person[];
  members_subscribed_to_post: number;
  notifications: PostNotice[];
  is_group_task: Flag;
  group_task?: GroupTask;
  /** Passages of a search hit, as markup. */
  search_highlight?: string[];
}

/** An earlier or the present version of a post, in the list of its history. */
export interface PostVersionRecord extends Omit<Post, "status" | "atoms"> {
  history_id: number;
  status: "history";
  atoms: (Omit<Atom, "content"> & { content: string })[];
}

export interface ProfileRoom {
  loop_id: number;
  loop_icon: string;
  name: string;
}

/**
 * A member's page: a post of the profile form and more. Its lists have 10 entries at most. If there are exactly 10, the
 * page offers the rest.
 */
export interface Profile extends Omit<Post, "status"> {
  status: Post["status"];
  first_name: string;
  last_name: string;
  member_data: { member_bg: string };
  /** 1 if the member signs in with a password of this app. */
  local_auth: Flag;
  member_status: "active" | "disabled" | "external" | "admin_deleted";
  admin_level: "super" | "app" | "team" | "none";
  is_subscribed: Flag;
  external_user: Flag;
  groups: GroupMembership[];
  skills: { title: string }[];
  training_badges: { loop_id: number; loop_icon: string; loop_name: string }[];
  events_attended: { post_id: number; title: string }[];
  shared_loops: ProfileRoom[];
  public_loops: ProfileRoom[];
}
