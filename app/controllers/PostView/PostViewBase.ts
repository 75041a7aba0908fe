import { type ScreenBody, screenBody } from "app/_classes/screenBody";
import { extendScreen, type Handlers, View } from "app/_classes/View";
import { listAddress } from "app/_collections/PostList/address";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { startRelativeTime } from "app/_helpers/DomLibrarySetup/relativeTime";
import { failureInPlace } from "app/_helpers/DomLibrarySetup/requests";
import { html, Markup } from "app/_helpers/html";
import { keepFocus } from "app/_helpers/keepFocus";
import { Latest } from "app/_helpers/Latest";
import { loadFailed } from "app/_helpers/loadFailed";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import { requestOrThrow } from "app/_helpers/request";
import { reasonFor } from "app/_helpers/ServiceError";
import { stopTweens, tween } from "app/_helpers/tween";
import { replaceHtml } from "app/_helpers/y/page";
import type { Post } from "app/_models/Post";
import type { ListAnswer } from "app/types/lists";
import type { PostContent, Post as PostRecord } from "app/types/posts";
import jQuery from "jquery";
import { isEmpty } from "underscore";
import type { Like } from "./page/data";
import { firstNewComment, isUnread } from "./reading";

type Id = number | string;
type Page = typeof import("./page");

/** Milliseconds. If the post takes longer to load, what a list has of it is shown meanwhile. */
const previewAfter = 200;

/** The statuses of refusals that another try would not change. */
const goneStatuses = [403, 404, 405, 410];

interface Answer {
  post_id?: Id;
  posts?: unknown;
  profiles?: unknown;
}

/** Without a record in the answer, the part that a list has would pass for the whole post, as if it had no comments. */
const hasRecord = (answer?: Answer | null) =>
  answer?.post_id !== undefined || recordsIn(answer?.posts ?? answer?.profiles).length > 0;

/**
 * Shows one post at a time, in the host's element. A host sets `box` and `model` and makes itself `ZELTO.postView`,
 * then calls `loadPost`, and fetches the model.
 */
export class PostViewBase extends View {
  static override extend = extendScreen;

  declare model: Post;
  /** The element in which the post is drawn. Each drawing replaces it. */
  box: HTMLElement | null = null;
  /** The kind of post: kinds can have templates of their own. */
  customName = "default";
  content?: PostContent;
  /** Whether the post is complete. Before that, only what a list has of it is shown. */
  fetched = false;
  render1st = false;
  /** The comment to scroll to after the next complete drawing, or 0. */
  scrollToCommmentNext: Id = 0;

  private preLoadTimer?: ReturnType<typeof setTimeout>;
  /** The post whose page is in the box, or will be drawn there next. */
  protected shown?: Post;
  /** The number of comments in the record that the page shows. Lists may have learnt of further ones since. */
  private commentCount = 0;
  /** When the last of them was written. */
  private lastComment = 0;
  /** Whether somebody has commented since the post was asked for. */
  private hasNewComments = false;
  /** Whether a comment of the member is on its way into the page. The service may count it already. */
  protected awaitsOwnComment = false;
  /** Why the post is missing, or shown in an older state. */
  private failure?: { text: string; retry: () => void; isGone?: boolean } | undefined;
  private readonly refreshing = new Latest();
  private readonly looking = new Latest();
  private actions?: InstanceType<Page["PostActions"]>;
  private readonly page: ScreenBody<Page> = screenBody(() => import("./page"), "first");

  override handlers(): Handlers {
    return { ...super.handlers(), "tap #postUpdater": this.loadUpdate };
  }

  /** The host's name, which decides what is offered beside the post. */
  get viewType(): string {
    return this.el.id;
  }

  get scroller(): JQuery {
    return this.$(".scrollablePadB").first();
  }

  /** With `isFetched` the post is complete and drawn at once, else when its record arrives. */
  loadPost(_postId: Id, isFetched = false): void {
    this.setup();
    this.nameWindow();
    if (isFetched) {
      this.fetchedUpdate();
    } else {
      this.awaitRecord();
      this.preLoadTimer = setTimeout(() => this.render(), previewAfter);
    }
    // The box may still be scrolling to a comment of the former post.
    for (const scroller of this.scroller) stopTweens(scroller, "scrollTop");
    this.scroller.scrollTop(0);
  }

  /** Fetches the post again. Until it arrives the page stays as it is, and a comment in progress is kept. */
  refresh(): void {
    this.awaitRecord();
    this.model.fetch({ signal: this.refreshing.next() });
  }

  /** Whether this post is on the screen, in this host. */
  shows(post: Post): boolean {
    return this.shown === post;
  }

  private awaitRecord(): void {
    this.hasNewComments = false;
    this.stopListening(this.model, "sync error");
    this.listenToOnce(this.model, "sync", (_post, answer, { xhr }) => {
      if (hasRecord(answer)) this.fetchedUpdate();
      else this.fail(xhr);
    });
    this.listenToOnce(this.model, "error", (_post, request) => this.fail(request));
  }

