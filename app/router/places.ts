import { hooks } from "app/_classes/Hooks";
import { isListOfMembers } from "app/_helpers/MenuHelper";
import { t } from "app/_helpers/translator";
import { flags, isNarrow } from "app/_helpers/y/platform";
import jQuery from "jquery";
import { currentQuery, getParameterByName } from "./query";

/** Shows a title and an icon in the sub-header. */
function announce(phrase: string, icon?: string): void {
  ZELTO.subHeader.altHeader(t(phrase));
  if (icon) ZELTO.subHeader.switchIcon(`<i class="fa fa-${icon} fa-2x" aria-hidden="true"></i>`);
}

const linkSettings = (address: string) => jQuery("#cogIcon").attr("href", address).show();

/** Opens a training dashboard in the wide pane. Other screens open it by the name of its place. */
function openTraining(route: "training" | "mytraining", phrase: string, icon: string): void {
  announce(phrase, icon);
  ZELTO.routeTweens.route(route);
  if (isNarrow()) jQuery("#altSubHeaderMore").css("display", "inline");
}

function showSearch(parameters: string): void {
  if (isListOfMembers(parameters)) announce("members", "users");
  else announce("search_results", "search");
  jQuery("#altSubHeader").append(' <span id="searchResultCnt"></span>');
  hooks.trigger("searchQSet", "searchResults", parameters);
  // If the member is typing there, the text is newer than this search and stays.
  jQuery("#searchInput:not(:focus)").val(ZELTO.appRouter.lastSearchQ);
}

/**
 * The places that are no rooms, with a function that draws the surroundings of their list. Most forget the place before
 * them; those that do not are named in `keepsPlace`.
 */
export const places: Record<string, () => void> = {
  0: () => {
    announce("home", "home");
    ZELTO.routeTweens.routeSelection("");
  },
  notifications: () => {
    announce("notifications_inbox", "envelope-o");
    linkSettings("/notifications/1/member_settings/0");
    ZELTO.routeTweens.infoUp();
  },
  privatePosts: () => announce("private_posts", "comments"),
  realtime: () => announce("realtime_rooms", "comments-o"),
  featuredPosts: () => announce("featured", "star-o"),
  training: () => {
    openTraining("training", "training", "bar-chart");
    setTimeout(() => ZELTO.tweens.onInfo(), 20);
  },
  mytraining: () => {
    openTraining("mytraining", "my_training", "graduation-cap");
    ZELTO.tweens.onInfo();
  },
  subscribedList: () => {
    announce("subscriptions", "rss");
    ZELTO.appRouter.setTitle(t("subscriptions"));
    linkSettings(flags.isNative ? "/subscribed" : "/notifications/?type=subscribed&nav=1");
  },
  bookmarks: () => announce("bookmarks", "bookmark-o"),
  drafts: () => announce("drafts", "pencil-square-o"),
  loops: () => {
    announce("loop_search", "search");
    ZELTO.routeTweens.routeSelection("loops");
  },
  searchResults: () => {
    const query = currentQuery();
    ZELTO.appRouter.lastSearchQ = getParameterByName("q");
    ZELTO.appRouter.lastSearchParams = query;
    ZELTO.searchView.loadForm();
    showSearch(query.replace("?", "&"));
  },
  searchResultsQuick: () => showSearch(""),
  tasks: () => announce("tasks"),
  profile: () => ZELTO.routeTweens.route("members"),
  appAnalytics: () => ZELTO.engagementAnalytics.start(),
};

const withoutInformation = [
  "privatePosts",
  "realtime",
  "featuredPosts",
  "bookmarks",
  "drafts",
  "loops",
  "searchResults",
];

/**
 * Shows the home page beside a list without information of its own, in place of that of the former place. Beside the
 * list of rooms a room's details may be open, which stay.
 */
export function fillInformation(target: number | string): void {
  if (!withoutInformation.includes(String(target)) || ZELTO.appRouter.current().route === "loopDetailsView") return;
  if (jQuery("#homepage, #homeIFrame").length === 0) ZELTO.homeView.load();
}

export const keepsPlace = ["searchResultsQuick", "tasks", "profile", "appAnalytics"];

/** Places without a list of posts. */
export const withoutList = ["loops", "profile", "appAnalytics"];
