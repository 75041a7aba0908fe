import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { decodeEntities, stripTags } from "app/_helpers/y/format";
import { postThumb } from "app/_helpers/y/people";
import { richText } from "app/_helpers/y/richText";
import type { Row } from "./RowDetails";

const decode = decodeEntities();

/** What most rows share, as markup. Each part is made only where a template uses it. */
export class RowParts {
  private readonly post: Row;

  constructor(post: Row) {
    this.post = post;
  }

  get ribbon(): Markup {
    const { post_id, bookmarked } = this.post;
    const mark = Number(bookmarked) ? " bookmarked" : "";
    const name = t("bookmarks");
    return html`<i class="listBookmark fa fa-bookmark${mark}" id="pb${post_id}" role="img" aria-label="${name}"></i>`;
  }

  get picture(): Markup {
    return postThumb(this.post, 50, 50, "postListImg");
  }

  /** The post's room and folder. */
  get place(): Markup {
    const { loop_id, loop_name, folder_id, folder_name, status } = this.post;
    const archived = status === "archived" && html`<div class="postListArchivedBadge">${t("archived")}</div>`;
    const room = html`<span class="lt${loop_id}">${decode(loop_name)}</span>`;
    const folder = html`<span class="ft${folder_id}">${decode(folder_name)}</span>`;
    return html`<div class="postListCategory"><div class="postListCategoryInner">${room}<span>&nbsp;&raquo; </span>${folder}</div>${archived}</div>`;
  }

  /** The post's room and folder. Private messages have neither, and are marked as private. */
  get category(): Markup {
    if (this.post.loop_visibility !== "private_posts") return this.place;
    return html`<div class="postListCategory">${t("private_post")}</div>`;
  }

  /**
   * The title without its markup, and with names in place of the addresses of posts and rooms. If nothing is left of it,
   * another text that distinguishes the row.
   */
  get text(): string {
    return this.orElse(stripTags(richText(this.post.title)));
  }

  private orElse(text: string): string {
    const { title, user_alias, form_type_name } = this.post;
    if (text.trim()) return text;
    return title?.trim() || (form_type_name === "profile" && user_alias) || "…";
  }

  get title(): Markup {
    return html`<div class="postListTitle">${this.text}</div>`;
  }

  /** The name by which most templates call the title. */
  get richTitle(): Markup {
    return this.title;
  }

  get author(): Markup {
    return html`<div class="postListAlias">${this.post.display_user_name}</div>`;
  }

  get time(): Markup {
    const time = this.post.unix_last_comment_timestamp;
    return html`<time class="postListTime relativeTime" datetime="${time}"></time>`;
  }

  get comments(): Markup {
    const { post_id, comment_count = 0 } = this.post;
    const hidden = comment_count < 1 && html` hidden`;
    const number = html`<div class="commentNum" aria-hidden="true">${comment_count}</div>`;
    const words = t("comments_smart", { smart_count: Number(comment_count) });
    return html`<div class="commentCnt" id="commentsCntBox${post_id}"${hidden}>${number}<span class="onlyHeard">${words}</span></div>`;
  }
}
