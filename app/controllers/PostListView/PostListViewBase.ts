import { View } from "app/_classes/View";
import type { ListPlace } from "app/_collections/PostList/address";
import { startRelativeTime } from "app/_helpers/DomLibrarySetup/relativeTime";
import { html, type Markup } from "app/_helpers/html";
import { keepFocus } from "app/_helpers/keepFocus";
import { loadFailed } from "app/_helpers/loadFailed";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { registerTemplates, render, renderKind } from "app/_helpers/render";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { writtenTime } from "app/_helpers/writtenTime";
import { DESKTOP, flags } from "app/_helpers/y/platform";
import type { Notification } from "app/_models/Notification";
import type { Post } from "app/_models/Post";
import generalSearchTemplate from "app/_templates/post-list/generalSearchTemplate.html?raw";
import loopSearchTemplate from "app/_templates/post-list/loopSearchTemplate.html?raw";
import memberSearchTemplate from "app/_templates/post-list/memberSearchTemplate.html?raw";
import notificationsHeaderTemplate from "app/_templates/post-list/notificationsHeaderTemplate.html?raw";
import postListHeaderTemplate from "app/_templates/post-list/postListHeaderTemplate.html?raw";
import postListHolderTemplate from "app/_templates/post-list/postListHolderTemplate.html?raw";
import searchHeaderTemplate from "app/_templates/post-list/searchHeaderTemplate.html?raw";
import { postListItemView } from "app/controllers/postListItemView";
import { isSortedByTime } from "app/controllers/roomRules";
import jQuery from "jquery";
import { dayMarkers, type Marker } from "./dayMarkers";
import { folderOptions } from "./folderOptions";
import "app/_css/post-list/header.css";
import "app/_css/post-list/rows.css";
import "app/_templates/post-list/rows";

registerTemplates({
  generalSearchTemplate,
  loopSearchTemplate,
  memberSearchTemplate,
  notificationsHeaderTemplate,
  postListHeaderTemplate,
  postListHolderTemplate,
  searchHeaderTemplate,
});

type Id = number | string;
export type Kind = ListPlace["loopId"];

/** The next page is requested when fewer pixels than this remain to be scrolled. */
const reserve = 2000;
/** How many rows are drawn at once. The browser lays them out together when they come near the view. */
const groupSize = 6;
/** Milliseconds after a failure during which scrolling does not request the page again. */
const pauseAfterFailure = 1000;
const rowHeight = 83;

/** Draws the list that the collection fetches: a header, pages of rows with a marker before each day, the end. */
export class PostListViewBase extends View {
  override readonly collection = ZELTO.postList;
  /** The scrolling element, and below it the signs that appear over the list. */
  readonly $list = jQuery("#postListScroll");
  readonly $pull = jQuery("#postRefreshList");
  readonly $pullI = jQuery("#postRefreshListIcon");
  readonly $updateEl = jQuery("#postListUpdates");
  /** The sign below the rows that more are being loaded. */
  loadDot = jQuery();
  postList = jQuery();

  /** What the list shows now: a room, or a kind of list. */
  lastListType: Kind | undefined;
  /** Whether the old rows stay until the first page of the new list replaces them. */
  replaceInnerHTMLNext = false;
  /** Whether this list distinguishes read and unread posts. */
  showUnreadButton: 0 | 1 = 0;
  /** 1 if the list shows a whole place, not a single folder. Only then new posts are announced above it. */
  onAllFolders: 0 | 1 = 0;
  /** 1 while the notice about new posts is shown. */
  updateNeeded: 0 | 1 = 0;
  /** Whether the last search showed the passages in which its words were found. The next search does the same. */
  searchHighlight: 0 | 1 = 1;
  inPull: 0 | 1 = 0;
  readonly profileRegex = new RegExp(`form_id_i=${ZELTO.appSettings?.profile_folder_id}(&|$)`);

