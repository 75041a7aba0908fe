import { withReplyBox } from "./comments/withReplyBox";
import { withThread } from "./comments/withThread";
import { withAssignees } from "./fields/withAssignees";
import { withRequirements } from "./fields/withRequirements";
import { PostViewBase } from "./PostViewBase";
import { withContent } from "./postActions/withContent";
import { withLikes } from "./postActions/withLikes";
import { withMarks } from "./postActions/withMarks";
import { withMenu } from "./postActions/withMenu";
import { withReasons } from "./postActions/withReasons";
import { withReplies } from "./postActions/withReplies";
import { withAttachments } from "./postFrames/withAttachments";
import { withPostFrames } from "./postFrames/withPostFrames";
import { withPull } from "./withPull";

const withActions = (base: typeof PostViewBase) =>
  withReasons(withMarks(withLikes(withReplies(withMenu(withContent(base))))));

/** What members do with a post and its attachments. */
const withPost = (base: typeof PostViewBase) =>
  withActions(withRequirements(withAssignees(withAttachments(withPostFrames(withPull(base))))));

/** A post with all that is done in it. The right pane and a dialog show one each. */
export class PostView extends withReplyBox(withThread(withPost(PostViewBase))) {}

declare global {
  interface Zelto {
    /** Where a post was opened last. */
    postView?: PostView;
  }
}
