import { html } from "app/_helpers/html";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, isRefusal } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import type { Post as PostRecord } from "app/types/posts";
import type { Loop } from "app/types/rooms";
import jQuery from "jquery";

export type Unlocked = Pick<PostRecord, "post_id" | "title">;

interface Reply {
  /** How many lessons of the post's room the member has finished. */
  training?: Pick<Loop, "total_training" | "total_training_complete">;
  /** Posts that this answer has unlocked. */
  newly_available_posts?: (Unlocked | undefined)[];
}

const sending = new Set<string>();

const waiting = html`<div class="fetchingOverlay"><i class="fa fa-spinner fa-spin" aria-hidden="true"></i></div>`;

/**
 * Sends the answer to the question in `group`. A question takes one answer at a time, even if it is shown twice.
 * Returns undefined if another answer is still being sent, or if this one failed, which is told. After a refusal the
 * post is read anew: what the member saw of it was out of date.
 */
export async function sendAnswer(
  post: Post,
  group: HTMLElement,
  answer: object,
  readAnew: () => void,
): Promise<Reply | undefined> {
  const path = `/posts/${post.id}/viewer_input/${group.dataset.fieldid}.json`;
  if (sending.has(path)) return undefined;
  sending.add(path);
  const overlay = jQuery(String(waiting)).appendTo(group);
  try {
    const body = new URLSearchParams({ ...answer });
    return (await requestOrThrow<Reply | undefined>(path, { method: "PUT", body })) ?? {};
  } catch (failure) {
    errorMsg(html`Error thrown [${failureText(failure)}]`);
    if (isRefusal(failure)) readAnew();
    return undefined;
  } finally {
    sending.delete(path);
    overlay.remove();
  }
}