  /** Which place and kind of list the header was drawn for. */
  private header = "";
  /** Chooses the markers of the pages that follow. */
  markerFor: ReturnType<typeof dayMarkers> | undefined;
  /** The time at which the next page could not be loaded. */
  private failedAt: number | undefined;

  constructor() {
    super({ el: "#postListViewContent" });
    this.listenTo(this.collection, "updating", () => ZELTO.tweens.loaderStart(this.$("#listRefreshing")));
    this.listenTo(this.collection, "updated", () => ZELTO.tweens.loaderStop(this.$("#listRefreshing"), true));
    this.listenTo(this.collection, "add-page", this.addPage);
    this.listenTo(this.collection, "done-loading", this.endList);
    this.listenTo(this.collection, "page-failed", this.showFailure);
    this.listenTo(ZELTO.hooks, "change:comment", () => setTimeout(() => this.collection.comeBack(), 1500));
    this.listenTo(ZELTO.posts, "change:bookmarked", this.toggleBookmark);
    this.listenTo(ZELTO.folders, "update", () => this.offerFolders());
    this.$list.on("scroll", () => this.scrollList());
    // In some browsers the scrolling element itself has the focus.
    this.$list.on("keydown", (event) => this.updownKeys(event));
    this.$list.on("panstart pandown panend", (event, gesture) => this.pullList(event.type, gesture?.deltaY ?? 0));
    this.$updateEl.on("tap", () => this.fetchNews());
  }

  // A new list

  /** Prepares a new list. Without a kind it is the same list again, because its stored first page was out of date. */
  newList(kind: Kind = this.collection.loopId): void {
    const place = ZELTO.appRouter.currentLoop;
    this.showUnreadButton = 0;
    this.showUpdateNotice(0);
    this.markerFor = this.hasDays(kind) ? dayMarkers() : undefined;

    const special = this.specialHeader(kind);
    const shown = special === undefined ? place : kind;
    // The headers of the inbox and of search results show which part of them is listed, as the address says it.
    const hasParts = ["searchResults", "notifications"].includes(String(place));
    const header = `${place} ${shown} ${hasParts ? ZELTO.appRouter.placeAddress : ""}`;
    this.replaceInnerHTMLNext = header === this.header;
    this.header = header;
    if (!this.replaceInnerHTMLNext) {
      this.$el.html((special ?? this.listHeader()) + render("postListHolderTemplate", { classes: "" }));
      this.$list.scrollTop(0);
      if (special === undefined) this.toggleListFilter(this.filterOf(place));
    }
    if (kind === "archived") this.$("#listFilter").css("display", "flex");
    this.lastListType = shown;
    this.prepareHolder(kind);
    this.offerUnread(kind);
    ZELTO.tweens.postListLoad();
    ZELTO.clientView.$postListLoading = this.$("#postListLoading").hide();
    ZELTO.hooks.trigger("listHeaderLoaded");
  }

  /** The header of search results, members, rooms, drafts and the inbox. Undefined for the posts of a place. */
  private specialHeader(kind: Kind): string | undefined {
    const { currentLoop: place, placeAddress: address } = ZELTO.appRouter;
    if (place === "searchResults") {
      const relevant = address.includes("adv_sort_relevance=1");
      const highlight = !address.includes("adv_no_highlight=1");
      this.searchHighlight = highlight ? 1 : 0;
      const hasTabs = !address.includes("adv_in_attach=1");
      const tabs = hasTabs ? render("searchHeaderTemplate", { relevant, highlight }) : "";
      return render("generalSearchTemplate") + tabs;
    }
    if (kind === "members") {
      const isPrivate = ZELTO.loops.get(place)?.get("visibility") === "private_posts";
      return render("memberSearchTemplate", { isPrivate, mayManage: userSettingsUtils.isAdminOfRoom(place) });
    }
    if (kind === "loops")
      return render("loopSearchTemplate", { isPublic: ZELTO.appRouter.getParameterByName("public") });
    // These posts are from many rooms, so the filters of the place before do not apply.
    if (kind === "prereqs") return "";
    if (place === "drafts") return render("generalSearchTemplate");
    if (place === "notifications") {
      const tabs = render("notificationsHeaderTemplate", { priority: !address.includes("detailed") });
      return this.listHeader() + tabs;
    }
    return undefined;
  }

