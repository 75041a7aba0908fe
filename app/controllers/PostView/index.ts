import { withCommentAtoms } from "./comments/withCommentAtoms";
import { withReplyBox } from "./comments/withReplyBox";
import { withThread } from "./comments/withThread";
import { withAssignees } from "./fields/withAssignees";
import { PostViewBase } from "./PostViewBase";
import { withMarks } from "./postActions/withMarks";
import { withAttachments } from "./postFrames/withAttachments";
import { withPostFrames } from "./postFrames/withPostFrames";
import { withPull } from "./withPull";

/** What members do with a post and its attachments. */
const withPost = (base: typeof PostViewBase) =>
  withMarks(withAssignees(withAttachments(withPostFrames(withPull(base)))));

/** A post with all that is done in it. The right pane and a dialog show one each. */
export class PostView extends withReplyBox(withCommentAtoms(withThread(withPost(PostViewBase)))) {}

declare global {
  interface Zelto {
    /** Where a post was opened last. */
    postView?: PostView;
  }
}
