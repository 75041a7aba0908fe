import { withCommentAtoms } from "./comments/withCommentAtoms";
import { withReplyBox } from "./comments/withReplyBox";
import { withThread } from "./comments/withThread";
import { withAssignees } from "./fields/withAssignees";
import { withRequirements } from "./fields/withRequirements";
import { PostViewBase } from "./PostViewBase";
import { withAttachments } from "./postFrames/withAttachments";
import { withPostFrames } from "./postFrames/withPostFrames";
import { withProfile } from "./profilePage/withProfile";
import { withTaskProgress } from "./viewerInputs/withTaskProgress";
import { withPull } from "./withPull";

/** The content of a post. */
const Content = withRequirements(withAssignees(withAttachments(withPostFrames(withPull(PostViewBase)))));

/** A post with all that is done in it. The right pane and a dialog show one each. */
export class PostView extends withProfile(withReplyBox(withCommentAtoms(withThread(withTaskProgress(Content))))) {}

declare global {
  interface Zelto {
    /** The host in which a post was opened last. */
    postView?: PostView;
  }
}
