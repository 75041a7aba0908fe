import type { Flag } from "./flags.ts";
import type { Notification } from "./inbox.ts";
import type { Post } from "./posts.ts";

/** What waits for the member: the cards above the posts of the home feed. */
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

/** What stands beside the home feed. */
export interface HomePage {
  app_name: string;
  featured_posts: Post[];
  my_tasks: Post[];
}

/** An attachment in which a search found its words. */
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
  /** Where the next page begins. The inbox ends at null. */
  last_key?: number | null;
  /** On the first page of the home feed. */
  hfh?: HomeHighlights;
  /** Of a search: how many posts it found, and under which name it is saved. */
  search_total?: number;
  saved_searches?: { search_id?: number; name?: string; subscribed?: Flag };
  /** By post, then by attachment. */
  file_highlights?: Record<string, Record<string, FileHighlight>>;
}