  private listHeader(): string {
    return render("postListHeaderTemplate", { dropdownOptions: this.generateDropdownOptions() });
  }

  generateDropdownOptions(): Markup | "" {
    const room = Number(ZELTO.appRouter.currentLoop);
    return room > 0 ? folderOptions(room) : "";
  }

  /** Prepares the text for an empty list, and the sign that more rows are being loaded. */
  private prepareHolder(kind: Kind): void {
    const isSearch = kind === "searchResults" || ZELTO.appRouter.currentLoop === "searchResults";
    const all = html`<div>${t("no_unread")}</div><button type="button" id="emptyShowAllPosts" class="button">${t("view_all")}</button>`;
    const text = this.collection.unreadOnly ? String(all) : isSearch ? t("no_results") : "";
    this.$("#postListViewEmpty").hide().find("#postListViewEmptyText").html(text);
    this.$("#showAllPosts").hide();
    this.postList = this.$("#postList");
    this.clearFailure();
  }

  /** Removes the message about a failure, and renews the loading sign, which has faded out. */
  private clearFailure(): void {
    this.failedAt = undefined;
    this.$("#postListFailure").empty();
    this.$("#lazyDown").replaceWith('<div id="lazyDown"></div>');
    this.loadDot = this.$("#lazyDown");
  }

  // Rows

  /** Returns a function that draws a record with the template of its kind; see `renderKind`. */
  getTemplate(kind: string, name: string): (data: object) => string {
    return (data) => renderKind(kind, name, data);
  }

  private addPage(records: (Post | Notification)[], number: number): void {
    const page = document.createElement("div");
    page.className = "listPage";
    page.id = `listPage${number}`;
    const groups = this.groupsOf(records);
    const isFirst = number === 0;
    if (isFirst) page.append(...groups);
    else page.style.minHeight = `${records.length * rowHeight}px`;
    if (this.replaceInnerHTMLNext) {
      const list = jQuery('<div id="postList" role="list"></div>').append(page);
      const returnFocus = keepFocus(this.el);
      this.postList.replaceWith(list);
      returnFocus();
      this.postList = list;
      this.replaceInnerHTMLNext = false;
      this.$("#postListViewEmpty").hide();
    } else {
      this.postList.append(page);
    }
    this.postList.attr("class", String(this.lastListType));
    if (isFirst) this.endPage(page, number);
    else this.fillPage(page, groups, number);
  }

  /** Draws a further page one group at a time, so that scrolling stays smooth. Members see these rows only later. */
  private fillPage(page: HTMLElement, groups: Iterator<HTMLElement>, number: number): void {
    // Another list has replaced this one.
    if (!page.isConnected) return;
    const { done, value } = groups.next();
    if (done) {
      page.style.minHeight = "";
      this.endPage(page, number);
      return;
    }
    page.append(value);
    setTimeout(() => this.fillPage(page, groups, number), 16);
  }

  private endPage(page: HTMLElement, number: number): void {
    this.pageDrawn(page);
    if (number === 0) ZELTO.hooks.trigger("listPageLoaded", "first");
    ZELTO.hooks.trigger("listPageLoaded", number);
  }

  /** Draws rows with a marker before each day. All markers are chosen first: the next page may arrive meanwhile. */
  private groupsOf(records: (Post | Notification)[]): Generator<HTMLElement> {
    const markers = records.map((model) => this.markerAt(timeOf(model)));
    return (function* () {
      let marker: HTMLElement | undefined;
      for (let start = 0; start < records.length; start += groupSize) {
        const group = document.createElement("div");
        group.className = "rowGroup";
        for (const [i, model] of records.slice(start, start + groupSize).entries()) {
          marker = markers[start + i] ?? marker;
          const row = drawRow(model);
          if (!row?.hasChildNodes()) continue;
          if (marker) group.append(marker);
          marker = undefined;
          group.append(row);
        }
        yield group;
      }
    })();
  }

