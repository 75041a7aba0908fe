import type { MentionEntry, Post } from "app/types/posts";
import { recordsIn } from "./DataLayerOverride/answers";
import { looselyEqual } from "./looselyEqual";
import { requestOrThrow } from "./request";

/** Milliseconds after which the assignees that are known here have to do. */
const longestWait = 2000;

/**
 * The assignees that a task has by now: they are saved as a whole, and others may have changed them. The list of the
 * room's tasks is asked, because the service would mark the post itself as read.
 */
export async function presentAssignees(
  { post_id, loop_id, title }: Pick<Post, "post_id" | "loop_id" | "title">,
  known: MentionEntry[],
): Promise<MentionEntry[]> {
  const signal = AbortSignal.timeout(longestWait);
  // By its title the task is found quickly. Where somebody has changed that as well, it is among all others.
  for (const [q, limit] of [
    [title, "20"],
    ["", "500"],
  ] as const) {
    const query = new URLSearchParams({ loop_id: String(loop_id), done: "all", q, offset: "0", limit });
    const answer = await requestOrThrow<{ posts?: Post[] }>(`/tasks.json?${query}`, { signal }).catch(() => undefined);
    const task = recordsIn<Post>(answer?.posts).find((each) => looselyEqual(each.post_id, post_id));
    if (task?.content) return recordsIn<MentionEntry>(task.content.form.assigned_to?.value);
  }
  return known;
}
