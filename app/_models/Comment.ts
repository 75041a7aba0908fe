/*
 * Describes a comment that is addressed under its post and starts out empty and unedited.
 */
import { Model } from "app/_helpers/DataLayerOverride";
import type { Comment as CommentRecord } from "app/types/posts";

/** A comment: written as `body`, read from `content.body`. */
export class Comment extends Model<Partial<CommentRecord>> {
  static {
    Comment.prototype.idAttribute = "comment_id";
  }

  override urlRoot = () => `/posts/${this.get("post_id")}/comments`;

  override defaults(): Partial<CommentRecord> {
    // Seconds, not milliseconds: 1700000000500 becomes 1700000001.
    return { body: "", unix_created_timestamp: Math.round(Date.now() / 1000), unix_edited_timestamp: 0 };
  }
}
