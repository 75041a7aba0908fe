import type { Flag } from "./flags.ts";
import type { Notification } from "./inbox.ts";
import type { Post } from "./posts.ts";

/** The number of things that wait for the member, for the cards above the posts of the home feed. */
export interface HomeHighlights {
  training: { recommended: number; required: number };
  policies: number;
  tickets: number;
  tasks: number;
  overdue_tasks: number;
  unread_mentions: number;
  attending_events: number;
  help_desk_statuses: string[];
}

/** The content beside the home feed. */
export interface HomePage {
  app_name: string;
  featured_posts: Post[];
  my_tasks: Post[];
}

/** An attachment in which a search has found its words. */
export interface FileHighlight {
  post_id: number;
  atom_id: number;
  /** Passages as markup. */
  blurbs: string[];
}

/** One page of a list. The inbox has notifications, every other list posts. The last page is empty. */
export interface ListAnswer {
  /** Time of the answer. */
  t: number;
  posts?: Post[];
  notifications?: Notification[];
  /** The key for the next page. In the inbox, null means that there is none. */
  last_key?: number | null;
  /** Sent on the first page of the home feed. */
  hfh?: HomeHighlights;
  /** For a search: the number of posts that it found, and the name under which it is saved. */
  search_total?: number;
  saved_searches?: { search_id?: number; name?: string; subscribed?: Flag };
  /** The attachments that a search found, by post and then by attachment. */
  file_highlights?: Record<string, Record<string, FileHighlight>>;
}
