import { Model } from "app/_helpers/DataLayerOverride";
import type { Post as PostRecord } from "app/types/posts";
import jQuery from "jquery";

interface PostAttributes extends PostRecord {
  /** Whether the post is open in the right pane. */
  selected: boolean;
  /** The flag of the collection's filter. */
  filter: boolean | number;
}

/** The dates of a post whose record has not arrived yet: 1 January 2020, and never edited. */
const longAgo = "1577836800";
const longAgoEverywhere = Object.fromEntries(
  ["created_timestamp", "unix_created_timestamp", "last_comment_timestamp", "unix_last_comment_timestamp"].map(
    (name) => [name, longAgo],
  ),
);

export class Post extends Model<Partial<PostAttributes>> {
  static {
    Post.prototype.idAttribute = "post_id";
  }

  override urlRoot = () => (ZELTO.postEditView?.isPM ? "/private_posts" : "/posts");

  override defaults(): Partial<PostAttributes> {
    return {
      title: "",
      user_alias: "",
      user_avatar_src: "",
      folder_name: "",
      loop_name: "",
      display_user_name: "",
      comments: [],
      filter: false,
      comment_count: 0,
      ...longAgoEverywhere,
    };
  }

  markRead(): void {
    const { post_id, loop_id } = this.attributes;
    jQuery.ajax({ url: "/tracking_read_posts", method: "POST", data: { post_id, loop_id } });
  }

  /**
   * Call it when the member taps, and not on every change of the mark: an answer of the service changes the mark too,
   * and may be older than the tap.
   */
  saveBookmark(on = this.get("bookmarked") === "1"): JQuery.jqXHR {
    return this.setMark("bookmarks", on);
  }

  saveFollow(on = this.get("subscribed") === "1"): JQuery.jqXHR {
    return this.setMark("subscribed", on);
  }

  private setMark(mark: string, on: boolean): JQuery.jqXHR {
    return jQuery.ajax({ url: `/posts/${this.id}/${mark}/0`, method: on ? "PUT" : "DELETE" });
  }
}
