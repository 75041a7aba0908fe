/**
 * Screens that are still to come. Each stands here under its right name with just what other code already calls, so
 * that the start-up makes every member in its place. Who builds one moves it to a module of its own, with its line of
 * the declaration below.
 */
import { View } from "app/_classes/View";
import { Collection } from "app/_helpers/DataLayerOverride";
import { html } from "app/_helpers/html";
import { userAvatar } from "app/_helpers/y/people";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Loop } from "app/_models/Loop";
import { Post } from "app/_models/Post";
import type { AppStore } from "app/_reducers/store";
import jQuery from "jquery";
import "app/_css/client-main/unbuilt.css";

type Id = number | string;

// The frame

export class HeaderView extends View {
  constructor() {
    super({ el: "#headerBar" });
    this.listenTo(ZELTO.loops, "switched", (id: Id) => id === 0 && ZELTO.homeView.load());
  }

  updateUserInfo(): void {
    const member = { ...ZELTO.store.getState().userSettings };
    this.$("#headerAvatar")
      .html(`${userAvatar(member, 30, 30, "navAvatar")}<span id="openUserOptions">▼</span>`)
      .css("display", "flex");
    ZELTO.suView.show();
  }
}

export class HeaderControls extends View {
  constructor() {
    super({ el: "#headerControls" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #headerAvatar": () => ZELTO.optionsMenu.open(),
      "tap #headerNavToggle": () => ZELTO.appRouter.navBackHandler(true),
      "tap #navIcon": () => ZELTO.appRouter.navigate("/", { trigger: true }),
    };
  }
}

export class OptionsMenu {
  open(): void {
    if (this.close()) return;
    const { display_user_name } = ZELTO.store.getState().userSettings;
    const menu = html`<div id="userOptionsMenu"><strong>${display_user_name}</strong><button type="button">${ZELTO.___.t("logout")}</button></div>`;
    jQuery(String(menu))
      .appendTo("#client")
      .on("tap", "button", () => ZELTO.appRouter.trigger("route:logout"));
  }

  /** Whether it was open. */
  close(): boolean {
    return jQuery("#userOptionsMenu").remove().length > 0;
  }
}

/** For now the member's rooms. */
export class HomeView extends View {
  constructor() {
    super({ el: "#infoViewContent" });
  }

  load(): void {
    if (flags.device === MOBILE) return;
    const { cdn_url, app_name } = ZELTO.appSettings ?? {};
    const rooms = ZELTO.loops.map(({ attributes: { loop_id, name, loop_icon } }) => {
      const icon = loop_icon ? html`<img src="${cdn_url}/${loop_icon}" alt="">` : html`<span>${name?.[0]}</span>`;
      return html`<li><a class="appLink" href="/loops/${loop_id}/posts">${icon}${name}</a></li>`;
    });
    const title = ZELTO.___.t("home_welcome_header", { appname: String(html`${app_name}`) });
    this.$el.html(`<section class="homeRooms"><h1>${title}</h1><ul>${html`${rooms}`}</ul></section>`);
  }
}

/** The bar above the panes, as far as lists that are no room need it. */
export class SubHeader extends View {
  readonly subHeaderIconWrapper = jQuery("#headerIcon");

  constructor() {
    super({ el: "#headerBarSection" });
    this.listenTo(ZELTO.loops, "change:selected", (room: Loop) => {
      if (room.get("selected")) this.altHeader(String(html`${room.get("name")}`));
    });
  }

  altHeader(title: string): void {
    ZELTO.appRouter.setTitle(jQuery("<div>").html(title).text());
    this.$("#altSubHeader").html(title).show();
  }

  hideAlt(): void {
    this.$("#altSubHeader").hide();
  }

  switchIcon(icon: string): void {
    this.$("#headerIconFa").html(icon);
    this.subHeaderIconWrapper.show();
  }

  setFolderFilter(_folder?: unknown): void {}
}

/** The classic menu is never seen: the component menu takes its place. */
export class NavView {
  adjustIconColor(): void {}
  navBubbleUpdate(_selector: string, _count: number): void {}
}

export class SwitchUser {
  show(): void {}
}

export class NotificationSettingsView {}
export class SubscribeSettingsView {}
export class EmailSettingsView {}
export class NotificationsModal {}
export class VexTutorialHelper {}
export class ZeltoTutorials {}
export class TutorialPages {}
export class LeftQuickNav {}
export class LeftMenuLock {}
export class NavEditorView {}

/** A plug-in's entry in the menu. Plug-in code makes them while the client starts. */
export class PluginNavLink {}

export const yframe = { init(): void {} };

// Post lists and posts

export class PostListView {
  /** Turns while a page is on its way. */
  loadDot: Element | JQuery = jQuery();

  showSelectedPost(_id: Id): void {}
  setFolderFilter(_folder: unknown, _option?: string): void {}
  toggleListFilter(_kind?: string): void {}
}

export class WhoViewed {}
export class PrereqListModal {}
export class HistoryModal {}
export class ClonePostMsgModal {}
export class ModalPostView {
  start(_postId: Id): void {}
}

export const notificationListActions = {
  displayMore(_id: Id, _updates: object[]): void {},
};

// Writing posts

export class AutoCompleteController {}
export class ContentCreationAdditional {}
export class DropView {
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}
export class VexEditorController {}
export class InsertCodeModal {}
export class PostEditView {
  isPM?: boolean | number;

