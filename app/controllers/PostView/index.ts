import { withReplyBox } from "./comments/withReplyBox";
import { withThread } from "./comments/withThread";
import { PostViewBase } from "./PostViewBase";
import { withMarks } from "./postActions/withMarks";
import { withPostFrames } from "./postFrames/withPostFrames";

/** A post with all that is done in it. The right pane and a dialog show one each. */
export class PostView extends withReplyBox(withThread(withMarks(withPostFrames(PostViewBase)))) {}

declare global {
  interface Zelto {
    /** Where a post was opened last. */
    postView?: PostView;
  }
}
