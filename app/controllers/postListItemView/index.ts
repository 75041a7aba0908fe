import { html, Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import { sanitize } from "app/_helpers/sanitize";
import { templateFuncs } from "app/_helpers/TemplateSetup";
import { t } from "app/_helpers/translator";
import { stripTags } from "app/_helpers/y/format";
import type { Notification } from "app/_models/Notification";
import type { Post } from "app/_models/Post";
import { concernsMember, fieldValue, type Row, RowDetails } from "./RowDetails";
import { RowParts } from "./RowParts";

/**
 * "/posts/7-Hello-World": only the number counts, the words are for those who read the address. Backslashes are left
 * out, because browsers turn them into slashes.
 */
export function postLink({ post_id, title }: Row): string {
  const words = stripTags(title).replace(/[^ \w[\]^`]/g, "");
  return `/posts/${post_id}-${words.replaceAll(" ", "-")}`;
}

/** Where a tap on the row leads: rooms and members have pages of their own. */
export function addressOfRow(row: HTMLElement): string {
  const room = row.querySelector<HTMLElement>(".loopListInner")?.dataset.viewUrl ?? "";
  return `${row.querySelector<HTMLElement>(".postListInner")?.dataset.href ?? row.dataset.href}${room}`;
}

/** Rooms of private messages are not listed, and in the home feed targeted posts only for those whom they name. */
function isListed(post: Row): boolean {
  if (post.title === "PM" && post.form_type_name === "loop") return false;
  const isAtHome = looselyEqual(ZELTO.appRouter.currentLoop, 0);
  return !isAtHome || post.form_type_name !== "targeted" || concernsMember(fieldValue(post, "targeted"));
}

function searchPassages({ search_highlight }: Row) {
  const isSearch = ZELTO.appRouter.currentLoop === "searchResults";
  if (!isSearch || !ZELTO.postListView.searchHighlight || !search_highlight?.length) return undefined;
  const items = search_highlight.map((passage) => html`<div class="searchHighlightItem">${sanitize(passage)}</div>`);
  return html`<div class="searchHighlightContainer"><div class="searchHighlightArrowTop"></div>${items}</div>`;
}

/** Rooms and members are neither read nor unread. */
const isForReading = ({ form_type_name = "" }: Row) => !["loop", "profile"].includes(form_type_name);

/** Tells screen readers what others see by the look of the row. */
const unreadWord = () => html`<span class="unreadWord onlyHeard">${t("unread")}</span>`;

/** A row of a list of posts, or of the list of notifications. */
export class postListItemView {
  private readonly model: Post | Notification;
  private readonly template: (data: object) => string;

  constructor({ model }: { model: Post | Notification }) {
    this.model = model;
    const lists: Record<string, string> = { notifications: "notification", realtime: "realtimeLoop" };
    const kind = lists[ZELTO.appRouter.currentLoop] ?? (model as Post).get("form_type_name") ?? "";
    this.template = ZELTO.postListView.getTemplate(kind, "ListItemTemplate");
  }

  /** Makes the element of the row. It is empty if the record is not to be listed. */
  generateDOM(): HTMLElement {
    const row = document.createElement("div");
    row.setAttribute("role", "listitem");
    if (ZELTO.appRouter.currentLoop === "notifications") this.fillNotice(row);
    else if (isListed(this.model.attributes as Row)) this.fillPost(row);
    return row;
  }

  private fillPost(row: HTMLElement): void {
    // Templates get a copy, because drawing the author's picture writes into the record.
    const post: Row = { ...(this.model as Post).attributes };
    const { post_id, read, featured_post } = post;
    const link = postLink(post);
    const passages = searchPassages(post);
    row.className = "postListItem";
    row.classList.toggle("postListRead", Boolean(read));
    row.classList.toggle("postListFeatured", Boolean(featured_post));
    row.classList.toggle("searchHighlightBlock", passages !== undefined);
    row.id = `p${post_id}`;
    Object.assign(row.dataset, { id: post_id, href: link });
    const data = { ...post, funcs: new templateFuncs(post), parts: new RowParts(post), details: new RowDetails(post) };
    const star =
      Boolean(featured_post) && html`<span class="featuredStar" role="img" aria-label="${t("featured")}">★</span>`;
    const state = html`${star}${isForReading(post) && unreadWord()}`;
    row.innerHTML = `${html`<a class="postListLink" href="${link}">${state}`}${this.template(data)}${passages ?? ""}</a>`;
    row.querySelector(".postListLink")?.setAttribute("href", addressOfRow(row));
  }

  private fillNotice(row: HTMLElement): void {
    const notice = (this.model as Notification).attributes;
    const { notification_id, content_url, comment_id, post_id, viewed, type } = notice;
    if (type === "") return;
    row.className = viewed ? "postListItem postListRead" : "postListItem";
    row.id = `p${post_id ?? `n${notification_id}`}`;
    Object.assign(row.dataset, { id: notification_id, href: content_url, comment_id });
    const data = { ...notice, funcs: new templateFuncs({}) };
    row.innerHTML = location.href.includes("detailed")
      ? render("notificationAllUpdatesWrapTemplate", {
          ...notice,
          updates: new Markup(render("notificationDetailTemplate", notice)),
        })
      : this.template(data);
    row.querySelector("a")?.insertAdjacentHTML("afterbegin", String(unreadWord()));
  }
}
