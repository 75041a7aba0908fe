import type { Desk, Kind } from "app/_classes/Manuscript/Desk";
import { Desks } from "app/_classes/Manuscript/Desks";
import type { Saving, Seen, Sheet } from "app/_classes/Manuscript/Manuscript";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { patientRequest } from "app/_helpers/patientRequest";
import { isRefusal, ServiceError } from "app/_helpers/ServiceError";
import { stripTags } from "app/_helpers/y/format";
import { Comment } from "app/_models/Comment";
import { isBlank } from "app/adapters/richTextEditor";
import type { Flag } from "app/types/flags";
import type { Comment as CommentRecord, Post } from "app/types/posts";

/** A comment as it stands in the reply box. */
export interface CommentWords extends Pick<CommentRecord, "post_id" | "body" | "parent_comment_id"> {
  loop_mention: Flag;
  /** Who writes it, for new comments. */
  author: Partial<Pick<CommentRecord, "user_id" | "display_user_name" | "user_avatar_src">>;
}

export type CommentDesk = Desk<CommentWords>;

/** Without its markup. A comment without a text may have no `content` at all. */
const textOf = (body = "") => stripTags(body).trim();

async function send({ words, isPublic }: Saving<CommentWords>, sheet: Sheet<CommentWords>): Promise<number> {
  const { author, ...record } = words;
  const { post_id, ...changes } = record;
  const { id } = sheet;
  const comments = `/posts/${post_id}/comments`;
  // "edit_draft": others go on reading the published text.
  const unpublished = sheet.isPublic ? "edit_draft" : "draft";
  const status = isPublic ? "visible" : unpublished;
  if (id !== undefined) {
    await patientRequest("PATCH", `${comments}/${id}`, { ...changes, status, comment_id: id });
    return id;
  }
  const whole = { ...new Comment().toJSON(), ...author, ...record, status };
  const answer = await patientRequest<Partial<CommentRecord> | undefined>("POST", comments, whole);
  // The service has accepted the comment, but has not told its id.
  if (!answer?.comment_id) throw new ServiceError("", 200);
  return answer.comment_id;
}

async function read({ words, author }: Sheet<CommentWords>): Promise<Seen[]> {
  try {
    const { t = 0, posts } = await patientRequest<{ t?: number; posts: Post[] }>("GET", `/posts/${words.post_id}`);
    const now = Date.now();
    const comments = posts[0]?.comments;
    if (!comments) throw new ServiceError("", 200);
    const own = comments.filter(
      ({ user_id, status }) => looselyEqual(user_id, author) && ["draft", "visible"].includes(status),
    );
    return own.map(({ comment_id: id, status, content, draft, unix_created_timestamp }) => ({
      ...{ id, isPublic: status === "visible" },
      text: textOf(draft?.content?.body ?? content?.body),
      publicText: status === "visible" ? textOf(content?.body) : undefined,
      // The service counts whole seconds, by its own clock.
      created: now + (unix_created_timestamp - t + 1) * 1000,
    }));
  } catch (failure) {
    // The post is gone, and its comments with it.
    if (isRefusal(failure)) return [];
    throw failure;
  }
}

const kind: Kind<CommentWords> = {
  textOf: ({ body }) => textOf(body),
  isSame: (one, other) =>
    one.body === other.body &&
    looselyEqual(one.parent_comment_id, other.parent_comment_id) &&
    looselyEqual(one.loop_mention, other.loop_mention),
  isEmpty: ({ body }) => isBlank(body),
  goesOnAsEdit: false,
  firstAfter: 5000,
  thenEvery: 5000,
  send,
  read,
};

/** The comments that are written in this page. */
export const commentDesks = new Desks("comments", kind);
