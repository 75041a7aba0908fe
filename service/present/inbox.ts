/*
 * Groups a member's notifications into rows and turns each row into one notification for the
 * client. presentNotification takes the first entry of a row as the latest, so the order that
 * inboxOf gives must be kept in between.
 */
import type { Notification } from "../../app/types/inbox.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord, NotificationRecord } from "../records.ts";

/**
 * This is also the key by which updates are grouped: without a content_url, all updates on post 12
 * meet under "/posts/12". An empty content_url falls back to the post as well.
 */
const addressOf = (notice: NotificationRecord) => notice.content_url || `/posts/${notice.post_id}`;

/** The rows of a member's inbox, newest first; each row holds all updates about the same thing, newest first. */
export function inboxOf(organisation: Organisation, member: MemberRecord): NotificationRecord[][] {
  const rows = new Map<string, NotificationRecord[]>();
  const own = [...organisation.notifications.values()].filter((notice) => notice.user_id === member.user_id);
  // Sorting before grouping gives both orders at once. A Map keeps its keys in the order of their
  // first insertion, so the row with the newest update comes first, and each row is filled from
  // new to old.
  for (const notice of own.sort((one, other) => other.created - one.created)) {
    const address = addressOf(notice);
    rows.set(address, [...(rows.get(address) ?? []), notice]);
  }
  return [...rows.values()];
}

/** A row shows its latest update; the others are counted. */
export function presentNotification(organisation: Organisation, updates: NotificationRecord[]): Notification {
  const [latest] = updates;
  // Rows from inboxOf pass this check, since a row is only made together with its first notice.
  if (!latest) throw new Error("A row of the inbox has at least one update");
  const post = organisation.posts.get(latest.post_id);
  // Post, room and sender may each be missing. The names below then become empty text, and a title
  // found nowhere becomes false.
  const room = post && organisation.rooms.get(post.loop_id);
  const from = organisation.members.get(latest.from_user_id);
  return {
    notification_id: latest.notification_id,
    ...(latest.post_id && { post_id: latest.post_id }),
    comment_id: latest.comment_id,
    content_url: addressOf(latest),
    content_title: latest.content_title ?? post?.title ?? false,
    loop_name: room?.visibility === "private_posts" ? "PM" : (room?.name ?? ""),
    folder_name: (post && organisation.folders.get(post.folder_id)?.name) ?? "",
    type: latest.type,
    priority: latest.priority,
    hashtag: latest.hashtag,
    viewed: latest.viewed,
    unread_count: updates.filter((update) => !update.viewed).length,
    total_count: updates.length,
    unix_timestamp_created: latest.created,
    from_user_id: latest.from_user_id,
    from_user_name: from?.display_user_name ?? "",
    from_user_avatar_src: from?.user_avatar_src ?? "",
    message: latest.message,
  };
}
