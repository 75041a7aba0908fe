import type { Post } from "app/_models/Post";
import { readPost } from "./keptPosts";
import type { Writing } from "./PostSaveBody";
import { wordsOf, wordsOfRecord } from "./words";

/** The time at which the text that others read was published, or undefined if the post is a draft. */
const timeOfText = ({ status, unix_edited_timestamp }: Record<string, unknown>): number | undefined =>
  status === "draft" ? undefined : Number(unix_edited_timestamp);

interface Opened {
  time: number | undefined;
  /** All texts that this window has tried to publish. An answer may have been lost. */
  own: string[];
}

const opened = new WeakMap<Post, Opened>();

/** Called when the post is opened in the tray. */
export function rememberPublished(post: Post): void {
  opened.set(post, { time: timeOfText(post.attributes), own: opened.get(post)?.own ?? [] });
}

/** Whether the post was published elsewhere since it was opened here, for example in another window of its author. */
export async function isPublishedSince({ post, body }: Writing, id: number): Promise<boolean> {
  const { time, own } = opened.get(post) ?? { time: undefined, own: [] };
  const record = await readPost(id);
  // While an edit waits, its author gets the text of the edit in place of the published one.
  const isOwn = record?.status === "visible" && own.includes(wordsOfRecord(record));
  own.push(wordsOf(body));
  return record !== undefined && timeOfText(record) !== time && !isOwn;
}
