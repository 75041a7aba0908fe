import { Collection, type Model } from "app/_helpers/DataLayerOverride";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { failureInPlace } from "app/_helpers/DomLibrarySetup/requests";
import { html } from "app/_helpers/html";
import { Latest } from "app/_helpers/Latest";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import type { HomeHighlights, ListAnswer } from "app/types/lists";
import jQuery from "jquery";
import { isEqual } from "underscore";
import "app/_css/post-list/empty-list.css";
import { type ListPlace, listAddress } from "./address";

/** The cards above the posts of the home feed. */
interface Highlights {
  setHighlights(highlights: HomeHighlights): void;
  generateHighlightsHtml(): HTMLElement;
}

/** The fields that a row shows. If an answer has changed none of them, the row can stay as it is. */
const shownMarks = [
  ...["read", "comment_count", "edited_timestamp", "bookmarked", "last_comment_timestamp"],
  ...["viewed", "unread_count", "total_count", "folder_name", "loop_name"],
];

/** Whether the present answer has changed a row: records remember the changes of their last update. */
const hasChanged = (record: Model) => shownMarks.some((mark) => record.hasChanged(mark));

/** The fields above the list in which members type to filter posts, members or rooms. */
const wordsField = "#listQuickFilter, #memberAutoField, #loopAutoField";

const roomRoutes = ["loopListView", "folderListView", "tabView"];

/** The list of the middle pane: it fetches, page by page, and tells the list view what to draw. */
export class PostList extends Collection implements ListPlace {
  static {
    // The posts and notifications of a page are stored in the collections of that name.
    PostList.prototype.resource = "postList";
  }

  /** Makes the cards of the home feed. Set by the module that draws them, when it is loaded. */
  static Highlights?: new () => Highlights;

  loopId: ListPlace["loopId"] = 0;
  folderId: ListPlace["folderId"] = false;
  override urlQuery = "";
  unreadOnly: ListPlace["unreadOnly"] = 0;
  override pageLimit = 30;
  /** Where the next page begins. */
  override pageOffset = 0;
  curPage = 0;
  postPages: Model[][] = [];
  /** What the list holds: "i" with the id of a post, "n" with the id of a notification. */
  postIdLookup = new Set<string>();
  allLoaded: 0 | 1 = 0;
  fetching = false;
  /** The key for the next page of the inbox, as its last page gave it. */
  lastNotificationOffset: number | null = null;
  notificationCount = 0;
  /** The service's time when it sent the first page. */
  updateTime = 0;
  /** Whether the first page may have been under way already when there were news. */
  private mayMissNews = false;
  /** Where the page under way begins. */
  private begin = 0;
  /** Whether the service counts pages by their records. Then each further page begins with a record of the list. */
  private overlaps = true;
  /** Where a page began last that had to be asked for from further up, if that has brought nothing new yet. */
  private turned = Number.POSITIVE_INFINITY;
  /** First pages by address: a list that is opened again is shown at once. */
  cacheList: Record<string, Model[]> = {};
  cacheOn = false;
  cacheHit = false;
  highlights?: Highlights;
  /**
   * The cards of the home feed when it was shown last. They are drawn at once when it opens again, so that its rows do
   * not move.
   */
  private lastHighlights?: HomeHighlights;
  /** The route that started the list. When an answer arrives, the member may already be going elsewhere. */
  private route = "";
  private readonly latest = new Latest();

  /** Whether a list was shown since the page was loaded: the first screen may also be a chat or a dashboard. */
  get isStarted(): boolean {
    return this.route !== "";
  }

  override url = () => listAddress(this, this.begin);

  newList(
    loopId: ListPlace["loopId"],
    folderId: ListPlace["folderId"] = false,
    urlQuery: string | false = "",
    keepUnread: unknown = false,
  ): void {
    if (ZELTO.appRouter.keepsList) return;
    this.latest.end();
    if (!keepUnread) this.unreadOnly = 0;
    this.highlights = PostList.Highlights && new PostList.Highlights();
    this.fetching = false;
    ZELTO.postListView.newList(loopId);

    this.route = ZELTO.hooks.lastRoute;
    this.loopId = loopId;
    this.folderId = folderId;
    this.urlQuery = urlQuery || "";
    this.postIdLookup.clear();
    this.mayMissNews = false;
    this.postPages = [];
    this.curPage = 0;
    this.pageOffset = 0;
    this.overlaps = true;
    this.turned = Number.POSITIVE_INFINITY;
    this.allLoaded = 0;
    this.updateTime = 0;
    this.notificationCount = 0;
    this.lastNotificationOffset = null;
    this.cacheOn = !Number.isNaN(Number(loopId)) || /bookmarks|notifications/.test(String(loopId));
    this.cacheHit = this.cacheOn && this.cacheLoadPage();
    // Waits a moment, because a room may switch to another of its lists at once: then only that one is loaded.
    queueMicrotask(() => this.fetchPage());
  }

