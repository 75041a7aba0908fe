import { Collection } from "app/_helpers/DataLayerOverride";
import { Comment } from "app/_models/Comment";

/** Comments that answers bring on their own. */
export class Comments extends Collection<Comment> {
  static {
    Comments.prototype.model = Comment;
    Comments.prototype.resource = "comments";
  }

  /** The post opened last. */
  currentPostId = 0;

  override url = () => `/posts/${this.currentPostId}/comments`;
}

declare global {
  interface Zelto {
    comments: Comments;
  }
}
