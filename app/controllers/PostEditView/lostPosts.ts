import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import type { Post } from "app/_models/Post";
import type { Writing } from "./PostSaveBody";

interface LostPost extends Writing {
  /** When the service was asked to make it. */
  asked: number;
}

/** Nobody knows whether the service has made them: its answer never came. */
const lost = new WeakMap<Post, LostPost>();

export const rememberLostPost = (creation: LostPost) => void lost.set(creation.post, creation);

function listWith({ address, body }: LostPost): string {
  if (body.status !== "visible") return "/posts?&status=draft";
  return address === "/posts" ? `/loops/${body.loop_id}/posts` : address;
}

/** Looks for a post whose creation had no answer: there must not be a second one. */
export async function findLostPost(post: Post): Promise<(LostPost & { id: number }) | undefined> {
  const creation = lost.get(post);
  if (!creation) return undefined;
  const answer = await requestOrThrow<{ t?: number; posts?: unknown }>(listWith(creation));
  lost.delete(post);
  const { user_id } = ZELTO.store.getState().userSettings;
  // By the service's clock, with a second for rounding.
  const earliest = Number(answer.t) - (Date.now() - creation.asked) / 1000 - 1;
  const found = recordsIn(answer.posts).find(
    (one) =>
      looselyEqual(one.user_id, user_id) &&
      one.title === creation.body.title &&
      Number(one.unix_created_timestamp) >= earliest,
  );
  return found && { ...creation, id: Number(found.post_id) };
}
