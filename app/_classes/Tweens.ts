import { glide, type Place } from "app/_helpers/glide";
import { t } from "app/_helpers/translator";
import { type Tween, tween } from "app/_helpers/tween";
import { DESKTOP, flags, MOBILE, TABLET } from "app/_helpers/y/platform";
import jQuery from "jquery";

/** An element, or a set, of which the first element counts. */
type Target = Element | JQuery;

/** The whole menu is 280 px wide; 57 px of it are always visible. */
const menuTravel = 223;
/** Width of the list that stays visible beside a phone's menu, in pixels. */
const stripBesideMenu = 50;

const pane = (id: string) => document.getElementById(id);
const first = (target: Target) => jQuery(target as HTMLElement).get(0);
const withClass = (name: string) => document.querySelectorAll<HTMLElement>(`.${name}`);

function display(value: string, ...ids: string[]): void {
  for (const id of ids) pane(id)?.style.setProperty("display", value);
}

function makeVisible(...ids: string[]): void {
  for (const id of ids) pane(id)?.style.setProperty("visibility", "visible");
}

function setWidth(pixels: number, ...ids: string[]): void {
  for (const id of ids) pane(id)?.style.setProperty("width", `${pixels}px`);
}

/** Lets the style sheets set the width of panes: they follow a phone that is turned. */
function fillWindow(...ids: string[]): void {
  for (const id of ids) pane(id)?.style.removeProperty("width");
}

function putBack(...ids: string[]): void {
  for (const id of ids) move(id, 0, { x: 0 });
}

function move(id: string, seconds: number, place: Place, done?: () => void): void {
  const element = pane(id);
  if (element) glide(element, seconds, place, done);
}

/** The header's toggle opens the menu from a list, and goes back from everything else. */
function showToggle(icon: "bars" | "chevron-left"): void {
  pane("headerNavButton")?.setAttribute("class", `fa fa-${icon}`);
  const key = icon === "bars" ? "expand" : "back_cancel";
  pane("headerNavToggle")?.setAttribute("aria-label", t(key));
}

const isPhone = () => flags.device === MOBILE;
const shownWidth = () => ZELTO.appView?.width ?? innerWidth;

/** The shade over the list while a phone's menu is open. A tap on it closes the menu. */
const listShade = () => ZELTO.clientView.$postListLoading;

/** Makes a pane reachable for the keyboard, or not if another pane covers it. */
function reach(id: string, isInReach: boolean): void {
  const element = pane(id);
  if (element) element.inert = !isInReach;
}

/** Lets the keyboard reach only the pane in front on a phone. The menu is one of the panes. */
function reachFront(state: "onNav" | "onList" | "onPost" | "onInfo" | false): void {
  reach("navWrapper", !state || state === "onNav");
  reach("mainPanel", state !== "onNav");
  reach("postListView", !state || state === "onList");
  display(state === "onNav" ? "block" : "none", "menuShade");
}

const turning = (transforms: string[], seconds: number) =>
  [{ transform: transforms }, { duration: seconds * 1000, iterations: Number.POSITIVE_INFINITY }] as const;

const spin = turning(["rotate(0deg)", "rotate(360deg)"], 1);
const flip = turning(["perspective(200px) rotateY(0deg)", "perspective(200px) rotateY(360deg)"], 3);

/**
 * Moves the panes of the frame and keeps their state: the arrangement for phones, tablets or desktops, the state of the
 * menu, and the loaders. Panes move as a whole, never by a new layout.
 */
