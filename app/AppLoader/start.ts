import { remoteResetForms } from "app/_actions/formListActions";
import { fetchMenuData } from "app/_actions/menuActions";
import { registerSelfAsOnline } from "app/_actions/onlineMemberActions";
import { renewRights } from "app/_actions/webSocketActions";
import { PushNotificationService } from "app/_classes/PushNotificationService";
import { fetchBodiesAhead } from "app/_classes/screenBody";
import { yframe } from "app/_classes/yframe";
import { history } from "app/_helpers/DataLayerOverride";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { t } from "app/_helpers/translator";
import "app/_helpers/DomLibrarySetup/elements";
import "app/_helpers/DomLibrarySetup/gestures";
import { firstScreen, firstScreenIsDrawn } from "app/_helpers/firstScreen";
import { saveBeforeLeaving } from "app/_helpers/unsaved";
import { whileHere } from "app/_helpers/visit";
import { errorMsg } from "app/_helpers/y/feedback";
import { add_html_string_to_head, add_text_to_script_head } from "app/_helpers/y/page";
import { handleNeedingDownloadOverlay } from "app/_helpers/y/phoneAppOffer";
import { ANDROID, flags, IOS, isInShell, systemType } from "app/_helpers/y/platform";
import { getFromTempStore, onSessionOver, reload, rememberSession } from "app/_helpers/y/session";
import { ZeltoPlugins } from "app/_helpers/ZeltoPlugins";
import type { AppSettings } from "app/types/appSettings";
import type { Form } from "app/types/forms";
import { isEmpty } from "underscore";
import type { InitialUserInfo } from "./initialUserInfo";
import { mountDesktopAppPrompt, mountSearchTray } from "./lazyScreens";
import { attempt, create, foundation, screens } from "./members";
import { addRouteHandlers } from "./routeHandlers";

/**
 * Adds the organisation's own look and script, once a page. The theme comes before all other sheets, the custom style
 * after them. The markup of both contains the ids by which they are found here.
 */
export function injectCustomisation({ theme_css, css_custom, js_custom }: AppSettings): void {
  const isMissing = (id: string) => !document.getElementById(id);
  if (theme_css && isMissing("vex-theme-css")) add_html_string_to_head(theme_css, "afterbegin");
  if (css_custom && isMissing("vex-custom-css")) add_html_string_to_head(css_custom);
  if (js_custom && isMissing("vex-js")) add_text_to_script_head(js_custom, "vex-js");
}

function offerPhoneApp({ mobile_info, app_icon_url = "", app_name_under_icon = "" }: AppSettings): void {
  if (!mobile_info || flags.isNative || ![IOS, ANDROID].includes(systemType)) return;
  handleNeedingDownloadOverlay(app_icon_url, app_name_under_icon, mobile_info, ZELTO.store);
}

/** An element that the organisation put into the page replaces the client's element with the same id. */
function applyTemplateOverrides(): void {
  for (const { id } of document.querySelectorAll(".templateOverride")) {
    for (const own of document.querySelectorAll(`#${CSS.escape(id)}:not(.templateOverride)`)) own.remove();
  }
}

function seedCollections({ loops, folders, forms, managers, ...info }: InitialUserInfo): void {
  if (!isEmpty(loops)) ZELTO.loops.reset(loops, { init: true });
  if (!isEmpty(folders)) ZELTO.folders.reset(folders, { init: true });
  if (!isEmpty(forms)) {
    ZELTO.forms.reset(forms, { init: true });
    ZELTO.store.dispatch(remoteResetForms(recordsIn<Form>(forms)));
  }
  if (!isEmpty(managers)) ZELTO.managers.reset(managers, { init: true });
  if (!isEmpty(info.direct_report_user_ids)) ZELTO.direct_report = info.direct_report_user_ids;
  if (info.is_external_user !== undefined) flags.external = info.is_external_user;
}