  refreshList(keepUnread?: unknown): void {
    const { route } = this;
    this.newList(this.loopId, this.folderId, this.urlQuery, keepUnread);
    this.route = route;
  }

  /** Called when the member returns from a row's post, or has commented. Further down, the rows stay in their place. */
  comeBack(): void {
    if (ZELTO.postListView.$list.scrollTop() === 0) this.refreshList(this.unreadOnly);
    else void this.lookForNews();
  }

  /** Shows what has come or gone since the first page was sent. Members who read on below are told of what has come. */
  async lookForNews(): Promise<void> {
    const { postPages } = this;
    this.mayMissNews = postPages.length === 0 && !this.allLoaded;
    if (this.mayMissNews) return;
    const parts = [requestOrThrow<ListAnswer>(listAddress(this, 0)), import("./news")] as const;
    const [answer, news] = await Promise.all(parts).catch(() => []);
    if (!news || postPages !== this.postPages) return;
    const firstPage = (postPages[0] ?? []).map(({ id }) => id);
    const { hasCome, hasGone } = news.compare(answer, {
      firstPage,
      keys: this.postIdLookup,
      isComplete: !!this.allLoaded,
    });
    const isAtTop = ZELTO.postListView.$list.scrollTop() === 0;
    // Posts that the member has just read stay among the unread ones until others come.
    if (isAtTop && (hasCome || (hasGone && !this.unreadOnly))) this.refreshList(this.unreadOnly);
    else if (hasCome) ZELTO.postListView.showUpdateNotice(1);
  }

  fetchPage(): void {
    if (this.allLoaded || this.fetching) return;
    this.fetching = true;
    this.begin = Math.max(0, this.pageOffset - Number(this.overlaps));
    this.fetch({
      signal: this.latest.next(),
      success: (_list, answer) => (answer ? this.receive(answer) : this.fail()),
      error: (request) => this.fail(failureInPlace(request)),
    });
  }

  /**
   * Posts leave a list when somebody reads, closes or moves them, in any window, and those after them move up. If a page
   * does not begin with a record of the list, it is asked for again from further up. Returns whether this is so.
   */
  private hasMovedUp(kind: "i" | "n", collection: Collection, [first]: Record<string, unknown>[]): boolean {
    const { begin, overlaps, turned } = this;
    // Going up a second time without anything new would never end.
    if (begin === 0 || !overlaps || begin >= turned) return false;
    const record = first && collection.get(collection.modelId(first));
    if (first && (!record || this.postIdLookup.has(kind + record.id))) return false;
    this.turned = begin;
    this.pageOffset = Math.max(0, begin - this.pageLimit);
    this.offerMore();
    return true;
  }

  /** Sets where the next page begins: behind this one, or where the service says. */
  private moveOn(page: Model[], length: number, key?: number | null): void {
    const end = this.begin + length;
    this.pageOffset = key || end;
    // A list of one record is complete: asking for it again would be in vain.
    this.overlaps = this.pageOffset === end && end > 1;
    if (page.length > 0) this.turned = Number.POSITIVE_INFINITY;
  }

  /** Tells of a failed page. The list has not ended: the same page can be asked for again. */
  private fail(reason?: string): void {
    this.fetching = false;
    this.trigger("page-failed", reason);
  }

  private receive(answer: ListAnswer): void {
    // A notice may tell of a post that this page has already, or of a newer one.
    if (this.curPage === 0 && ZELTO.postListView.updateNeeded) {
      ZELTO.postListView.showUpdateNotice(0);
      this.mayMissNews = true;
    }
    if (answer.posts) this.takePosts(answer, recordsIn(answer.posts));
    else if (answer.notifications) this.takeNotifications(answer, recordsIn(answer.notifications));
    else this.end();
    if (this.mayMissNews) void this.lookForNews();
    ZELTO.hooks.trigger("postList", `pageLoad-${this.loopId}`, answer);
  }

  private takePosts(answer: ListAnswer, posts: Record<string, unknown>[]): void {
    const { currentLoop } = ZELTO.appRouter;
    // Only the first page has them, and it may be asked for again.
    if (answer.saved_searches && currentLoop === "searchResults" && this.curPage === 0)
      ZELTO.savedSearch.showSaved(answer);
    if (answer.file_highlights) ZELTO.savedSearch.storeHighlights(answer);
    jQuery("#noListItem").remove();
    if (this.hasMovedUp("i", ZELTO.posts, posts)) return;
    const page = this.unlisted("i", ZELTO.posts, posts);
    this.moveOn(page, posts.length, answer.last_key);
    if (page.length === 0 && posts.length <= Math.min(this.begin, 1)) {
      this.showEmpty();
      this.end();
      return;
    }
    this.show(page, answer);
    if (answer.hfh) this.showHighlights(answer.hfh);
    this.offerMore();
  }

