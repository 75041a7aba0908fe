import type { Comment, Post } from "app/types/posts";

type Times = Pick<Comment | Post, "unix_created_timestamp" | "unix_edited_timestamp">;

const lastChange = ({ unix_edited_timestamp, unix_created_timestamp }: Partial<Times>) =>
  Number(unix_edited_timestamp || unix_created_timestamp || 0);

/** Whether the member has not seen the post in its present state. */
export const isUnread = (post: Partial<Post>) => Number(post.unix_last_viewed_timestamp ?? 0) < lastChange(post);

/** Whether the member has seen a post or comment since its last change. */
export const isRead = (change: Partial<Times>, viewed: number | undefined) => Number(viewed ?? 0) > lastChange(change);

/** The first comment since the member's last visit. 0 if there is none, or if the post itself is unread. */
export function firstNewComment(post: Partial<Post>): number {
  const viewed = post.unix_last_viewed_timestamp;
  if (!isRead(post, viewed)) return 0;
  const isNew = (comment: Comment) => comment.status !== "draft" && lastChange(comment) > Number(viewed);
  return post.comments?.find(isNew)?.comment_id ?? 0;
}
