import { keptWords } from "app/_helpers/keptWords";
import { patience, patientRequest } from "app/_helpers/patientRequest";
import { randomId } from "app/_helpers/randomId";
import { isRefusal, ServiceError } from "app/_helpers/ServiceError";
import { Post } from "app/_models/Post";
import { findLostPost, type LostPost } from "./lostPosts";
import type { Writing } from "./PostSaveBody";
import { wordsOf, wordsOfRecord } from "./words";

/** A post that waits in this window until the service has it. */
interface KeptPost extends Pick<Writing, "address" | "body"> {
  /** The post's id. Missing as long as no request to create the post was answered. */
  id?: number | undefined;
  lost?: LostPost | undefined;
  /** The texts that the service may have of this post. */
  sent: string[];
  /** Whether the last request to save the post failed. */
  hasFailed?: boolean | undefined;
  /** Whether the post was open in the tray. */
  isOpen: boolean;
}

/**
 * Whether the words have to outlive a closed window: saving them has failed, or they were changed while the post was
 * being created, when a closing window cannot send an update.
 */
const isStranded = ({ body, lost, hasFailed = false }: KeptPost): boolean =>
  hasFailed || (lost !== undefined && wordsOf(lost.body) !== wordsOf(body));

interface Known {
  key: string;
  sent: string[];
  lost?: LostPost | undefined;
  hasFailed?: boolean;
}

const kept = keptWords<KeptPost>("unsent_posts", isStranded);
const known = new WeakMap<Post, Known>();

/** What the service is known to have, or may have, of a post that is written here. */
export function knownOf(post: Post): Known {
  const entry = known.get(post) ?? { key: randomId(), sent: [] };
  known.set(post, entry);
  return entry;
}

export function keepPost({ post, address, body }: Writing, id: number | undefined, isOpen: boolean): void {
  const { key, ...rest } = knownOf(post);
  const isNothing = id === undefined && !wordsOf(body);
  kept.keep(key, isNothing ? undefined : { address, body, id, isOpen, ...rest });
}

/** Removes the stored words of a post, once the service has all of them. */
export const forgetPost = (post: Post): void => kept.keep(knownOf(post).key);

/** Returns nothing if the post was deleted meanwhile. */
export async function readPost(id: number): Promise<Record<string, unknown> | undefined> {
  try {
    const { posts } = await patientRequest<{ posts: Record<string, unknown>[] }>("GET", `/posts/${id}`);
    return posts[0];
  } catch (failure) {
    if (isRefusal(failure)) return undefined;
    throw failure;
  }
}

/** Milliseconds. Authors want a draft back sooner than a post that they take for published. */
const patienceForDraft = 10_000;

/** Whether the service may still be busy with the request that makes the post: requests outlive their page. */
const mayStillBeMade = ({ body, asked, hasFailed }: LostPost): boolean =>
  !hasFailed && Date.now() - asked < (body.status === "visible" ? patience : patienceForDraft);

/**
 * Sends a post that the last page could not save, as a draft, and returns its id. If the post was changed elsewhere
 * meanwhile, it stays as it is, and the words become a new post. Returns nothing if they were published after all.
 */
async function deliver(key: string, one: KeptPost): Promise<number | undefined> {
  const { address, body, sent } = one;
  const id = one.id ?? (one.lost && (await findLostPost(one.lost)));
  if (id === undefined && one.lost && mayStillBeMade(one.lost)) throw new ServiceError();
  const record = id === undefined ? undefined : await readPost(id);
  const stored = record && wordsOfRecord(record);
  const isThere = stored === wordsOf(body);
  const wasToBePublished = [body, one.lost?.body].some((each) => each?.status === "visible");
  if (record?.status === "visible" && wasToBePublished && isThere) return undefined;
  const isOwn = isThere || sent.includes(stored ?? "") || (one.lost && stored === wordsOf(one.lost.body));
  if (id !== undefined && isOwn) {
    const status = record?.status === "draft" ? "draft" : "edit_draft";
    await patientRequest("PATCH", `${address}/${id}`, { ...body, status });
    return id;
  }
  const draft = { ...body, status: "draft" as const };
  kept.keep(key, { ...one, id: undefined, lost: { address, body: draft, asked: Date.now() } });
  const whole = { ...new Post().attributes, content: [], ...draft };
  return (await patientRequest<{ post_id: number }>("POST", address, whole)).post_id;
}

/** The keys of all posts that are stored in this window by now. */
export const keysOfKept = (): string[] => Object.keys(kept.all());

/**
 * Sends all posts that the last page could not save, and returns the id of the one that was open in the tray. A post
 * that is refused does not hold up the others. A second attempt needs the keys of the first: by then this page has
 * stored posts of its own.
 */
export async function deliverKept(keys = keysOfKept()): Promise<number | undefined> {
  let open: number | undefined;
  let refusal: unknown;
  for (const key of keys) {
    const one = kept.all()[key];
    if (!one) continue;
    try {
      const id = await deliver(key, one);
      kept.keep(key);
      if (one.isOpen) open = id;
    } catch (failure) {
      if (!isRefusal(failure)) throw failure;
      refusal = failure;
    }
  }
  if (open === undefined && refusal) throw refusal;
  return open;
}