  private showHighlights(highlights: HomeHighlights): void {
    if (!this.highlights || !looselyEqual(ZELTO.appRouter.currentLoop, 0)) return;
    const shown = jQuery("#postList > .homeHighlights");
    if (shown.length > 0 && isEqual(highlights, this.lastHighlights)) return;
    shown.remove();
    this.lastHighlights = highlights;
    this.highlights.setHighlights(highlights);
    jQuery("#postList").prepend(jQuery(this.highlights.generateHighlightsHtml()).addClass("homeHighlights"));
  }

  private takeNotifications(answer: ListAnswer, notifications: Record<string, unknown>[]): void {
    const { last_key = null } = answer;
    if (this.hasMovedUp("n", ZELTO.notifications, notifications)) return;
    const page = this.unlisted("n", ZELTO.notifications, notifications);
    this.moveOn(page, notifications.length, last_key);
    if (notifications.length > 0) {
      this.show(page, answer);
      this.notificationCount += page.length;
    } else {
      this.showEmpty();
    }
    // The service may repeat its last key. Then there are further notifications only after a full page.
    const isNewKey = this.overlaps || last_key !== this.lastNotificationOffset;
    const goesOn = last_key !== null && (isNewKey || page.length === this.pageLimit);
    this.lastNotificationOffset = last_key;
    if (goesOn) this.offerMore();
    else this.end();
  }

  /**
   * The records of an answer that are not in the list yet: a record that moves between two pages arrives twice. Records
   * without an id are left out, so that they cannot spoil the whole list.
   */
  private unlisted(kind: "i" | "n", collection: Collection, records: Record<string, unknown>[]): Model[] {
    const { postIdLookup } = this;
    const models = records.flatMap((record) => collection.get(collection.modelId(record)) ?? []);
    return models.filter(({ id }) => !postIdLookup.has(kind + id) && postIdLookup.add(kind + id));
  }

  private show(page: Model[], { t = 0 }: ListAnswer): void {
    const isFirst = this.curPage === 0;
    if (!isFirst || !this.cacheOn || !this.cacheMatch(page)) this.trigger("add-page", page, this.curPage);
    if (isFirst) {
      this.trigger("updated");
      this.updateTime = t;
    }
    this.postPages.push(page);
    this.curPage++;
  }

  /**
   * Makes the list view check, once this page is drawn, whether the list fills the pane. If not, it asks for the next
   * page.
   */
  private offerMore(): void {
    this.fetching = false;
    setTimeout(() => ZELTO.postListView.$list.trigger("scroll"), 1);
  }

  /** Ends the list: there is no further page. */
  private end(): void {
    this.fetching = false;
    this.allLoaded = 1;
    const remembered = this.cacheList[this.cacheHash()]?.length ?? 0;
    this.trigger("done-loading", this.notificationCount || this.pageOffset || this.postIdLookup.size || remembered);
  }

  private showEmpty(): void {
    if (this.curPage === 0) {
      delete this.cacheList[this.cacheHash()];
      jQuery("#postList > .homeHighlights").remove();
    }
    const { route } = this;
    // For these lists the list view has already told that everything is read, or that nothing was found.
    if (this.unreadOnly || route === "searchResults") return;
    if (jQuery(wordsField).val()) {
      jQuery("#postListViewEmptyText").html(String(html`<div id="noListItem">${t("no_results")}</div>`));
      return;
    }
    const button = html`<button type="button" id="addContent" class="button">${t("create_post")}</button>`;
    const text = html`<div id="noListItem">${t("nothing_here_yet")}</div>`;
    jQuery("#postListViewEmptyText").html(`${text}${this.mayPost(route) ? button : ""}`);
  }

  private mayPost(route: string): boolean {
    if (this.loopId === "searchResults") return false;
    if (route === "privatePosts") return true;
    // Lists of a folder or of a kind of post belong to the open room.
    const room = Number(Number(this.loopId) > 0 ? this.loopId : ZELTO.loops.curLoopId);
    return room !== 0 && roomRoutes.includes(route) && ZELTO.userSettingsUtils.canPostInRoom(room) === 1;
  }

  cacheHash(): string {
    return listAddress(this, 0).replace(/[?=&/]/g, "_");
  }

  /** Draws the first page as it was when the list was shown last. */
  cacheLoadPage(): boolean {
    const page = this.cacheList[this.cacheHash()];
    if (!page) return false;
    this.trigger("updating");
    this.trigger("add-page", page, 0);
    if (this.lastHighlights) this.showHighlights(this.lastHighlights);
    return true;
  }

  /** Whether the page from the cache shows the same as the new one. If not, the list is emptied for the new page. */
  cacheMatch(page: Model[]): boolean {
    const key = this.cacheHash();
    const cached = this.cacheHit ? this.cacheList[key] : undefined;
    const isSame = page.length === cached?.length && page.every((record, index) => record === cached[index]);
    if (isSame && !page.some(hasChanged)) return true;
    if (cached) ZELTO.postListView.newList();
    this.cacheList[key] = page;
    return false;
  }
}

declare global {
  interface Zelto {
    postList: PostList;
  }
}
