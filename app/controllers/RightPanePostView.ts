import { id } from "app/_helpers/y/feedback";
import type { Post } from "app/_models/Post";
import { PostView } from "./PostView";

/** Shows posts in the right pane. */
export class RightPanePostView extends PostView {
  constructor() {
    super({ el: "#postView" });
  }

  /** Shows a post. Unless `isFetched` is set, the post is incomplete, and is drawn when its record arrives. */
  start(post: Post, isFetched = false): void {
    this.box = id("postViewContent");
    this.model = post;
    ZELTO.postView = this;
    this.loadPost(post.id, isFetched);
  }

  /** Shows a message in place of a post or member page that could not be loaded. */
  startFailed(post: Post, request: JQuery.jqXHR, retry: () => void): void {
    this.start(post);
    this.fail(request, retry);
  }

  /**
   * Called when a dialog over the pane closes. If the dialog showed the same post, it may have changed and is drawn
   * anew.
   */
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
