import { selectShownItem } from "app/_actions/menuActions";
import { glide } from "app/_helpers/glide";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { correctPluginFrameWidth } from "app/_helpers/y/page";
import { flags, MOBILE } from "app/_helpers/y/platform";
import jQuery from "jquery";
import { followToPlace } from "./keyboardPath";

type Step = () => void;
/** What happens to the panes when a route begins ("homeEnter") and when the next one takes over ("homeLeave"). */
type Steps = Record<`${string}Enter` | `${string}Leave`, Step>;

const isPhone = () => flags.device === MOBILE;
const content = (id: string) => jQuery(`#${id}`);
const phrase = (key: string) => () => t(key);

const showFolderFilter = (isShown: boolean) => jQuery("#listFilter #listFolderFilterContainer").toggle(isShown);
/**
 * Shows the folder filter again if the present place is a room. For a room that is not loaded yet the list of another
 * place may still be shown.
 */
const bringFolderFilterBack = () => showFolderFilter(Number(ZELTO.appRouter.currentLoop) > 0);

/**
 * Brings a pane to the front or to the back. Its layer changes at once, its opacity gradually. The keyboard cannot
 * reach a pane at the back.
 */
function layer(id: string, isInFront: boolean, zIndex: number, seconds: number): void {
  const pane = document.getElementById(id);
  if (!pane) return;
  pane.style.zIndex = String(zIndex);
  pane.inert = !isInFront;
  glide(pane, seconds, { opacity: isInFront ? 1 : 0 });
}

function toList(): void {
  ZELTO.tweens.onList();
}

/** Screens over the whole main panel. The value is the screen's title, if it has one of its own. */
export const dashboards: Record<string, (() => string) | undefined> = {
  training: phrase("training_dashboard"),
  managees: phrase("my_team_training_progress_dash"),
  trainingPermissions: phrase("training_permissions"),
  roomCreator: phrase("room_creator"),
  formBuilder: phrase("form_builder"),
  editForm: phrase("form_builder"),
  cloneForm: phrase("form_builder"),
  collection: () => "Collection",
  tasks: () => "Tasks Dashboard",
  menuEditor: () => "Menu Editor",
  radadeTest: () => "Radade Test",
  mytraining: undefined,
  platform: undefined,
};

function enterDashboard(title?: () => string): void {
  const pane = content("wideScreenViewContent").addClass("widescreen-dashboard");
  if (title) {
    pane.removeClass("widescreen-dashboard-scroll");
    ZELTO.appRouter.setTitle(title());
  }
  routeTweens.widePluginViewUp();
  toList();
}

/** Shows the information again. On a phone the next route decides which pane is shown. */
function bringInfoBack(): void {
  if (!isPhone()) routeTweens.infoUp();
}

function leaveDashboard(): void {
  content("wideScreenViewContent").removeClass("widescreen-dashboard");
  bringInfoBack();
}

const dashboardSteps: Steps = Object.fromEntries(
  Object.entries(dashboards).flatMap(([route, title]) => [
    [`${route}Enter`, () => enterDashboard(title)],
    [`${route}Leave`, leaveDashboard],
  ]),
);

/** Shows a list, and its information beside it in place of the post of before. */
function enterList(): void {
  bringInfoBack();
  toList();
}

const listSteps: Steps = {
  ...Object.fromEntries(
    ["notifications", "searchResults", "featuredPosts", "privatePosts", "usersSearch", "drafts"].map((route) => [
      `${route}Enter`,
      enterList,
    ]),
  ),
  calendarViewEnter: toList,
  engagementAnalyticsEnter: toList,
};

const otherWide = ["calendarView", "engagementAnalytics", "chatPage"];
/** Whether the route's screen covers the list. */
export const isWide = (route: string) => route in dashboards || otherWide.includes(route);

/** What opens beside the list, where the search tray would cover it. */
const besideList = [
  "viewPost",
  "members",
  "memberProfile",
  "loopDetailsView",
  "subscribeSettings",
  "notificationSettings",
];
/** A search that runs by itself leaves the tray open, also on a phone. */
const searches = ["searchResults", "usersSearch", "searchSplash"];

const isCoveredByTray = (route: string) =>
  besideList.includes(route) || isWide(route) || (isPhone() && !searches.includes(route));

function enterSettings(): void {
  routeTweens.infoUp();
  ZELTO.tweens.onInfo();
}

