import { selectShownItem } from "app/_actions/menuActions";
import { hooks } from "app/_classes/Hooks";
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

/**
 * Turns addresses into screens. Each one is announced on the event bus ("leave:home", "enter:viewPost") and then by
 * this object: "route:viewPost" draws the screen, "route" moves the panes. All of it happens within `navigate`; what a
 * handler navigates to is done before the handler goes on.
 */
export class AppRouter extends Router {
  /** Until the page's first screen has been drawn. */
  initial = true;
  /** 1: the next screen comes with a new page. */
  silentReload: boolean | 0 | 1 = false;
  /** How deep a phone is in: 0 menu, 1 list, 2 post or information. */
  navLevel = 1;
  /** Where the latest wait for another address began. */
  lastFragment: string | 0 = 0;

  /** The room's id, 0 at home, or the name of another list. */
  currentLoop: Id = -1;
  /** Where the list that is shown was opened. */
  placeAddress = "/";
  /** 0 until the room is known. */
  currentLoopName: string | 0 = "";
  /** 0: all folders. */
  currentFolder: Id = -1;
  currentFolderName = "";
  /** The tab that a room was opened with. */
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

  /** False keeps the route from being announced. */
  override execute(callback: ((...values: string[]) => void) | undefined, values: string[], name: string): boolean {
    if (isInShell() && this.leaveStartPage()) return false;
    hooks.route(name);
    callback?.apply(this, values);
    return true;
  }

  /** A shell that starts anew can name the screen to open behind its start page. */
  private leaveStartPage(): boolean {
    const [page = "", ...query] = history.fragment.split("?");
    if (!page.includes(settings.shellStartPage)) return false;
    // Without the screen: whoever comes back to this address may name another one.
    const home = new URL(location.href);
    home.hash = page;
    tempStore("brevantaNativeHome", home.href);
    this.navigate(decodeURIComponentSafe(query.join("?")) || "/", { trigger: true, replace: true });
    return true;
  }

  /** An address that shows another one's screen. It stays in the address bar. */
  registerAlias(pattern: string, target: string): void {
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
   * Calls back once the member goes elsewhere; with `anyEvent` also when he opens the same address again. Whatever is to
   * close then arms this a moment after it opened: the events of its own opening are still to come.
   */
  onNextChange(callback: () => void, anyEvent = false): void {
    this.lastFragment = history.fragment;
    this.once("all", (event: string) => {
      // Signing out by hand is no change of the address: when it is refused, the member stays where he is.
      const isSigningOut = event === "route:logout" && history.fragment === this.lastFragment;
      if (isSigningOut) this.onNextChange(callback, anyEvent);
      else if (anyEvent || history.fragment !== this.lastFragment || event === "searchOpen") callback();
      else this.onNextChange(callback);
    });
  }

  /**
   * One step up on a phone: post, list, menu. The phone's own button first closes what lies over them, and leaves the app
   * in the end; the header's does neither.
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
   * Points the frame at a room, at one of its folders, or at another list by its name; 0 is home. The room that is
   * current loads again only with `force`.
   */
  moveToLoop(target: Id, folder: Id | false = false, force: boolean | 0 | 1 = false): void {
    this.placeAddress = `/${history.fragment}`;
    this.enterPlace(target, folder, Boolean(force));
    fillInformation(target);
    ZELTO.store.dispatch(selectShownItem());
  }

  private enterPlace(target: Id, folder: Id | false, force: boolean): void {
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
