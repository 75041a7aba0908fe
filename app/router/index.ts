import { selectShownItem } from "app/_actions/menuActions";
import { hooks, tellListeners } from "app/_classes/Hooks";
import { history, Router } from "app/_helpers/DataLayerOverride";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { decodeEntities, decodeURIComponentSafe } from "app/_helpers/y/format";
import { flags, isInShell, MOBILE } from "app/_helpers/y/platform";
import { reload, tempStore } from "app/_helpers/y/session";
import { settings } from "app/settings";
import jQuery from "jquery";
import { closeTopmost } from "./closeTopmost";
import { fillInformation, keepsPlace, places, withoutList } from "./places";
import { getParameterByName } from "./query";
import { argumentsOf, pluginRoute, routes, toExpression } from "./routes";

type Id = number | string;

/** What opens beside the list and leaves it as it is. */
const besideList = ["viewPost", "memberProfile"];

/** The browser gives back what it has encoded, or decoded, by itself. */
const isSameAddress = (one: string, other = "-") => decodeURIComponentSafe(one) === decodeURIComponentSafe(other);

/**
 * Turns addresses into screens. Each one is announced on the event bus ("leave:home", "enter:viewPost") and then by
 * this object: "route:viewPost" draws the screen, "route" moves the panes. All of this happens before `navigate`
 * returns. If a handler navigates itself, that other screen is complete before the handler goes on.
 */
export class AppRouter extends Router {
  /** True until the page's first screen has been drawn. */
  initial = true;
  /** 1: the page is reloaded for the next screen. */
  silentReload: boolean | 0 | 1 = false;
  /** The level that a phone shows: 0 menu, 1 list, 2 post or information. */
  navLevel = 1;
  /** The address at which the latest call of `onNextChange` began to wait. */
  lastFragment: string | 0 = 0;

  /** The place that is shown: a room's id, 0 for home, or the name of another list. */
  currentLoop: Id = -1;
  /** The address at which the present list was opened. */
  placeAddress = "/";
  /**
   * True while the browser's Back leads from a post or a member to the list that is still beside it. Whatever would
   * begin this list anew leaves it, so that the member finds the place, the words and the folder of before.
   */
  keepsList = false;
  /** The address whose list is shown. Undefined while a room is fetched: until it is there, another list is shown. */
  listFragment: string | undefined;
  /** The name of the place; 0 until the room is known. */
  currentLoopName: string | 0 = "";
  /** The folder that is shown; 0 for all folders. */
  currentFolder: Id = -1;
  currentFolderName = "";
  /** The tab with which a room was opened. */
  currentTab = "";
  lastSearchQ = "";
  lastSearchParams = "";
  /** The attachments that the search found, by post and then by attachment. */
  lastFileHighlights: Record<string, Record<string, object>> = {};

  constructor() {
    super({ routes });
    this.route(pluginRoute, "plugins");
  }

  protected override _routeToRegExp(pattern: string): RegExp {
    return toExpression(pattern);
  }

  protected override _extractParameters(expression: RegExp, fragment: string): string[] {
    return argumentsOf(expression, fragment) as string[];
  }

  /** Plug-ins listen to routes too: one that fails keeps no screen from being drawn. */
  override trigger(event: string, ...values: unknown[]): this {
    tellListeners(this, event, values);
    return this;
  }

  /** Announces a route and runs its handler. If it returns false, the framework does not announce the route either. */
  override execute(callback: ((...values: string[]) => void) | undefined, values: string[], name: string): boolean {
    if (isInShell() && this.leaveStartPage()) return false;
    const isFromBeside = besideList.includes(hooks.lastRoute);
    hooks.route(name);
    const { fragment, isTravelling } = history;
    // The posts that fulfil a prerequisite are listed without an address.
    const isListed = isSameAddress(fragment, this.listFragment) && ZELTO.postList.loopId !== "prereqs";
    const isReturn = Boolean(isTravelling) && isFromBeside && isListed;
    if (!besideList.includes(name)) this.listFragment = fragment;
    if (isReturn) ZELTO.postList.comeBack();
    this.keepList(isReturn);
    callback?.apply(this, values);
    return true;
  }

  /** Sets `keepsList` for whatever shows the place now: the handlers of a route run a moment after `execute`. */
  keepList(isKept: boolean): void {
    this.keepsList = isKept;
    if (isKept) queueMicrotask(() => this.keepList(false));
  }

  /** Opens the screen that a restarted shell has named behind the address of its start page. */
  private leaveStartPage(): boolean {
    const [page = "", ...query] = history.fragment.split("?");
    if (!page.includes(settings.shellStartPage)) return false;
    // The address is stored without the screen, because the next start may name another one.
    const home = new URL(location.href);
    home.hash = page;
    tempStore("brevantaNativeHome", home.href);
    this.navigate(decodeURIComponentSafe(query.join("?")) || "/", { trigger: true, replace: true });
    return true;
  }