  /** A phone's window has another room for the editor. */
  fixPostEditor(_isWide: 0 | 1): void {}
}

export const FieldView = {};
export const setupVideoPlayer = (_element: Element): void => {};
export const videoAnalytics = {};

// Rooms

export class LoopView {
  loadLoop(_room: object, _second: unknown, _silent: boolean): void {}
}

export class LoopsView {
  load(_isPublic?: string): void {}
}

export class TaskListView {}
export class MemberListActions {}
export class EventCalendarView {}
export class PrivateMessages {}
export class LoopViewModal {}

// Searching

export class SearchView {
  loadForm(_keepForm?: 1): void {}
  openTray(): void {}
  closeTray(): void {}
}

export class SavedSearch {}

// Training

export class PolicyTrainingView {}
export class TrainingOverallView {}
export class ManageesDashboard {}

// Administration

export class MemberManagement {
  visible: 0 | 1 = 0;

  closeView(_force?: 1): void {}
}

export class EngagementAnalytics {
  start(): void {}
}

export class InviteMembers {}
export class AddNewAttributeModal {}
export class SyncModalMsg {}
export class SyncManagementView {}
export const SyncTypeComponents = {};

export class WebSocketController {
  readonly store: AppStore;

  constructor(store: AppStore) {
    this.store = store;
  }
}

// Under way elsewhere

export class WideScreenView {
  localView(_markup?: string): void {
    jQuery("#widePluginView").css({ zIndex: 100, opacity: 1 }).show();
    setTimeout(() => ZELTO.appRouter.once("all", () => jQuery("#widePluginView").fadeOut(200)), 2);
  }
}
export class FullScreenView {}
export class InfoViewIFrame {}
export class ModalView {}
export class RightPanePostView {}

export class Comments extends Collection {}
export class EmailSettings extends Collection {}
export class Managers extends Collection {}
export class NotificationSettings extends Collection {}
export class Notifications extends Collection {}
export class OnlineMembers extends Collection {}
export class PostList extends Collection {
  newList(_kind: Id, _folder?: Id | false, _query?: string | false): void {}
}
export class Posts extends Collection {
  loadPost(id: Id): void {
    const post = new Post({ post_id: Number(id) });
    post.fetch({ success: () => jQuery("#postViewContent").html(`<h1>${post.get("title")}</h1>`) });
  }
}
export class Profiles extends Collection {}
export class Subscribed extends Collection {}
export class TrainingOverall extends Collection {}

declare global {
  interface Zelto {
    wideScreenView: WideScreenView;
    fullScreenView: FullScreenView;
    infoViewIFrame: InfoViewIFrame;
    modalView: ModalView;
    rightPanePostView: RightPanePostView;
    comments: Comments;
    emailSettings: EmailSettings;
    managers: Managers;
    notificationSettings: NotificationSettings;
    notifications: Notifications;
    onlineMembers: OnlineMembers;
    postList: PostList;
    posts: Posts;
    profiles: Profiles;
    subscribed: Subscribed;
    trainingOverall: TrainingOverall;
    addNewAttributeModal: AddNewAttributeModal;
    autoComplete: AutoCompleteController;
    clonePostMsgModal: ClonePostMsgModal;
    contentCreation: ContentCreationAdditional;
    DropView: DropView;
    emailSettingsView: EmailSettingsView;
    engagementAnalytics: EngagementAnalytics;
    eventCalendarView: EventCalendarView;
    FieldView: typeof FieldView;
    headerControls: HeaderControls;
    headerView: HeaderView;
    homeView: HomeView;
    insertCodeModal: InsertCodeModal;
    inviteMembers: InviteMembers;
    leftMenuLock: LeftMenuLock;
    leftQuickNav: LeftQuickNav;
    loopModal: LoopViewModal;
    modalPostView: ModalPostView;
    loopsView: LoopsView;
    loopView: LoopView;
    manageesDashboard: ManageesDashboard;
    memberListActions: MemberListActions;
    memberManagement: MemberManagement;
    navEditorView: NavEditorView;
    notificationListActions: typeof notificationListActions;
    notificationSettingsView: NotificationSettingsView;
    notificationsModal: NotificationsModal;
    optionsMenu: OptionsMenu;
    PluginNavLink: typeof PluginNavLink;
    policyTrainingView: PolicyTrainingView;
    postEditView: PostEditView;
    postHistory: HistoryModal;
    postListView: PostListView;
    prereqListModal: PrereqListModal;
    privateMessages: PrivateMessages;
    savedSearch: SavedSearch;
    searchView: SearchView;
    setupVideoPlayer: typeof setupVideoPlayer;
    subHeader: SubHeader;
    subscribeSettingsView: SubscribeSettingsView;
    suView: SwitchUser;
    syncManagementView: SyncManagementView;
    syncModalMsg: SyncModalMsg;
    SyncTypeComponents: typeof SyncTypeComponents;
    taskListView: TaskListView;
    trainingOverallView: TrainingOverallView;
    tutorialPages: TutorialPages;
    tutorials: ZeltoTutorials;
    vexEditor: VexEditorController;
    VexTutorialHelper: typeof VexTutorialHelper;
    videoAnalytics: typeof videoAnalytics;
    webSocketController: WebSocketController;
  }
}
