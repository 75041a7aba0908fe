import { Collection } from "app/_helpers/DataLayerOverride";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import { modalMsg } from "app/_helpers/y/feedback";
import { getFromTempStore, reload } from "app/_helpers/y/session";
import { Post } from "app/_models/Post";
import jQuery from "jquery";

type Id = number | string;

/** The parameters that tell the service which posts to mark as read, by the open list. */
function readType(list: unknown): string {
  const types: Record<string, string> = {
    notifications: "all_notifications",
    privatePosts: "all_private_posts",
    subscribedList: "all_subscribed",
  };
  if (Number(list) > 0) return `mark_all_viewed_in_loop&loop_id=${list}`;
  return types[String(list)] ?? "everything";
}

/** All posts that were in any answer. */
export class Posts extends Collection<Post> {
  static {
    Posts.prototype.model = Post;
    Posts.prototype.resource = "posts";
  }

  override parentResource = "";
  override pageLimit = 30;
  override pageOffset = 0;
  /** The post that is open in the right pane. */
  private selected?: Post;

  /** Opens a post in the right pane. `complete`: the present record can be drawn at once. */
  loadPost(which: Id | Post, complete = false): void {
    const post = this.get(which) ?? this.add({ post_id: Number(which) });
    if (post !== this.selected) {
      this.selected?.set("selected", false);
      // The service marks a post as read when it is fetched.
      post.set({ selected: true, read: 1 });
      this.selected = post;
    }
    ZELTO.rightPanePostView.start(post, complete);
    // The request ends when the member goes to another screen.
    post.fetch({ signal: whileHere() });
    ZELTO.comments.currentPostId = post.id as number;
  }

  setParentLoopForUrl(roomId: Id): void {
    this.parentResource = Number(roomId) > 0 ? `loops/${roomId}` : "";
  }

  markAllRead(): JQueryXHR {
    return jQuery.ajax({ url: `/tracking_read_posts?read_type=${readType(ZELTO.postList.loopId)}`, method: "POST" });
  }

  /**
   * "PUT" allows comments, "DELETE" prohibits them. The caller may have covered the page, so the cover is removed
   * afterwards.
   */
  changeCommentSecurity(postId: Id, method: "PUT" | "DELETE"): void {
    jQuery.ajax({
      url: `/posts/${postId}/comment_security`,
      method,
      dataType: "json",
      success: () => ZELTO.appRouter.navigate(`/posts/${postId}`, { trigger: true }),
      error: tellFailure,
      complete: () => modalMsg(),
    });
  }

  /** "POST" features a post, "DELETE" ends that. The page is reloaded, because any list may show the post. */
  featurePost(postId: Id, method: "POST" | "DELETE"): void {
    modalMsg("Saving...");
    jQuery.ajax({
      url: `/posts/${postId}/featured_posts`,
      method,
      dataType: "json",
      success: () => {
        const shellHome = getFromTempStore("brevantaNativeHome");
        if (!shellHome) return reload();
        const room = Number(ZELTO.postList.loopId);
        location.assign(`${shellHome}${room > 0 ? `?${encodeURIComponent(`/loops/${room}/posts`)}` : ""}`);
      },
      error: tellFailure,
      complete: () => modalMsg(),
    });
  }
}

declare global {
  interface Zelto {
    posts: Posts;
  }
}