  protected setup(): void {
    clearTimeout(this.preLoadTimer);
    this.stopListening();
    if (this.shown !== this.model) {
      this.leavePost();
      // The former post's page stays until something of this post is drawn. A tap there would act on this post.
      for (const part of this.box?.children ?? []) (part as HTMLElement).inert = true;
    }
    this.shown = this.model;
    this.failure = undefined;
    this.fetched = false;
    this.awaitsOwnComment = false;
    this.render1st = false;
  }

  fetchedUpdate(): void {
    this.fetched = true;
    this.failure = undefined;
    clearTimeout(this.preLoadTimer);
    this.stopListening(this.model, "sync error");
    ZELTO.tweens.doneInfoLoading();
    this.nameWindow();
    this.awaitsOwnComment = false;
    this.commentCount = Number(this.model.get("comment_count"));
    this.lastComment = Number(this.model.get("unix_last_comment_timestamp"));
    this.scrollToCommmentNext ||= firstNewComment(this.model.attributes);
    this.render();
    // The record is newer than the row now. The list's next answer would find nothing to change.
    ZELTO.postListView.redrawRow(this.model);
  }

  /** A post that was opened by its address has no title yet. A post in a dialog does not change the window's title. */
  private nameWindow(): void {
    if (this.viewType === "postView") ZELTO.appRouter.setTitle(this.model.get("title") ?? "");
  }

  override render(): this {
    if (this.box) this.page.into(this.box, (page) => this.draw(page));
    return this;
  }

  private draw(page: Page): void {
    if (!this.box) return;
    this.beforeDrawing();
    const markup = this.markupOf(page);
    // The answer has arrived, and there is still nothing to show.
    if (!markup && this.fetched) this.failure = { text: reasonFor(200), retry: () => this.refresh() };
    const returnFocus = keepFocus(this.box);
    this.box = replaceHtml(this.box, markup, markup ? this.customName : "postAwaited");
    if (markup) this.finishDrawing(page);
    returnFocus();
    this.showFailure();
  }

  /** Empty while nothing is known of the post, or if its record cannot be drawn. */
  private markupOf({ drawPage }: Page): string {
    const { viewType, fetched: isComplete } = this;
    const { attributes } = this.model;
    if (isEmpty(attributes.content) && !(isComplete && attributes.form_id)) return "";
    this.customName = attributes.form_type_name || "default";
    this.content = { ...attributes.content, form: attributes.content?.form ?? {} } as PostContent;
    // The page gets a copy, because drawing a member's picture writes into the record.
    const post = { ...attributes, content: this.content } as PostRecord;
    try {
      return drawPage({ post, viewType, isComplete, funcs: this });
    } catch (failure) {
      console.warn("A post cannot be drawn", post.post_id, failure);
      return "";
    }
  }

  private finishDrawing({ markSearch, PostActions }: Page): void {
    if (!this.box) return;
    this.actions ??= new PostActions(this);
    this.box.classList.toggle("postUnread", isUnread(this.model.attributes));
    this.box.classList.toggle("postPreview", !this.fetched);
    this.box.querySelectorAll("time").forEach(startRelativeTime);
    markSearch(this.box, Number(this.model.get("post_id")));
    this.afterDrawing();
    if (!this.render1st) {
      this.render1st = true;
      ZELTO.hooks.trigger("render1st", "post");
    }
    if (!this.fetched) return;
    ZELTO.hooks.trigger("fetched", "post");
    if (this.scrollToCommmentNext) this.scrollToComment(this.scrollToCommmentNext);
    this.scrollToCommmentNext = 0;
    // The notice has gone with the former drawing, or it was too early for one.
    if (this.hasNewComments) void this.lookForComments();
  }

  protected fail(request: JQuery.jqXHR, retry = () => this.refresh()): void {
    clearTimeout(this.preLoadTimer);
    this.stopListening(this.model, "sync error");
    ZELTO.tweens.doneInfoLoading();
    this.failure = { text: failureInPlace(request), retry, isGone: goneStatuses.includes(request.status) };
    if (this.fetched) this.showFailure();
    else this.render();
  }

  /** Shows the failure at the top, or for a complete post above the reply box, where the member has just written. */
  private showFailure(): void {
    this.$(".postFailure").remove();
    if (!this.failure) return;
    const { text, retry, isGone } = this.failure;
    const notice = document.createElement("div");
    notice.className = "postFailure";
    const replyBox = this.fetched && this.$("#replyToPostBox").get(0);
    if (replyBox) replyBox.before(notice);
    else this.box?.prepend(notice);
    if (isGone) {
      loadFailed(notice, () => this.goBack(), text, "back_cancel");
      return;
    }
    const tryAgain = () => {
      notice.remove();
      this.failure = undefined;
      retry();
    };
    loadFailed(notice, tryAgain, text);
  }

