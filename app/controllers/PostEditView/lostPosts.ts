import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import type { Writing } from "./PostSaveBody";
import { wordsOf, wordsOfRecord } from "./words";

/** A post whose creation has no answer yet, and may never get one: nobody knows whether the service has made it. */
export interface LostPost extends Pick<Writing, "address" | "body"> {
  /** When the service was asked to make it. */
  asked: number;
  /** The author was told that the post could not be saved. */
  hasFailed?: boolean;
}

function listWith({ address, body }: LostPost): string {
  if (body.status !== "visible") return "/posts?&status=draft";
  return address === "/posts" ? `/loops/${body.loop_id}/posts` : address;
}

/** Looks for the post, to avoid a second one. It is recognised by its words: another draft may be just as new. */
export async function findLostPost(creation: LostPost): Promise<number | undefined> {
  const { body, asked } = creation;
  const answer = await requestOrThrow<{ t?: number; posts?: unknown }>(listWith(creation));
  const { user_id } = ZELTO.store.getState().userSettings;
  const words = wordsOf(body);
  // The time of the request by the service's clock, less a second for rounding.
  const earliest = Number(answer.t) - (Date.now() - asked) / 1000 - 1;
  const found = recordsIn(answer.posts).find(
    (one) =>
      words !== "" &&
      looselyEqual(one.user_id, user_id) &&
      Number(one.unix_created_timestamp) >= earliest &&
      wordsOfRecord(one) === words,
  );
  return found && Number(found.post_id);
}
