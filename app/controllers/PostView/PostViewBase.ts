import { type ScreenBody, screenBody } from "app/_classes/screenBody";
import { extendScreen, type Handlers, View } from "app/_classes/View";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { startRelativeTime } from "app/_helpers/DomLibrarySetup/relativeTime";
import { failureInPlace } from "app/_helpers/DomLibrarySetup/requests";
import { html, Markup } from "app/_helpers/html";
import { keepFocus } from "app/_helpers/keepFocus";
import { Latest } from "app/_helpers/Latest";
import { loadFailed } from "app/_helpers/loadFailed";
import { render } from "app/_helpers/render";
import { reasonFor } from "app/_helpers/ServiceError";
import { stopTweens, tween } from "app/_helpers/tween";
import { replaceHtml } from "app/_helpers/y/page";
import type { Post } from "app/_models/Post";
import type { PostContent, Post as PostRecord } from "app/types/posts";
import jQuery from "jquery";
import { isEmpty } from "underscore";
import type { Like } from "./page/data";
import { firstNewComment, isUnread } from "./reading";

type Id = number | string;
type Page = typeof import("./page");

/** What a list knows of a post shows when the post itself takes longer than this. */
const previewAfter = 200;

/** Refused for good: another try would end the same way. */
const goneStatuses = [403, 404, 405, 410];

interface Answer {
  post_id?: Id;
  posts?: unknown;
  profiles?: unknown;
}

/** Without one, what a list knows would look like all there is: a post without its comments. */
const hasRecord = (answer?: Answer | null) =>
  answer?.post_id !== undefined || recordsIn(answer?.posts ?? answer?.profiles).length > 0;

/**
 * One post at a time, in the host's own element. A host sets `box` and `model` and makes itself `ZELTO.postView`, then calls
 * `loadPost`, and fetches the model.
 */
export class PostViewBase extends View {
  static override extend = extendScreen;

  declare model: Post;
  /** Where the post is drawn. Each drawing brings another element. */
  box: HTMLElement | null = null;
  /** The kind of post: kinds can have templates of their own. */
  customName = "default";
  content?: PostContent;
  /** The post is complete. */
  fetched = false;
  render1st = false;
  /** Shown after the next complete drawing. */
  scrollToCommmentNext: Id = 0;

  private preLoadTimer?: ReturnType<typeof setTimeout>;
  /** Whose page stands in the box, or is to come there. */
  protected shown?: Post;
  /** Why the post is not there, or not as it is now. */
  private failure?: { text: string; retry: () => void; isGone?: boolean } | undefined;
  private readonly refreshing = new Latest();
  private readonly page: ScreenBody<Page> = screenBody(() => import("./page"), "first");

  override handlers(): Handlers {
    return { ...super.handlers(), "tap #postUpdater": this.loadUpdate };
  }

  /** The host's name: it decides what is offered beside the post. */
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
    // The way to a comment of the post before may still be going on.
    for (const scroller of this.scroller) stopTweens(scroller, "scrollTop");
    this.scroller.scrollTop(0);
  }

  /** Fetches the post that is shown once more. Until then it stays as it is, and so does what is being written. */
  refresh(): void {
    this.awaitRecord();
    this.model.fetch({ signal: this.refreshing.next() });
  }

  private awaitRecord(): void {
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
      // The page of the post before stands until something of this one is drawn. A tap there would act on this one.
      for (const part of this.box?.children ?? []) (part as HTMLElement).inert = true;
    }
    this.shown = this.model;
    this.failure = undefined;
    this.fetched = false;
    this.render1st = false;
  }

  fetchedUpdate(): void {
    this.fetched = true;
    this.failure = undefined;
    clearTimeout(this.preLoadTimer);
    this.stopListening(this.model, "sync error");
    ZELTO.tweens.doneInfoLoading();
    this.nameWindow();
    this.scrollToCommmentNext ||= firstNewComment(this.model.attributes);
    this.render();
  }

  /** Who comes by an address has no title yet. What a dialog covers keeps its own. */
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
    // The answer has come, and there is still nothing to show.
    if (!markup && this.fetched) this.failure = { text: reasonFor(200), retry: () => this.refresh() };
    const returnFocus = keepFocus(this.box);
    this.box = replaceHtml(this.box, markup, markup ? this.customName : "postAwaited");
    if (markup) this.finishDrawing(page);
    returnFocus();
    this.showFailure();
  }

  /** Empty while nobody knows anything of the post, and where its record is so odd that it cannot be drawn. */
  private markupOf({ drawPage }: Page): string {
    const { viewType, fetched: isComplete } = this;
    const { attributes } = this.model;
    if (isEmpty(attributes.content) && !(isComplete && attributes.form_id)) return "";
    this.customName = attributes.form_type_name || "default";
    this.content = { ...attributes.content, form: attributes.content?.form ?? {} } as PostContent;
    // Drawing a member's picture writes into the record.
    const post = { ...attributes, content: this.content } as PostRecord;
    try {
      return drawPage({ post, viewType, isComplete, funcs: this });
    } catch (failure) {
      console.warn("A post cannot be drawn", post.post_id, failure);
      return "";
    }
  }

  private finishDrawing({ markSearch }: Page): void {
    if (!this.box) return;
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
  }

  protected fail(request: JQuery.jqXHR, retry = () => this.refresh()): void {
    clearTimeout(this.preLoadTimer);
    this.stopListening(this.model, "sync error");
    ZELTO.tweens.doneInfoLoading();
    this.failure = { text: failureInPlace(request), retry, isGone: goneStatuses.includes(request.status) };
    if (this.fetched) this.showFailure();
    else this.render();
  }

  /** Above what a list knows of the post. Where all of it is there, the member has just written something below. */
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

  /** To the list beside the post, or home where the page began with this post. */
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

  /** Tells that there are more comments than those that are shown. */
  showPostUpdate(total: number): void {
    const count = total - Number(this.model.get("comment_count"));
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
    this.$("#postUpdater").remove();
    this.refresh();
  }

  /** The list has come into view. */
  cleanUp(): void {
    if (this.viewType !== "postView") return;
    this.close();
  }

  /** Nothing of the post is left, and nothing of it comes any more. */
  protected close(): void {
    clearTimeout(this.preLoadTimer);
    this.stopListening();
    this.page.giveUp();
    this.leavePost();
    this.shown = undefined;
    if (this.box) this.box = replaceHtml(this.box, "");
  }

  // What subjects of the page do

  /** Another post comes, or none. What stands in the page is still the old one. */
  protected leavePost(): void {}
  protected beforeDrawing(): void {}
  protected afterDrawing(): void {}
  scrollToComment(_id: Id): void {}
}
