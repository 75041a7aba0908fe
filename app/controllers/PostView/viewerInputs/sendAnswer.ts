import { html } from "app/_helpers/html";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import type { Post as PostRecord } from "app/types/posts";
import type { Loop } from "app/types/rooms";
import jQuery from "jquery";

export type Unlocked = Pick<PostRecord, "post_id" | "title">;

interface Reply {
  /** How far the member is in the room of the post. */
  training?: Pick<Loop, "total_training" | "total_training_complete">;
  /** Posts that have waited for this answer. */
  newly_available_posts?: (Unlocked | undefined)[];
}

const sending = new Set<string>();

const waiting = html`<div class="fetchingOverlay"><i class="fa fa-spinner fa-spin" aria-hidden="true"></i></div>`;

/**
 * Sends the answer to the question in `group`: one at a time, whichever page shows it. Undefined when it was not sent, or
 * was refused; the member has read why.
 */
export async function sendAnswer(post: Post, group: HTMLElement, answer: object): Promise<Reply | undefined> {
  const path = `/posts/${post.id}/viewer_input/${group.dataset.fieldid}.json`;
  if (sending.has(path)) return undefined;
  sending.add(path);
  const overlay = jQuery(String(waiting)).appendTo(group);
  try {
    const body = new URLSearchParams({ ...answer });
    return (await requestOrThrow<Reply | undefined>(path, { method: "PUT", body })) ?? {};
  } catch (failure) {
    errorMsg(html`Error thrown [${failureText(failure)}]`);
    return undefined;
  } finally {
    sending.delete(path);
    overlay.remove();
  }
}