  /** The marker above a row of that time. It keeps the time, so that it can be chosen anew when a day has ended. */
  markerAt(time: number): HTMLElement | undefined {
    const marker = this.markerFor?.(time);
    if (marker === undefined) return undefined;
    const element = markerElement(marker);
    element.dataset.time = String(time);
    return element;
  }

  /** Called when rows have been drawn. Mixins override it to mark some of them. */
  pageDrawn(_page: HTMLElement): void {}

  /** Called for each key that is pressed in the list. `withRowActions` opens posts by the arrow keys. */
  updownKeys(_event: JQuery.TriggeredEvent): void {}

  /** Draws a post's row anew, in its place. The rows of the inbox are notifications, which stay as they are. */
  redrawRow(post: Post): void {
    if (ZELTO.appRouter.currentLoop === "notifications") return;
    const row = document.getElementById(`p${post.id}`);
    if (!row) return;
    const fresh = drawRow(post);
    if (!fresh) return;
    const returnFocus = keepFocus(row);
    row.replaceWith(fresh);
    returnFocus();
    this.pageDrawn(fresh);
  }

  private toggleBookmark(post: Post): void {
    this.$(`#pb${post.id}`).toggleClass("bookmarked", !looselyEqual(post.get("bookmarked"), 0));
  }

  private hasDays(kind: Kind): boolean {
    const { currentLoop: place, lastSearchParams } = ZELTO.appRouter;
    if (place === "bookmarks" || kind === "members" || kind === "loops") return false;
    if (place === "searchResults") {
      return !this.profileRegex.test(lastSearchParams) && lastSearchParams.indexOf("adv_sort_relevance") < 1;
    }
    const isRoomList = kind === false || looselyEqual(kind, place);
    return !(isRoomList && Number(place) > 0) || isSortedByTime({ ...ZELTO.loops.get(place)?.attributes });
  }

  // The end of the list, and more of it

  private endList(count: number): void {
    if (count > 0) {
      this.$("#showAllPosts").toggle(Boolean(this.collection.unreadOnly));
    } else {
      this.$(".listPage").remove();
      this.replaceInnerHTMLNext = false;
      this.$("#postListViewEmpty").fadeIn(200);
    }
    ZELTO.tweens.postListStopLoad();
  }

  /** Tells that a page could not be loaded. Rows above it stay, unless they belong to the list before. */
  private showFailure(reason?: string): void {
    if (this.replaceInnerHTMLNext) this.$(".listPage").remove();
    this.replaceInnerHTMLNext = false;
    this.failedAt = performance.now();
    ZELTO.tweens.loaderStop(this.$("#listRefreshing"), true);
    ZELTO.tweens.postListStopLoad();
    const [place] = this.$("#postListFailure");
    if (place) loadFailed(place, () => this.tryAgain(), reason);
  }

  private tryAgain(): void {
    this.clearFailure();
    ZELTO.tweens.postListLoad();
    this.collection.fetchPage();
  }

  scrollList(): void {
    const [list] = this.$list;
    if (!list || list.scrollHeight - list.scrollTop - list.clientHeight >= reserve) return;
    if (this.failedAt === undefined) this.collection.fetchPage();
    else if (performance.now() - this.failedAt > pauseAfterFailure) this.tryAgain();
  }

  // News

  showUpdateNotice(on: 0 | 1): void {
    if (on) {
      const icon = html`<i class="fa fa-refresh" aria-hidden="true"></i>`;
      const belowHeader = (this.postList.get(0)?.offsetTop ?? 0) + 8;
      this.$updateEl
        .html(String(html`${t("new_updates")}${icon}`))
        .css("top", belowHeader)
        .fadeIn(200);
    } else if (this.updateNeeded) {
      this.$updateEl.fadeOut(200);
    }
    this.updateNeeded = on;
  }

