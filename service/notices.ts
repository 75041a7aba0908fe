/*
 * Keeps the updates in members' inboxes: adds them, finds out who has to hear of a new task, and
 * marks them as read. The records are changed first; the event then only says that the count has
 * changed, and is sent after the answer.
 */
import { assigneesOf, concerns, isOfType } from "./answers.ts";
import { memberOf, type Request, tell } from "./http.ts";
import { nextId } from "./organisation.ts";
import type { MemberOrGroup, MemberRecord, NotificationRecord, PostRecord } from "./records.ts";
import { maySee } from "./rights.ts";

const inboxNews = { notification_reason: "read_inbox_notification" };

/** Puts an update about a post into a member's inbox. */
export function notify(
  c: Request,
  reader: MemberRecord,
  post: PostRecord,
  update: Pick<NotificationRecord, "type" | "from_user_id"> & Partial<NotificationRecord>,
): void {
  const { organisation, clock } = c.get("service");
  const notification_id = nextId(organisation.notifications);
  // The caller's values come last and replace the defaults, for example `comment_id` when the
  // update is about a comment.
  organisation.notifications.set(notification_id, {
    notification_id,
    user_id: reader.user_id,
    post_id: post.post_id,
    comment_id: 0,
    content_url: "",
    priority: "priority",
    hashtag: "",
    viewed: 0,
    created: clock.now(),
    message: "",
    ...update,
  });
  tell(c, reader, "notificationUpdateCount", inboxNews);
}

/** Tells those who have a task now and did not have it before. */
export function notifyAssignees(c: Request, post: PostRecord, before: MemberOrGroup[] = []): void {
  const { organisation } = c.get("service");
  const { user_id: from_user_id } = memberOf(c);
  if (post.status !== "visible" || !isOfType(organisation, post, "task")) return;
  for (const member of assigneesOf(organisation, post)) {
    // Whoever assigns a task to themselves is not told. With an empty `before`, as for a new post,
    // all other assignees count as new; after an edit, those whom the old list concerned are left
    // out.
    const isNew = member.user_id !== from_user_id && !concerns(member, before);
    if (isNew && maySee(organisation, member, post)) notify(c, member, post, { type: "task_assigned", from_user_id });
  }
}

/** Marks updates in the member's inbox as read: those about a post, or all. */
export function markNoticesRead(c: Request, member: MemberRecord, post?: PostRecord): void {
  const { notifications } = c.get("service").organisation;
  const unread = [...notifications.values()].filter(
    (notice) => notice.user_id === member.user_id && !notice.viewed && (!post || notice.post_id === post.post_id),
  );
  for (const notice of unread) notice.viewed = 1;
  // Nothing is sent if all was read before, so opening a post again causes no needless event.
  if (unread.length > 0) tell(c, member, "notificationUpdateCount", inboxNews);
}
