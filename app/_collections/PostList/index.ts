import { Collection, type Model } from "app/_helpers/DataLayerOverride";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { failureInPlace } from "app/_helpers/DomLibrarySetup/requests";
import { html } from "app/_helpers/html";
import { Latest } from "app/_helpers/Latest";
import { looselyEqual } from "app/_helpers/looselyEqual";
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

/** What a row shows of its record. When the answer has changed none of it, the row can stay. */
const shownMarks = [
  ...["read", "comment_count", "edited_timestamp", "bookmarked", "last_comment_timestamp"],
  ...["viewed", "unread_count", "total_count"],
];

/** Records keep what was changed when they were merged last, that is by the answer that is read now. */
const hasChanged = (record: Model) => shownMarks.some((mark) => record.hasChanged(mark));

/** Where members type what the list is to show: posts, members or rooms. */
const wordsField = "#listQuickFilter, #memberAutoField, #loopAutoField";

const roomRoutes = ["loopListView", "folderListView", "tabView"];

/** The list of the middle pane: it fetches, page by page, and tells the list view what to draw. */
export class PostList extends Collection implements ListPlace {
  static {
    // The posts and notifications of a page go into the collections of that name.
    PostList.prototype.resource = "postList";
  }

  /** Makes the cards of the home feed. Their screen says how, when it loads. */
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
  /** Posts as "i" and their id, notifications as "n" and theirs. */
  postIdLookup = new Set<string>();
  allLoaded: 0 | 1 = 0;
  fetching = false;
  /** Where the last page of the inbox said that the next one begins. */
  lastNotificationOffset: number | null = null;
  notificationCount = 0;
  /** The service's time of the first page. */
  updateTime = 0;
  /** First pages by address: a list that is opened again stands at once. */
  cacheList: Record<string, Model[]> = {};
  cacheOn = false;
  cacheHit = false;
  highlights?: Highlights;
  /** What waited for the member when the home feed was there last: its rows stay where they are when it opens again. */
  private lastHighlights?: HomeHighlights;
  /** The route that started the list. By the time that an answer comes the member may be on his way elsewhere. */
  private route = "";
  private readonly latest = new Latest();

  /** Whether the list pane shows a list, or has had one: a page can begin in a chat or on a dashboard. */
  get isStarted(): boolean {
    return this.route !== "";
  }

  override url = () => listAddress(this, this.pageOffset);

  newList(
    loopId: ListPlace["loopId"],
    folderId: ListPlace["folderId"] = false,
    urlQuery: string | false = "",
    keepUnread: unknown = false,
  ): void {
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
    this.postPages = [];
    this.curPage = 0;
    this.pageOffset = 0;
    this.allLoaded = 0;
    this.updateTime = 0;
    this.notificationCount = 0;
    this.lastNotificationOffset = null;
    this.cacheOn = !Number.isNaN(Number(loopId)) || /bookmarks|notifications/.test(String(loopId));
    this.cacheHit = this.cacheOn && this.cacheLoadPage();
    // A room may go on to another of its lists at once: then only that one is asked for.
    queueMicrotask(() => this.fetchPage());
  }

  refreshList(keepUnread?: unknown): void {
    const { route } = this;
    this.newList(this.loopId, this.folderId, this.urlQuery, keepUnread);
    this.route = route;
  }

  fetchPage(): void {
    if (this.allLoaded || this.fetching) return;
    this.fetching = true;
    this.fetch({
      signal: this.latest.next(),
      success: (_list, answer) => (answer ? this.receive(answer) : this.fail()),
      error: (request) => this.fail(failureInPlace(request)),
    });
  }

  /** No end: the same page can be asked for again. */
  private fail(reason?: string): void {
    this.fetching = false;
    this.trigger("page-failed", reason);
  }

  private receive(answer: ListAnswer): void {
    if (answer.posts) this.takePosts(answer, recordsIn(answer.posts));
    else if (answer.notifications) this.takeNotifications(answer, recordsIn(answer.notifications));
    else this.end();
    ZELTO.hooks.trigger("postList", `pageLoad-${this.loopId}`, answer);
  }

  private takePosts(answer: ListAnswer, posts: Record<string, unknown>[]): void {
    const { currentLoop } = ZELTO.appRouter;
    if (answer.saved_searches && currentLoop === "searchResults") ZELTO.savedSearch.showSaved(answer);
    if (answer.file_highlights) ZELTO.savedSearch.storeHighlights(answer);
    jQuery("#noListItem").remove();
    if (posts.length === 0) {
      this.showEmpty();
      this.end();
      return;
    }
    this.show(this.unlisted("i", ZELTO.posts, posts), answer);
    this.pageOffset = answer.last_key || this.pageOffset + posts.length;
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
    const page = this.unlisted("n", ZELTO.notifications, notifications);
    if (notifications.length > 0) {
      this.show(page, answer);
      this.pageOffset = last_key ?? this.pageOffset;
      this.notificationCount += page.length;
    } else {
      this.showEmpty();
    }
    // The service may repeat its last key: only a full page of news goes on then.
    const goesOn = last_key !== null && (last_key !== this.lastNotificationOffset || page.length === this.pageLimit);
    this.lastNotificationOffset = last_key;
    if (goesOn) this.offerMore();
    else this.end();
  }

  /**
   * What an answer brings, without what the list holds already: records that move between two pages come twice. One
   * without an id is left out, not the list with it.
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

  /** The list view asks for the next page while the list does not fill the pane, once this one is drawn. */
  private offerMore(): void {
    this.fetching = false;
    setTimeout(() => ZELTO.postListView.$list.trigger("scroll"), 1);
  }

  /** Nothing more to come. */
  private end(): void {
    this.fetching = false;
    this.allLoaded = 1;
    const remembered = this.cacheList[this.cacheHash()]?.length ?? 0;
    this.trigger("done-loading", this.notificationCount || this.pageOffset || remembered);
  }

  private showEmpty(): void {
    if (this.curPage === 0) {
      delete this.cacheList[this.cacheHash()];
      jQuery("#postList > .homeHighlights").remove();
    }
    const { route } = this;
    // There the list view has said already that everything is read, or that nothing was found.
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

  /** Draws the first page as it was the last time. */
  cacheLoadPage(): boolean {
    const page = this.cacheList[this.cacheHash()];
    if (!page) return false;
    this.trigger("updating");
    this.trigger("add-page", page, 0);
    if (this.lastHighlights) this.showHighlights(this.lastHighlights);
    return true;
  }

  /** Whether the page that was drawn from the cache still says the same as the fresh one, which else takes its place. */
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
