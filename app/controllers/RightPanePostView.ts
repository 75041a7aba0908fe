import { id } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import { PostView } from "./PostView";

/** Shows posts in the right pane. */
export class RightPanePostView extends PostView {
  constructor() {
    super({ el: "#postView" });
  }

  /** `isFetched`: the post is complete. Else it is drawn when its record arrives. */
  start(post: Post, isFetched = false): void {
    this.box = id("postViewContent");
    this.model = post;
    ZELTO.postView = this;
    this.loadPost(post.id, isFetched);
  }

  /** In the place of a post, or of a member's page, that could not be had. */
  startFailed(post: Post, request: JQuery.jqXHR, retry: () => void): void {
    this.start(post);
    this.fail(request, retry);
  }

  /** A dialog over the pane has closed. If it showed the same post, that has changed here, too. */
  comeBack(post: Post): void {
    if (!this.shown) return;
    ZELTO.postView = this;
    if (post !== this.model) return;
    this.render();
    this.refresh();
  }
}

declare global {
  interface Zelto {
    rightPanePostView: RightPanePostView;
  }
}