const steps: Steps = {
  ...dashboardSteps,
  ...listSteps,

  menuEditorEnter() {
    enterDashboard(dashboards.menuEditor);
    content("navWrapper").attr("style", "opacity: .6; pointer-events: none;").prop("inert", true);
  },
  menuEditorLeave() {
    leaveDashboard();
    content("navWrapper").attr("style", "").prop("inert", isPhone());
  },

  chatPageEnter() {
    content("wideScreenViewContent").removeClass("widescreen-dashboard-scroll widescreen-dashboard");
    routeTweens.widePluginViewUp();
    toList();
  },
  chatPageLeave() {
    bringInfoBack();
    setTimeout(() => {
      ZELTO.clientView.$postListLoading.hide();
      content("postLoading").hide();
    }, 800);
  },

  homeEnter: enterList,
  loopListViewEnter() {
    if (!isPhone()) {
      routeTweens.infoUp();
      bringFolderFilterBack();
    }
    toList();
  },
  loopDetailsViewEnter() {
    if (isPhone()) ZELTO.tweens.onInfo();
    routeTweens.infoUp();
  },
  folderListViewEnter() {
    routeTweens.infoUp();
    toList();
    bringFolderFilterBack();
  },
  archivedListEnter() {
    showFolderFilter(false);
    toList();
  },
  loopsEnter() {
    ZELTO.appRouter.navLevel = 1;
    if (isPhone()) {
      toList();
    } else {
      ZELTO.tweens.navCollapse();
      routeTweens.infoUp();
    }
  },
  viewPostEnter() {
    ZELTO.appRouter.navLevel = 2;
    if (isPhone()) {
      ZELTO.tweens.onPost();
    } else {
      routeTweens.postUp();
      ZELTO.tweens.navCollapse();
    }
  },
  viewPostLeave() {
    const { hooks, postListView, postView } = ZELTO;
    // The row that was tapped is marked already.
    const isLeft = isPhone() || looselyEqual(postListView.openPostId, postView?.model?.id);
    if (isLeft && hooks.lastRoute !== "viewPost") postListView.showSelectedPost(0);
  },
  membersEnter() {
    routeTweens.postUp();
    if (isPhone()) ZELTO.tweens.onPost();
  },
  /** Elsewhere the profile stays beside the list that one goes back to. */
  membersLeave() {
    const { hooks, postListView } = ZELTO;
    if (isPhone() && !["viewPost", "memberProfile"].includes(hooks.lastRoute)) postListView.showSelectedPost(0);
  },
  membersListEnter() {
    if (isPhone()) toList();
  },
  bookmarksEnter() {
    routeTweens.infoUp();
    toList();
  },
  subscribeSettingsEnter: enterSettings,
  notificationSettingsEnter: enterSettings,

  memberManagementViewEnter() {
    toList();
    correctPluginFrameWidth(ZELTO.tweens.navFreeze);
  },
  memberManagementViewLeave() {
    ZELTO.y.unmountComponent("#uMContent");
  },

  searchSplashEnter() {
    ZELTO.postListView.showSelectedPost(0);
    content("infoViewContent").empty();
    enterSettings();
    content("extraInfoViewContent").css("height", "100%");
  },
  searchSplashLeave() {
    ZELTO.y.unmountComponent("#extraInfoViewContent");
    content("infoViewContent").empty();
    content("extraInfoViewContent").css("height", "");
  },
};

/**
 * Brings the panes into the layout of the route that has just been drawn. Other screens call its three pane operations
 * directly.
 */
export const routeTweens = {
  ...steps,
  lastRoute: "",

  init(): void {
    // A handler may have sent the member on to another route. Then the panes are in that route's layout already, and
    // this one is out of date.
    ZELTO.appRouter.on("route", (name: string) => {
      if (name === ZELTO.hooks.lastRoute) routeTweens.route(name);
    });
    // The way back can lead from one search to another.
    window.addEventListener("popstate", () => isPhone() && ZELTO.searchView.closeTray());
  },

  route(name: string): void {
    if (routeTweens.lastRoute) routeTweens.step(`${routeTweens.lastRoute}Leave`);
    routeTweens.lastRoute = name;
    routeTweens.runLast();
    ZELTO.store.dispatch(selectShownItem());
    if (isCoveredByTray(name)) ZELTO.searchView.closeTray();
    followToPlace(name);
  },

  /** Applies the current route's layout again, after the arrangement of the panes has changed. */
  runLast(): void {
    routeTweens.step(`${routeTweens.lastRoute}Enter`);
  },

  /** Runs a route's step, if there is one: most routes have either an "Enter" or a "Leave", and some have neither. */
  step(name: keyof Steps): void {
    (routeTweens as unknown as Partial<Steps>)[name]?.();
  },

  infoUp(): void {
    layer("postView", false, 14, 0.2);
    layer("infoView", true, 15, 0.5);
  },

  postUp(): void {
    layer("postView", true, 15, 0.5);
    layer("infoView", false, 14, 0.2);
  },

  widePluginViewUp(): void {
    layer("postView", false, 1, 0.5);
    layer("infoView", false, 2, 0.5);
    ZELTO.wideScreenView.localView();
  },

  /** Marks the entry of the menu whose address holds the text; the home list has none. */
  routeSelection(text: string): void {
    ZELTO.tweens.navCollapse();
    const fixed = { "": "navLinkHome", loops: "navLinkLoops" }[text];
    if (fixed) {
      ZELTO.tweens.navSelectMoveTo(content(fixed));
      return;
    }
    const matching = jQuery(".navLink").filter((_, link) => (link.getAttribute("href") ?? "").indexOf(text) > 0);
    if (matching.length === 0) jQuery(".navSelected").removeClass("navSelected");
    for (const link of matching) ZELTO.tweens.navSelectMoveTo(link);
  },
};

declare global {
  interface Zelto {
    routeTweens: typeof routeTweens;
    /** The same object under its shorter name. */
    routes: typeof routeTweens;
  }
}