export const zeltoTweens = {
  /** Factor of all durations. */
  speed: 1,
  inited: 0 as 0 | 1,
  navCollapsed: true,
  /** 1 while the menu is held open. */
  navFreeze: 0 as 0 | 1,
  /** The pane in front on a phone. */
  mobileState: false as false | "onNav" | "onList" | "onPost" | "onInfo",
  /** Spinners by the id of their element. */
  loaderTweens: {} as Record<string, Animation>,
  postListTween: undefined as Animation | undefined,
  trainingListTween: undefined as Animation | undefined,
  trainingListFrame: 0,
  /** The last switch that was animated; its `completed` says whether it has ended. */
  toggleState: false as false | Tween,

  init(): void {
    if (this.inited) return;
    this.inited = 1;
    ZELTO.routeTweens.init();
    ZELTO.appRouter.listenTo(ZELTO.hooks, "navCollapse:tweens", () => this.navInitWidth());
  },

  // Arrangements

  toMobile(): void {
    // The phone shell reports every change of the size: only a tablet that was turned needs a new arrangement.
    if (flags.isNative && isPhone()) return;
    this.arrange(MOBILE);
    // Not every route decides which pane a phone shows.
    if (this.mobileState) return;
    if (pane("postView")?.style.zIndex === "15") this.onPost();
    else this.onList();
  },

  toDesktop(): void {
    this.arrange(DESKTOP);
  },

  toTablet(): void {
    // The window's size also changes when a keyboard appears: open panes have to stay open then.
    if (pane("client")?.classList.contains("tablet")) return;
    this.arrange(TABLET);
  },

  /** Shows every pane at its own place. Then the current route brings the right one to the front. */
  arrange(device: typeof MOBILE | typeof TABLET | typeof DESKTOP): void {
    flags.device = device;
    this.init();
    this.mobileState = false;
    this.navCollapsed = true;
    pane("client")?.classList.toggle("tablet", device === TABLET);
    makeVisible("navWrapper", "postView", "infoView", "postListView", "widePluginView", "searchTray");
    display("block", "postView", "infoView");
    putBack("postView", "infoView", "postListView", "widePluginView", "headerBar", "mainPanel");
    if (device === MOBILE) fillWindow("headerBarSection", "postView", "infoView", "widePluginView");
    this.fixOpacity();
    listShade().hide();
    reachFront(false);
    ZELTO.routeTweens.runLast();
  },

  // The menu, where it slides out from under the main panel

  /** Called after every change of the window's size. */
  navInit(): void {
    if (isPhone()) {
      // On a phone that was turned, menu and list share another width.
      if (this.mobileState === "onNav") this.onNav();
      return;
    }
    if (this.navFreeze) this.navExpand(true);
    this.navInitWidth();
    ZELTO.hooks.trigger("navInit", "tweens");
    this.fixOpacity();
  },

  /** Posts, information and the bar above them end where the window ends. */
  navInitWidth(): void {
    const leftOf = (id: string) => pane(id)?.getBoundingClientRect().left ?? 0;
    setWidth(innerWidth - leftOf("postView"), "postView", "infoView");
    setWidth(innerWidth - leftOf("headerBarSection"), "headerBarSection");
  },

  fixOpacity(): void {
    move("mainPanel", 0, { opacity: 1 });
  },

  navExpand(jump?: unknown): void {
    if (isPhone()) {
      this.onNav();
      return;
    }
    this.navCollapsed = false;
    for (const arrow of withClass("navArrow")) glide(arrow, this.speed, { opacity: 1 });
    move("mainPanel", jump ? 0 : this.speed / 4, { x: menuTravel, opacity: 0.8 }, () => {
      if (this.navFreeze) this.fixOpacity();
      ZELTO.hooks.trigger("navExpand", "tweens");
    });
  },

  navCollapse(_?: unknown): void {
    if (this.navFreeze || isPhone() || this.navCollapsed) return;
    for (const arrow of withClass("navArrow")) glide(arrow, this.speed / 2, { opacity: 0.35 });
    this.navCollapsed = true;
    move("mainPanel", this.speed / 4, { x: 0, opacity: 1 }, () => ZELTO.hooks.trigger("navCollapse", "tweens"));
  },

  navSelectMoveTo(entry: Target): void {
    jQuery(".navSelected").removeClass("navSelected");
    jQuery(".fa-trayIcon").css("color", "#999999");
    jQuery(".navLink").css("color", "#FFFFFF");
    jQuery(entry as Element).addClass("navSelected");
    ZELTO.appView?.navView.adjustIconColor();
  },

  // The member's level in the navigation, and the pane in front on a phone

  onNav(): void {
    ZELTO.appRouter.navLevel = 0;
    if (!isPhone()) return;
    pane("searchTray")?.style.setProperty("visibility", "hidden");
    display("block", "navWrapper");
    const width = shownWidth();
    const menuWidth = pane("navView")?.offsetWidth ?? 0;
    const x = width - Math.max(width - menuWidth, stripBesideMenu);
    move("mainPanel", 0.2 * this.speed, { x }, () => {
      display("none", "postView", "infoView");
      listShade().show();
    });
    pane("menuShade")?.style.setProperty("left", `${x}px`);
    reachFront("onNav");
    this.mobileState = "onNav";
  },

  onList(): void {
    ZELTO.appRouter.navLevel = 1;
    ZELTO.postView?.cleanUp();
    showToggle("bars");
    if (!isPhone()) return;
    const before = this.mobileState;
    this.mobileState = "onList";
    reachFront("onList");
    display("none", "infoView");
    if (before === "onNav") {
      listShade().hide();
      move("mainPanel", 0.2 * this.speed, { x: 0 }, () => makeVisible("searchTray"));
    } else {
      makeVisible("postListView");
      // Only a post slides away; other panes disappear at once.
      const seconds = before === "onPost" ? 0.2 * this.speed : 0;
      move("postView", seconds, { x: shownWidth() + 1 }, () => display("none", "postView"));
    }
  },

  onPost(): void {
    this.bringForward("onPost", "postView", ZELTO.routeTweens.postUp);
  },

  onInfo(): void {
    this.bringForward("onInfo", "infoView", ZELTO.routeTweens.infoUp);
    document.querySelector("#infoView .scrollablePadB")?.scrollTo(0, 0);
  },

  bringForward(state: "onPost" | "onInfo", id: string, raise: () => void): void {
    ZELTO.appRouter.navLevel = 2;
    if (!isPhone()) return;
    raise();
    showToggle("chevron-left");
    display("block", id);
    makeVisible("mainPanel", "searchTray", id);
    listShade().hide();
    putBack("mainPanel", id);
    reachFront(state);
    this.mobileState = state;
  },

  // Loaders

  loaderStart(loader: Target): void {
    const element = first(loader);
    if (!element) return;
    this.loaderKill(element);
    jQuery(element).css("visibility", "visible").show();
    this.loaderTweens[element.id] = element.animate(...spin);
    glide(element, 1, { opacity: 1 });
  },

  loaderStop(loader: Target, hide?: unknown): void {
    this.loaderKill(loader);
    if (hide) jQuery(loader as Element).hide();
    else jQuery(loader as Element).slideUp();
  },

  loaderKill(loader: Target): void {
    const id = first(loader)?.id;
    if (id === undefined) return;
    this.loaderTweens[id]?.cancel();
    delete this.loaderTweens[id];
  },

  /** Shows the loader over posts and information. Its layer says whether it is shown. */
  infoLoading(): void {
    jQuery("#postLoading").stop(true).css("z-index", 20).fadeTo(200, 1);
    this.loaderStart(jQuery("#commentsLoading"));
  },

  doneInfoLoading(): void {
    const veil = jQuery("#postLoading");
    if (veil.css("z-index") !== "20") return;
    veil.stop(true).fadeOut(100, () => {
      veil.css("z-index", 2);
      this.loaderKill(jQuery("#commentsLoading"));
    });
  },

  postListLoad(): void {
    this.postListLoadKill();
    const dot = first(ZELTO.postListView.loadDot);
    this.postListTween = dot?.animate(...flip);
  },

  postListStopLoad(): void {
    const dot = first(ZELTO.postListView.loadDot);
    const turning = this.postListTween;
    if (!dot) return;
    glide(dot, 0.5, { opacity: 0 }, () => {
      // The next list may have begun to load meanwhile.
      if (this.postListTween === turning) this.postListLoadKill();
    });
  },

  postListLoadKill(): void {
    this.postListTween?.cancel();
    this.postListTween = undefined;
  },

  /**
   * Waits for the next frame: the list draws its loading sign after the same change of the store that led to this call.
   */
  trainingListLoad(): void {
    this.trainingListLoadKill();
    this.trainingListFrame = requestAnimationFrame(() => {
      this.trainingListTween = pane("fetchingMore")?.animate(...flip);
    });
  },

  trainingListLoadKill(): void {
    cancelAnimationFrame(this.trainingListFrame);
    this.trainingListTween?.cancel();
    this.trainingListTween = undefined;
  },

  // Small things

  /** Turns a switch over and returns whether it is on now. */
  toggleSwitch(toggle: Target, onPosition = 21, _?: unknown): boolean {
    const element = first(toggle);
    if (!element) return false;
    const isOn = !element.classList.contains("on");
    const knob = element.querySelector(".toggleSwitchKnob");
    if (knob) tween(knob, 0.2, { left: isOn ? onPosition : -2 }, { ease: "inOutQuad" });
    const colours = isOn
      ? { backgroundColor: "#4BD865", borderColor: "#4BD865" }
      : { backgroundColor: "#FFFFFF", borderColor: "#E2E2E2" };
    const onComplete = () => element.classList.toggle("on", isOn);
    this.toggleState = tween(element, 0.23, colours, { ease: "inOutQuad", onComplete });
    return isOn;
  },

  newFadeIn(): void {
    for (const element of withClass("fadeIn")) {
      const { opacity } = getComputedStyle(element);
      element.classList.remove("fadeIn");
      element.animate({ opacity: [opacity, getComputedStyle(element).opacity] }, 500 * this.speed);
    }
  },
};

declare global {
  interface Zelto {
    tweens: typeof zeltoTweens;
  }
}
