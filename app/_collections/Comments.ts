import { Collection } from "app/_helpers/DataLayerOverride";
import { Comment } from "app/_models/Comment";

/** Comments that are in answers as records of their own. */
export class Comments extends Collection<Comment> {
  static {
    Comments.prototype.model = Comment;
    Comments.prototype.resource = "comments";
  }

  /** The id of the post that was opened last. */
  currentPostId = 0;

  override url = () => `/posts/${this.currentPostId}/comments`;
}

declare global {
  interface Zelto {
    comments: Comments;
  }
}
