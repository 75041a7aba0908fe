/*
 * Selects the comments of a post that a reader gets and turns each into the form for the client.
 * commentsOf decides which ones are sent and in which order, and presentComment decides how much
 * of one is shown. Both depend on the reader, so a result for one member must not be reused for
 * another.
 */
import type { Comment } from "../../app/types/posts.ts";
import { prohibitsComments } from "../answers.ts";
import type { Organisation } from "../organisation.ts";
import type { CommentRecord, MemberRecord, PostRecord } from "../records.ts";
import { atomsOf, presentAtoms } from "./atoms.ts";
import { presentPerson } from "./people.ts";

/**
 * Takes the place of an author who is not among the members. The comment is then sent with user_id
 * 0, not with the id that it has stored.
 */
const nobody = {
  user_id: 0,
  display_user_name: "",
  first_name: "",
  last_name: "",
  alias: "",
  user_alias: "",
  email: "",
  user_avatar_src: "",
  user_avatar_src_t: "",
};

export function presentComment(organisation: Organisation, reader: MemberRecord, comment: CommentRecord): Comment {
  const author = organisation.members.get(comment.user_id);
  const post = organisation.posts.get(comment.post_id);
  // Only the author gets the unsaved changes of a comment, and only for the author do these
  // changes make the attachments go out under both names.
  const isOwn = comment.user_id === reader.user_id;
  // The content of a deleted comment is not sent any more. Only its place in the thread remains.
  const body = comment.status === "deleted" ? "" : comment.body;
  const atoms = comment.status === "deleted" ? [] : atomsOf(organisation, comment.post_id, comment.comment_id);
  return {
    ...(author ? presentPerson(author) : nobody),
    comment_id: comment.comment_id,
    post_id: comment.post_id,
    parent_comment_id: comment.parent_comment_id,
    status: comment.status,
    content: { body },
    body,
    draft: isOwn && comment.draft ? { content: { ...comment.draft } } : null,
    loop_mention: comment.loop_mention,
    ...presentAtoms(atoms, comment.status === "draft", isOwn && comment.draft !== null),
    likes: { liked_by_me: comment.liked_by.has(reader.user_id) ? 1 : 0, likes_total: comment.liked_by.size },
    prohibit_comments: post && prohibitsComments(organisation, post) ? 1 : 0,
    unix_created_timestamp: comment.created,
    unix_edited_timestamp: comment.edited,
  };
}

/** The comments that the reader gets: each comment followed by its answers, oldest first. */
export function commentsOf(organisation: Organisation, reader: MemberRecord, post: PostRecord): CommentRecord[] {
  const all = [...organisation.comments.values()]
    .filter((comment) => comment.post_id === post.post_id)
    .filter((comment) => comment.status !== "draft" || comment.user_id === reader.user_id)
    .sort((one, other) => one.created - other.created);
  // Walks the thread depth first. With the comments 1 and 2 and a later answer 3 to comment 1, the
  // order is 1, 3, 2. Each level keeps the order by time from the sort above. An answer whose
  // parent was filtered out is not reached and so is not sent.
  const below = (parent: number): CommentRecord[] =>
    all
      .filter((comment) => comment.parent_comment_id === parent)
      .flatMap((comment) => [comment, ...below(comment.comment_id)]);
  // Comments directly under the post have the parent 0.
  return below(0);
}