  /** Loads the new posts and scrolls to the newest one, wherever the member is in the list. */
  private fetchNews(): void {
    const events = "updated page-failed";
    const settle = () => {
      this.stopListening(this.collection, events, settle);
      // The rows are complete only a moment after the event.
      setTimeout(() => this.$(".postListItem[data-id]")[0]?.scrollIntoView({ block: "center" }));
    };
    this.listenTo(this.collection, events, settle);
    this.collection.refreshList();
    // The bar above the list counts the room's posts.
    if (Number(ZELTO.appRouter.currentLoop) > 0) ZELTO.loops.get(ZELTO.appRouter.currentLoop)?.fetch();
  }

  /** Loads the new posts that are announced, if the list is at its top. No screen calls it; kept for plug-ins. */
  appFocus(): void {
    if (this.updateNeeded && this.$list.scrollTop() === 0) this.collection.refreshList();
  }

  /** Pulling the list down from its upper edge fetches it anew. */
  private pullList(gesture: string, distance: number): void {
    const [indicator] = this.$pull;
    if (!indicator || flags.device === DESKTOP) return;
    if (gesture === "panstart") {
      this.inPull = this.$list.scrollTop() === 0 ? 1 : 0;
      if (this.inPull) this.$pull.css("top", -20).show();
    }
    if (!this.inPull || gesture === "panstart") return;
    if (gesture === "pandown") {
      this.$pull.css("top", Math.min(distance / 4 - 20, 8));
      return;
    }
    this.inPull = 0;
    if (distance <= 100) {
      tween(indicator, 0.2, { top: -20 });
      return;
    }
    ZELTO.tweens.loaderStart(this.$pullI);
    const settle = () => {
      this.stopListening(this.collection, "updated done-loading page-failed", settle);
      tween(indicator, 0.25, { top: -20 }, { onComplete: () => ZELTO.tweens.loaderKill(this.$pullI) });
    };
    this.collection.refreshList();
    // The sign that was pulled down already turns, so the one in the list is not needed.
    ZELTO.tweens.loaderStop(this.$("#listRefreshing"), true);
    this.listenTo(this.collection, "updated done-loading page-failed", settle);
  }

  // Overridden by `withFilters`

  toggleListFilter(_kind?: string): void {}
  offerUnread(_kind: Kind): void {}
  offerFolders(): void {}

  private filterOf(place: Id): string | undefined {
    if (looselyEqual(place, 0)) return "home";
    if (place === "privatePosts") return "pp";
    return Number(place) > 0 ? "loop" : undefined;
  }
}

/** Undefined if the record cannot be drawn, so that the other rows are shown all the same. */
export function drawRow(model: Post | Notification): HTMLElement | undefined {
  try {
    const row = new postListItemView({ model }).generateDOM();
    row.querySelectorAll("time.relativeTime").forEach(startRelativeTime);
    return row;
  } catch (failure) {
    console.warn("A row was left out", model.attributes, failure);
    return undefined;
  }
}

function timeOf(model: Post | Notification): number {
  const { unix_last_comment_timestamp, unix_created_timestamp, unix_timestamp_created } = model.attributes as Record<
    string,
    unknown
  >;
  return Number(unix_last_comment_timestamp || unix_created_timestamp || unix_timestamp_created);
}

const markerPhrases = ["before_this_week", "monday", "tuesday", "wednesday", "thursday", "friday", "saturday"];

function markerElement(marker: Marker): HTMLElement {
  const element = document.createElement("div");
  element.className = "dayMarker";
  if (marker === "today") {
    const time = writtenTime(Date.now() / 1000, "time");
    const updated = html`<span id="liUpdateTime">${t("updated")} ${time}</span>`;
    element.innerHTML = String(html`${t("today")} ${updated}`);
  } else {
    element.textContent = t(markerPhrases[marker] ?? "");
  }
  return element;
}
