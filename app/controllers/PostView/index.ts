import { withCommentAtoms } from "./comments/withCommentAtoms";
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
import { withProfile } from "./profilePage/withProfile";
import { withAnswerLists } from "./viewerInputs/withAnswerLists";
import { withAnswers } from "./viewerInputs/withAnswers";
import { withManagement } from "./viewerInputs/withManagement";
import { withTaskProgress } from "./viewerInputs/withTaskProgress";
import { withPull } from "./withPull";

/** The content of a post. */
const Content = withRequirements(withAssignees(withAttachments(withPostFrames(withPull(PostViewBase)))));

/** What a post asks its readers, and their answers. */
const Questions = withManagement(withAnswerLists(withAnswers(withTaskProgress(Content))));

/** What members do with a post. */
const Actions = withReasons(withMarks(withLikes(withReplies(withMenu(withContent(Questions))))));

/** A post with all that is done in it. The right pane and a dialog show one each. */
export class PostView extends withProfile(withReplyBox(withCommentAtoms(withThread(Actions)))) {}

declare global {
  interface Zelto {
    /** The host in which a post was opened last. */
    postView?: PostView;
  }
}
