/**
 * Screens that are still to come. Each stands here under its right name with just what other code already calls, so
 * that the start-up makes every member in its place. Who builds one moves it to a module of its own, with its line of
 * the declaration below.
 */
import { PushNotificationService } from "app/_classes/PushNotificationService";
import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { userAvatar } from "app/_helpers/y/people";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Loop } from "app/_models/Loop";
import type { Notification } from "app/_models/Notification";
import type { Post } from "app/_models/Post";
import type { ListAnswer } from "app/types/lists";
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
      .on("tap", "button", () => {
        PushNotificationService.deregisterDevice();
        ZELTO.appRouter.trigger("route:logout");
      });
  }

  /** Whether it was open. */
  close(): boolean {
    return jQuery("#userOptionsMenu").remove().length > 0;
  }
}

export class HomeView extends View {
  constructor() {
    super({ el: "#infoViewContent" });
  }

  load(): void {
    if (flags.device === MOBILE) return;
    const title = ZELTO.___.t("home_welcome_header", { appname: String(html`${ZELTO.appSettings?.app_name}`) });
    this.$el.html(`<section class="welcome"><h1>${title}</h1><p>${ZELTO.___.t("home_intro_paragraph")}</p></section>`);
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
  /** Entries that plug-ins have added. */
  readonly myPlugins: string[] = [];
}

export class SwitchUser {
  show(): void {}
}

export class NotificationSettingsView {
  render(): void {}
}
export class SubscribeSettingsView {
  render(): void {}
}
export class EmailSettingsView {
  render(): void {}
}
export class NotificationsModal {}
export class VexTutorialHelper {}
export class ZeltoTutorials {}
export class TutorialPages {}
export class LeftQuickNav {}
export class LeftMenuLock {}
export class NavEditorView {}

/** A plug-in's entry in the menu. Plug-in code makes them while the client starts. For now all open in the wide pane. */
export class PluginNavLink {
  constructor({ id, title, url, iconUrl }: { id: string; title: string; url: string; iconUrl?: string }) {
    const href = `${id}/${title.replaceAll(" ", "-")}`;
    ZELTO.navPlugins[id] = { key: id, id, uid: id, type: "plugin", name: title, title, href, icon: iconUrl };
    ZELTO.appRouter.registerAlias(href, `/routeLink${id}/0/plugins/0`);
    ZELTO.plugins = { ...ZELTO.plugins, [`routeLink${id}`]: { load: () => ZELTO.wideScreenView.openView(url) } };
  }
}

export const yframe = { init(): void {} };

// Post lists and posts

/** For now the titles of posts. */
export class PostListView extends View {
  /** Turns while a page is on its way. */
  loadDot: Element | JQuery = jQuery();
  readonly $list = jQuery("#postListScroll");

  constructor() {
    super({ el: "#postListViewContent" });
    this.listenTo(ZELTO.postList, "add-page", this.addPage);
    this.listenTo(ZELTO.postList, "done-loading", this.endList);
    this.$list.on("scroll", ({ currentTarget: { scrollHeight, scrollTop, clientHeight } }) => {
      if (scrollHeight - scrollTop - clientHeight < 2000) ZELTO.postList.fetchPage();
    });
  }

  newList(_kind?: Id | false): void {
    const text = ZELTO.appRouter.currentLoop === "searchResults" && ZELTO.___.t("no_results");
    const empty = html`<div id="postListViewEmpty" hidden><div id="postListViewEmptyText">${text}</div></div>`;
    this.$el.html(`<div id="postList"></div>${empty}`);
  }

  private addPage(page: (Post | Notification)[]): void {
    const rows = page.map((record) => {
      const { post_id, title, content_title, content_url, loop_name } = record.attributes as {
        [name: string]: unknown;
      };
      const address = content_url ?? `/posts/${post_id}`;
      const room = loop_name && html`<small>${loop_name}</small>`;
      return html`<li><a class="appLink" id="p${post_id}" href="${address}">${title ?? content_title}${room}</a></li>`;
    });
    this.$("#postList").append(String(html`<ul class="rows">${rows}</ul>`));
  }

  private endList(count: number): void {
    if (count > 0) return;
    this.$("#postList").empty();
    this.$("#postListViewEmpty").prop("hidden", false);
  }

  showSelectedPost(_id: Id): void {}
  setFolderFilter(_folder: unknown, _option?: string): void {}
  toggleListFilter(_kind?: string): void {}
}

/** The post page, shown by the right pane and by a dialog; for now the post's title. */
export class PostView extends View {
  declare model: Post;
  box: HTMLElement | null = null;

  loadPost(_postId: Id, isFetched = false): void {
    this.stopListening();
    if (isFetched) this.render();
    else this.listenToOnce(this.model, "sync", this.render);
  }

  override render(): this {
    const title = this.model.get("title") ?? "";
    ZELTO.appRouter.setTitle(title);
    jQuery(this.box ?? []).html(String(html`<h1 class="unbuiltPost">${title}</h1>`));
    ZELTO.tweens.doneInfoLoading();
    return this;
  }

  cleanUp(): void {
    jQuery(this.box ?? []).empty();
  }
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

export class SavedSearch {
  showSaved(_answer: ListAnswer): void {}
  storeHighlights(_answer: ListAnswer): void {}
}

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

declare global {
  interface Zelto {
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
    /** Where a post was opened last. */
    postView?: PostView;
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
  }
}