  /** Leads to the list beside the post, or home if the post was the first thing to be opened. */
  protected goBack(): void {
    const { appRouter } = ZELTO;
    const isFirst = appRouter.placeAddress === `/${appRouter.current().fragment}`;
    appRouter.navigate(isFirst ? "/" : appRouter.placeAddress, { trigger: true, replace: true });
  }

  /** A value of the post by its field's name, for templates. What a template shows is not listed again among the fields. */
  getField(name: string): unknown {
    const entry = this.content?.form[name];
    if (!entry) return false;
    Object.assign(entry, { used: true });
    return entry.value;
  }

  /** The post's like control. */
  getLikes(): Markup {
    const { post_id = 0, liked_by_me, likes_total } = this.model.attributes;
    return this.likesTemplate({ id: post_id, type: "posts", liked_by_me: Number(liked_by_me ?? 0), likes_total });
  }

  likesTemplate(like: Like): Markup {
    return new Markup(render("likesTemplate", like));
  }

  /** Called when somebody has commented in a room. Without a room, it may have happened in any. */
  hearOfComments(room?: Id): void {
    // The room of a post that was opened by its address is known when the post arrives.
    const own = this.shown?.get("loop_id");
    if (!this.shown || (room && own && !looselyEqual(room, own))) return;
    this.hasNewComments = true;
    if (this.fetched) void this.lookForComments();
  }

  /**
   * Asks for the room's unread posts, which include every post with a new comment. The post itself cannot be asked for,
   * because the service would mark it as read.
   */
  private async lookForComments(): Promise<void> {
    const { shown } = this;
    const { loop_id = 0, loop_visibility } = shown?.attributes ?? {};
    const loopId = loop_visibility === "private_posts" ? "privatePosts" : loop_id;
    const list = { loopId, folderId: false, urlQuery: "", unreadOnly: 1, pageLimit: 30 } as const;
    const signal = this.looking.next();
    const answer = await requestOrThrow<ListAnswer>(listAddress(list, 0), { signal }).catch(() => undefined);
    // Meanwhile the member may have opened another post, or loaded the comments.
    if (!answer || this.shown !== shown || !this.hasNewComments || this.awaitsOwnComment) return;
    const fresh = recordsIn<PostRecord>(answer.posts).find(({ post_id }) => looselyEqual(post_id, shown?.id));
    // If one of the shown comments was deleted, the number alone would not tell of a new one.
    const isNewer = Number(fresh?.unix_last_comment_timestamp) > this.lastComment;
    const total = Math.max(Number(fresh?.comment_count ?? 0), this.commentCount + Number(isNewer));
    this.hasNewComments = total > this.commentCount;
    this.showPostUpdate(total);
  }

  /** Tells that there are more comments than those that are shown. */
  showPostUpdate(total: number): void {
    const count = total - this.commentCount;
    if (count <= 0) return;
    const icon = html`<i class="fa fa-refresh" aria-hidden="true"></i>`;
    const text = html`${count} new comment${count > 1 ? "s" : ""} ${icon}`;
    this.$("#postUpdater").remove();
    const notice = jQuery(String(html`<button type="button" id="postUpdater">${text}</button>`)).appendTo(
      this.box ?? [],
    );
    const [element] = notice;
    if (element) tween(element, 0.4, { opacity: [0, 1], bottom: [-50, 10, 0] });
  }

  loadUpdate(): void {
    // The focus must not go with the notice: the keys of a dialog work only while the focus is in it.
    this.$("#postTitle").attr("tabindex", -1).get(0)?.focus({ preventScroll: true });
    this.$("#postUpdater").remove();
    this.refresh();
  }

  // Plug-ins call these four, or put methods of their own before them.
  editPost(): void {
    this.actions?.editPost();
  }
  follow(isFollowed: boolean): Promise<boolean> | undefined {
    return this.actions?.follow(isFollowed);
  }
  showPrereqList(): void {
    this.actions?.showPrereqList();
  }
  showUnlockedPosts(entries: Parameters<InstanceType<Page["PostActions"]>["showUnlockedPosts"]>[0]): void {
    this.actions?.showUnlockedPosts(entries);
  }

  /** Called when the list comes into view in place of the post. */
  cleanUp(): void {
    if (this.viewType !== "postView") return;
    this.close();
  }

  /** Removes the post, and ends everything that would still draw it. */
  protected close(): void {
    clearTimeout(this.preLoadTimer);
    this.stopListening();
    this.page.giveUp();
    this.leavePost();
    this.shown = undefined;
    if (this.box) this.box = replaceHtml(this.box, "");
  }

  // Overridden by the mixins

  /** Called before another post is shown, or none. The page still shows the old one. */
  protected leavePost(): void {}
  protected beforeDrawing(): void {}
  protected afterDrawing(): void {}
  scrollToComment(_id: Id): void {}
  showRequirement(): void {}
  showTaskProgress(): void {}
}
