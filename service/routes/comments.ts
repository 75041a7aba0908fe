import { prohibitsComments } from "../answers.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes, tell } from "../http.ts";
import { notify } from "../notices.ts";
import { nextId } from "../organisation.ts";
import { postNews } from "../postNews.ts";
import type { CommentRecord, MemberRecord, PostRecord } from "../records.ts";
import { isRoomAdministrator, maySee } from "../rights.ts";
import { plainText } from "../searchText.ts";
import { postOf } from "./posts.ts";

/** Why a comment comes into a member's inbox, if it does. */
function reasonFor(c: Request, reader: MemberRecord, post: PostRecord, comment: CommentRecord) {
  const answered = c.get("service").organisation.comments.get(comment.parent_comment_id);
  const words = plainText(comment.body)
    .toLowerCase()
    .split(/[^\p{L}\p{N}@._-]+/u);
  if (words.some((word) => word.replace(/[._-]+$/, "") === `@${reader.alias.toLowerCase()}`)) return "mentioned";
  if (answered?.user_id === reader.user_id) return "replied_to_comment";
  if (post.user_id === reader.user_id) return "replied_to_post";
  return comment.loop_mention ? "loop_mention" : undefined;
}

/** Marks the post as unread for everybody in the room who may read it, and notifies those whom the comment concerns. */
function announce(c: Request, post: PostRecord, comment: CommentRecord): void {
  const { organisation, clock } = c.get("service");
  post.last_comment = clock.now();
  for (const user_id of organisation.rooms.get(post.loop_id)?.members ?? []) {
    const reader = organisation.members.get(user_id);
    if (!reader || user_id === comment.user_id || !maySee(organisation, reader, post)) continue;
    post.unread_by.add(user_id);
    tell(c, reader, "notificationUpdateCount", postNews(organisation, post, "new_comment"));
    const type = reasonFor(c, reader, post, comment);
    const { comment_id, user_id: from_user_id } = comment;
    if (type) notify(c, reader, post, { type, comment_id, from_user_id, message: plainText(comment.body) });
  }
}

/** Whether the comment mentions the whole room, which only administrators can do. */
const mentionsAll = (c: Request, post: PostRecord, asked: unknown) =>
  Number(asked) && isRoomAdministrator(c.get("service").organisation, memberOf(c), post) ? 1 : 0;

/** A comment that the member may change: their own, or any in a room that they administer. */
function commentOf(c: Request): { comment: CommentRecord; post: PostRecord } {
  const { organisation } = c.get("service");
  const member = memberOf(c);
  const post = postOf(c);
  const comment = organisation.comments.get(numberOf(c, "comment"));
  allow(comment?.post_id === post.post_id && comment.status !== "deleted");
  allow(comment.user_id === member.user_id || isRoomAdministrator(organisation, member, post));
  return { comment, post };
}

export const comments = routes((app) => {
  app.post("/posts/:post/comments", (c) => {
    const { organisation, clock } = c.get("service");
    const member = memberOf(c);
    const post = postOf(c);
    if (prohibitsComments(organisation, post)) refuse(400, "This post takes no comments.");
    const { body = "", status, parent_comment_id, loop_mention } = c.get("body");
    const comment: CommentRecord = {
      comment_id: nextId(organisation.comments),
      post_id: post.post_id,
      parent_comment_id: Number(parent_comment_id ?? 0),
      user_id: member.user_id,
      status: status === "visible" ? "visible" : "draft",
      body: String(body),
      draft: null,
      loop_mention: mentionsAll(c, post, loop_mention),
      liked_by: new Set(),
      created: clock.now(),
      edited: 0,
    };
    organisation.comments.set(comment.comment_id, comment);
    if (comment.status === "visible") announce(c, post, comment);
    return c.json({ comment_id: comment.comment_id });
  });

  /** An edit of a published comment is stored as a draft until its author publishes it. */
  app.patch("/posts/:post/comments/:comment", (c) => {
    const { clock } = c.get("service");
    const { comment, post } = commentOf(c);
    const { status } = c.get("body");
    const body = String(c.get("body").body ?? comment.body);
    // The comment was published meanwhile, so it cannot be saved as a draft any more.
    if (comment.status === "visible" && status === "draft") refuse(506, "This comment has already been saved.");
    if (comment.status === "visible" && status !== "visible") {
      comment.draft = { body };
      return c.json({});
    }
    comment.body = body;
    comment.draft = null;
    if (comment.status === "visible") {
      comment.edited = clock.now();
      return c.json({});
    }
    // Until the comment is published, its author may still move it or mention the whole room.
    const { parent_comment_id, loop_mention } = c.get("body");
    comment.parent_comment_id = Number(parent_comment_id ?? comment.parent_comment_id);
    comment.loop_mention = mentionsAll(c, post, loop_mention);
    if (status === "visible") {
      comment.status = "visible";
      announce(c, post, comment);
    }
    return c.json({});
  });

  /** A deleted comment that others may have read keeps its place and its answers. A draft disappears. */
  app.delete("/posts/:post/comments/:comment", (c) => {
    const { comment } = commentOf(c);
    if (comment.status === "draft") c.get("service").organisation.comments.delete(comment.comment_id);
    else comment.status = "deleted";
    return c.json({});
  });
});
