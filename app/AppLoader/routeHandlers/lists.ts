import type { Collection } from "app/_helpers/DataLayerOverride";
import { failureInPlace } from "app/_helpers/DomLibrarySetup/requests";
import { loadFailed } from "app/_helpers/loadFailed";
import { whileHere } from "app/_helpers/visit";
import { isNarrow } from "app/_helpers/y/platform";
import type { RouteHandlers } from "app/router/routes";
import jQuery from "jquery";

const list = (place: string) => () => ZELTO.appRouter.moveToLoop(place);

/** Draws settings beside the list. The request ends when the member goes on, as other screens need the same place. */
function fetchBeside(settings: Collection): void {
  const [place] = jQuery("#infoViewContent");
  const error = (request: JQuery.jqXHR) =>
    place && loadFailed(place, () => fetchBeside(settings), failureInPlace(request));
  const complete = () => ZELTO.tweens.doneInfoLoading();
  settings.fetch({ signal: whileHere(), error, complete } as object);
}

/** The member came for the settings, so a loader shows until they are there. */
function showSettings(settings: Collection): void {
  const { tweens } = ZELTO;
  tweens.infoLoading();
  whileHere().addEventListener("abort", () => tweens.doneInfoLoading(), { once: true });
  fetchBeside(settings);
}

/** The inbox, and its settings beside it. */
function showInbox(): void {
  ZELTO.appRouter.moveToLoop("notifications");
  fetchBeside(ZELTO.notificationSettings);
}

function showNotifications(): void {
  const { appRouter, routes } = ZELTO;
  if (!location.href.includes("type=subscribed")) {
    showInbox();
    return;
  }
  appRouter.moveToLoop("subscribedList");
  if (!location.href.includes("nav=1")) return;
  routes.infoUp();
  // The list is there already: the next address only adds its settings.
  appRouter.initial = false;
  appRouter.navigate("/subscribed", { trigger: true, replace: true });
}

/** The settings stand beside the list of subscriptions, or the inbox that is open. A phone shows them in its place. */
function showSubscriptions(): void {
  const { appRouter, subHeader, subscribed } = ZELTO;
  const fitting = isNarrow() ? ["subscribedList"] : ["notifications", "subscribedList"];
  if (fitting.includes(String(appRouter.currentLoop))) subHeader.bringTitleBack();
  else appRouter.moveToLoop("subscribedList");
  showSettings(subscribed);
}

function showSearch(): void {
  const { appRouter, memberManagement } = ZELTO;
  if (memberManagement.visible) memberManagement.closeView(1);
  appRouter.moveToLoop("searchResults");
}

function searchMembers(): void {
  const { appRouter, searchView } = ZELTO;
  appRouter.moveToLoop("searchResults");
  searchView.openTray();
  // The tray fills its choice of forms as it opens.
  setTimeout(() => {
    jQuery("#searchFormType").val(appRouter.getParameterByName("form_id_i"));
    searchView.loadForm();
  }, 1);
}

/** The lists that belong to no room, and what is shown beside them. */
export const lists: RouteHandlers = {
  home: () => ZELTO.appRouter.moveToLoop(0),
  privatePosts: list("privatePosts"),
  drafts: list("drafts"),
  featuredPosts: list("featuredPosts"),
  realtime: list("realtime"),
  bookmarks: list("bookmarks"),
  loops: () => {
    ZELTO.appRouter.moveToLoop("loops");
    ZELTO.loopsView.load(ZELTO.appRouter.getParameterByName("public"));
  },
  notifications: showNotifications,
  notificationSettings: () => {
    if (ZELTO.appRouter.currentLoop === "notifications") {
      ZELTO.subHeader.bringTitleBack();
      showSettings(ZELTO.notificationSettings);
    } else {
      showInbox();
    }
    ZELTO.routes.infoUp();
  },
  subscribeSettings: showSubscriptions,
  searchResults: showSearch,
  usersSearch: searchMembers,
};