/** A link that opened the phone app comes first; else the shells open the address after "#" once more. */
function openPendingAddress(): void {
  const { openingUrlCache } = window;
  if (openingUrlCache) {
    window.openingUrlCache = false;
    ZELTO.appRouter.navigate(openingUrlCache, { trigger: true });
  } else if (isInShell() && location.hash.length > 2) {
    ZELTO.appRouter.navigate(location.hash, { trigger: true });
  }
}

/** Routes whose list begins only when the service has sent the room. */
const fetchedRooms = ["loopListView", "tabView"];

/** A page can begin on a screen without a list, and members may go to such a screen before the first list has begun. */
function awaitFirstList(): void {
  const { hooks, postList } = ZELTO;
  postList.once("add-page page-failed done-loading", () => setTimeout(firstScreenIsDrawn));
  const goOnWithoutList = () => postList.isStarted || firstScreenIsDrawn();
  if (fetchedRooms.includes(hooks.lastRoute)) whileHere().addEventListener("abort", goOnWithoutList);
  else goOnWithoutList();
}

/** Fetches what members open next, while they read the first list. */
async function fetchScreensAhead(): Promise<void> {
  await firstScreen;
  delete window.headStart;
  const others = [
    import("app/_actions/newForms"),
    import("app/_css/icons.css"),
    import("app/_collections/PostList/news"),
    import("app/controllers/PostListView/newDay"),
  ];
  await Promise.all([fetchBodiesAhead("first"), ...others.map((part) => part.catch(() => {}))]);
  await import("./fetchTheRest").then(({ fetchTheRest }) => fetchTheRest()).catch(() => {});
}

/** Starts the page anew for whoever comes next. What its member was writing stays in this window, for them alone. */
function leaveToOthers(): void {
  saveBeforeLeaving();
  document.body.style.display = "none";
  reload();
}

/** Few organisations want it, so its code comes by itself. A shared computer must not stay open because it did not come. */
function watchIdleMember(): void {
  import("app/_classes/AutoLogoutListener").then(
    ({ AutoLogoutListener }) => new AutoLogoutListener().registerWindowListeners(),
    () => setTimeout(watchIdleMember, 10_000),
  );
}

/** The signed-in client, in one go: `client` is in the page, and the first address is drawn when this returns. */
export function startClient(info: InitialUserInfo): void {
  const { store, appSettings = {} } = ZELTO;
  const isBrowser = !isInShell();

  rememberSession();
  onSessionOver(leaveToOthers);
  offerPhoneApp(appSettings);
  store.dispatch(fetchMenuData());
  store.dispatch(renewRights());

  const hasFoundation = create(foundation, info);
  new PushNotificationService();
  const hasScreens = create(screens, info);
  yframe.init();
  flags.isRun = true;
  applyTemplateOverrides();

  store.dispatch(registerSelfAsOnline());
  seedCollections(info);
  // Plug-ins add routes and menu entries, so they start before the first route runs.
  if (info.plugins) new ZeltoPlugins(info.plugins.inject_code, info.plugins.init_code).init();
  addRouteHandlers();
  const isDrawn = attempt(() => history.start({ root: "", pushState: isBrowser }));
  if (!hasFoundation || !hasScreens || !isDrawn) errorMsg(t("encountered_error"));

  awaitFirstList();
  fetchScreensAhead();
  ZELTO.hooks.trigger("enter", "finishedRun");
  document.dispatchEvent(new Event("finishedMainAppInit"));
  ZELTO.tweens.init();
  ZELTO.headerView.updateUserInfo();
  if (appSettings.new_search_active) mountSearchTray();
  openPendingAddress();

  if (!isBrowser) return;
  if (appSettings.auto_logout) watchIdleMember();
  if (appSettings.prompt_desktopapp && !getFromTempStore("downloadDesktopAppDismissed")) {
    mountDesktopAppPrompt().catch(() => {});
  }
}
