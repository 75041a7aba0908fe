import type { Comment, Post } from "app/types/posts";

type Times = Pick<Comment | Post, "unix_created_timestamp" | "unix_edited_timestamp">;

const lastChange = ({ unix_edited_timestamp, unix_created_timestamp }: Partial<Times>) =>
  Number(unix_edited_timestamp || unix_created_timestamp || 0);

/** The member has not seen the post as it stands now. */
export const isUnread = (post: Partial<Post>) => Number(post.unix_last_viewed_timestamp ?? 0) < lastChange(post);

/** The member has seen it since its last change. */
export const isRead = (change: Partial<Times>, viewed: number | undefined) => Number(viewed ?? 0) > lastChange(change);

/** The first comment since the member was here, when he knows the post itself; else 0. */
export function firstNewComment(post: Partial<Post>): number {
  const viewed = post.unix_last_viewed_timestamp;
  if (!isRead(post, viewed)) return 0;
  const isNew = (comment: Comment) => comment.status !== "draft" && lastChange(comment) > Number(viewed);
  return post.comments?.find(isNew)?.comment_id ?? 0;
}
