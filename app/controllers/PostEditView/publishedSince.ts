import type { Post } from "app/_models/Post";
import { readPost } from "./keptPosts";
import type { Writing } from "./PostSaveBody";
import { wordsOf, wordsOfRecord } from "./words";

/** The time at which the text that others read was edited last, or undefined if the post is a draft. */
const timeOfText = ({ status, unix_edited_timestamp }: Record<string, unknown>): number | undefined =>
  status === "draft" ? undefined : Number(unix_edited_timestamp ?? 0);

interface Known {
  time: number | undefined;
  /** Texts that this window has tried to publish since `time`. An answer may have been lost. */
  own: string[];
}

const published = new WeakMap<Post, Known>();

/** Called when the post is opened in the tray. */
export function rememberPublished(post: Post): void {
  const time = timeOfText(post.attributes);
  const known = published.get(post);
  // The record still has the old time if the post was not read again since it was published here.
  if (known?.time !== time || !known) published.set(post, { time, own: [] });
}

/** Called before the service is asked to publish a text. */
export const rememberPublishing = ({ post, body }: Writing): unknown => published.get(post)?.own.push(wordsOf(body));

/** Reads the post, and takes the time of its text for known if the text was published by this window. */
async function recognise(known: Known, id: number): Promise<Record<string, unknown> | undefined> {
  const record = await readPost(id);
  if (record?.status === "visible" && known.own.includes(wordsOfRecord(record))) {
    Object.assign(known, { time: timeOfText(record), own: [] });
  }
  return record;
}

/**
 * Finds out when this window published the post, if it does not know, and returns whether the post is published. Call it
 * before an edit is saved: while an edit waits, its author gets the text of the edit in place of the published one.
 */
export async function settlePublished(post: Post, id: number): Promise<boolean> {
  const known = published.get(post);
  if (known?.own.length) await recognise(known, id);
  return known?.time !== undefined;
}

/** Whether the post was published elsewhere since it was opened here, for example in another window of its author. */
export async function isPublishedSince(post: Post, id: number): Promise<boolean> {
  const known = published.get(post) ?? { time: undefined, own: [] };
  const record = await recognise(known, id);
  return record !== undefined && timeOfText(record) !== known.time;
}