  /** Registers an address that shows the screen of another one. The address bar keeps the alias. */
  registerAlias(pattern: string | RegExp, target: string): void {
    this.route(pattern, "routeAlias", () => history.loadUrl(target));
  }

  /** The route of the current address, plug-ins and aliases aside. */
  current(): { route: string; fragment: string; params: (string | null)[] } {
    const { fragment } = history;
    const [pattern = "", route = ""] = Object.entries(routes).find(([each]) => toExpression(each).test(fragment)) ?? [];
    return { route, fragment, params: argumentsOf(toExpression(pattern), fragment) };
  }

  getParameterByName(name: string): string {
    return getParameterByName(name);
  }

  setTitle(text: string): void {
    const appName = ZELTO.appSettings?.app_name ?? "";
    document.title = text ? `${decodeEntities()(text)} - ${appName}` : appName;
  }

  /**
   * Calls back once the member goes elsewhere; with `anyEvent` also when they open the same address again. A screen
   * that wants to close then should call this a moment after it opened, when the events of its own opening are over.
   */
  onNextChange(callback: () => void, anyEvent = false): void {
    this.lastFragment = history.fragment;
    this.once("all", (event: string) => {
      // Signing out does not change the address. If it is refused, the member stays on the present screen.
      const isSigningOut = event === "route:logout" && history.fragment === this.lastFragment;
      if (isSigningOut) this.onNextChange(callback, anyEvent);
      else if (anyEvent || history.fragment !== this.lastFragment || event === "searchOpen") callback();
      else this.onNextChange(callback);
    });
  }

  /**
   * One step up on a phone: post, list, menu. The phone's own button first closes whatever covers them, and leaves the
   * app at the end; the header's button does neither.
   */
  navBackHandler(fromHeader = false): void {
    if (!fromHeader && closeTopmost()) return;
    if (flags.device !== MOBILE) return;
    this.navLevel -= 1;
    if (this.navLevel === 0) {
      ZELTO.tweens.onNav();
    } else if (this.navLevel > 0 || fromHeader) {
      if (this.navLevel < 0) jQuery("#postListLoading").hide();
      ZELTO.tweens.onList();
    } else {
      window.zelBridge.exitTheApp();
    }
  }

  reload(): void {
    reload();
  }

  /**
   * Shows a room, one of its folders, or another list by its name; 0 is home. The present room is loaded again only
   * with `force`.
   */
  moveToLoop(target: Id, folder: Id | false = false, force: boolean | 0 | 1 = false): void {
    this.placeAddress = `/${history.fragment}`;
    // A post may also choose the list beside it.
    this.listFragment = besideList.includes(hooks.lastRoute) ? undefined : history.fragment;
    this.enterPlace(target, folder, Boolean(force));
    fillInformation(target);
    ZELTO.store.dispatch(selectShownItem());
  }

  private enterPlace(target: Id, folder: Id | false, force: boolean): void {
    if (this.keepsList && !(Number(target) > 0)) {
      ZELTO.subHeader.bringTitleBack();
      return;
    }
    jQuery("#cogIcon, #headerIcon, #altSubHeaderMore").hide();
    jQuery("#searchTray").css("visibility", "visible");
    const enter = places[target];
    if (enter && !keepsPlace.includes(String(target))) this.resetLoopData();
    if (enter) enter();
    else ZELTO.subHeader.hideAlt();
    if (withoutList.includes(String(target))) return;

    const place = target === "mytraining" ? "training" : target;
    if (Number.isNaN(Number(place))) this.currentLoop = place;
    else this.enterRoom(place, folder, force);
    ZELTO.postList.newList(place, folder, target === "searchResults" && this.lastSearchParams.replace("?", "&"));
    ZELTO.postListView.setFolderFilter(folder);
  }

  private enterRoom(roomId: Id, folder: Id | false, force: boolean): void {
    ZELTO.folders.add(recordsIn(ZELTO.loops.get(roomId)?.get("folders")));
    this.currentFolder = folder || 0;
    if (looselyEqual(this.currentLoop, roomId) && !force) {
      ZELTO.subHeader.showSubscription();
      ZELTO.subHeader.bringTitleBack();
      return;
    }
    this.currentLoop = roomId;
    ZELTO.loops.loadLoop(roomId, folder);
    this.currentLoopName = ZELTO.loops.get(roomId)?.get("name") ?? 0;
  }

  /** Forgets the place, so that the next one counts as new. */
  resetLoopData(): void {
    this.currentLoop = -1;
    this.currentLoopName = "";
    this.currentFolder = -1;
    this.currentFolderName = "";
    if (!this.lastSearchQ) return;
    this.lastSearchQ = "";
    this.lastFileHighlights = {};
    hooks.trigger("searchQCleared", "searchResults");
  }
}

declare global {
  interface Zelto {
    appRouter: AppRouter;
  }
}
