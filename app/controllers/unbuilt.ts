/**
 * Screens that are still to come. Each stands here under its right name with just what other code already calls, so
 * that the start-up makes every member in its place. Who builds one moves it to a module of its own, with its line of
 * the declaration below.
 */
import { PushNotificationService } from "app/_classes/PushNotificationService";
import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { registerTemplates, render } from "app/_helpers/render";
import { tween } from "app/_helpers/tween";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Loop } from "app/_models/Loop";
import type { Post } from "app/_models/Post";
import homePageTemplate from "app/_templates/client-main/homePageTemplate.html?raw";
import userOptionsTemplate from "app/_templates/client-main/userOptionsTemplate.html?raw";
import type { ListAnswer } from "app/types/lists";
import jQuery from "jquery";
import "app/_css/client-main/unbuilt.css";

registerTemplates({ homePageTemplate, userOptionsTemplate });

type Id = number | string;

// The frame

/** For now without the members whom one may act as. */
export class OptionsMenu extends View {
  constructor() {
    super({ el: "#client" });
  }

  override handlers() {
    const open = (address: string) => () => ZELTO.appRouter.navigate(address, { trigger: true });
    return {
      ...super.handlers(),
      "tap #optionsProfile": () => open(`/members/${ZELTO.store.getState().userSettings.user_id}/profiles`)(),
      "tap #liSubscriptions": open("/notifications/?type=subscribed&nav=1"),
      "tap #liNotifications": open("/notifications/?type=priority"),
      "tap #optionsLogout": () => {
        PushNotificationService.deregisterDevice();
        ZELTO.appRouter.trigger("route:logout");
      },
    };
  }

  open(): void {
    if (this.$("#userOptionsMenu").length > 0) {
      this.close();
      return;
    }
    const userInfo = { ...ZELTO.store.getState().userSettings };
    this.$el.append(render("userOptionsTemplate", { userInfo, me: 0, isMobileNative: flags.isNative }));
    this.$(".sectionSwitch").remove();
  }

  close(): void {
    this.$("#userOptionsMenu").remove();
  }
}

/** For now without a page of a plug-in's own. */
export class HomeView extends View {
  constructor() {
    super({ el: "#infoViewContent" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #homeMakeAPost": () => ZELTO.postEditView.loadEditorNew(),
      "tap #homeJoinALoop": () => ZELTO.appRouter.navigate("/loops?public=1", { trigger: true }),
      "tap #homeCreateALoop": () => ZELTO.appRouter.navigate("/rooms", { trigger: true }),
      "tap #viewAllMyFeatured": () => ZELTO.appRouter.navigate("/featured_posts", { trigger: true }),
      "tap #viewAllMyTasks": () => {
        const { first_name, last_name, alias } = ZELTO.store.getState().userSettings;
        const query = new URLSearchParams({
          q: "",
          form_id_i: String(ZELTO.forms.formIdOfType("task")),
          txt_assigned_to: `${first_name} ${last_name}`,
          assigned_to: String(alias),
        });
        ZELTO.appRouter.navigate(`/search?${query}`, { trigger: true });
      },
    };
  }

  load(): void {
    if (flags.device === MOBILE) return;
    const request = jQuery.getJSON("/views.json?home=1", (data) => {
      if (!data.home) return;
      this.$el.html(render("homePageTemplate", data));
      ZELTO.hooks.trigger("render");
    });
    // Whoever goes elsewhere finds that screen's information here.
    ZELTO.hooks.once("leave:home", () => request.abort());
  }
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

export class AutoCompleteController {
  active = false;

  newFocus(_event: JQuery.TriggeredEvent): void {}
}
export class ContentCreationAdditional {}
export class DropView {
  manualDrop(_file: File, _settings: string, _variant: string): void {}
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}
export class VexEditorController {}
export class InsertCodeModal {}
/** A tray that says what it will hold. */
class UnbuiltTray {
  trayOpened = false;
  private readonly id: string;

  constructor(id: string) {
    this.id = id;
  }

  protected slide(isOpen: boolean): void {
    if (isOpen === this.trayOpened) return;
    this.trayOpened = isOpen;
    const tray = jQuery(`#${this.id}`).show();
    const body = tray.find(".trayBody").html('<p class="unbuiltScreen">This page is still to come.</p>').show();
    const element = tray.get(0);
    const onComplete = () => body.toggle(this.trayOpened);
    if (element) tween(element, 0.3, { x: isOpen ? -(body.outerWidth() ?? 0) : 0 }, { onComplete });
    if (!isOpen) ZELTO.headerControls.closedTabStyle();
  }
}

export class PostEditView extends UnbuiltTray {
  isPM?: boolean | number;
  editing: number | string = 0;

  constructor() {
    super("postEditTray");
  }

  loadEditorNew(): void {
    this.slide(true);
  }

  closeEditor(): void {
    this.slide(false);
  }

  /** A phone's window has another room for the editor. */
  fixPostEditor(_isWide: 0 | 1): void {}
}

export const FieldView = {};
export const setupVideoPlayer = (_element: Element): void => {};
export const videoAnalytics = {};

// Rooms

/** For now the room's bar only. */
export class LoopView {
  /** The statuses of the tasks that the room lists. */
  taskOptionsHolder?: { validDoneValues?: string[]; mineOnly?: unknown };

  /** Whether a folder of the room has posts of a type that begins so. */
  isTypeLikeEnable(roomId: Id, prefix: string): boolean {
    return ZELTO.folders.foldersViewableInLoop(Number.parseInt(String(roomId), 10)).some((folder) =>
      ZELTO.forms
        .get(folder.get("form_id") ?? 0)
        ?.get("form_type_name")
        ?.startsWith(prefix),
    );
  }

  getTasksProgress(_mineOnly?: unknown, _isRefresh?: boolean): void {}

  loadLoop(room: Loop, _second: unknown, isSilent: boolean): void {
    // The member may have gone on while the room was on its way.
    if (isSilent || !looselyEqual(ZELTO.appRouter.currentLoop, room.id)) return;
    ZELTO.subHeader.loadLoop(room);
    const { total_training = 0, total_training_complete = 0 } = room.attributes;
    if (total_training_complete > 0) ZELTO.subHeader.redrawProgressBar(total_training, total_training_complete);
  }

  openTab(_tab: string): void {}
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

export class SearchView extends UnbuiltTray {
  constructor() {
    super("searchTray");
  }

  loadForm(_keepForm?: 1): void {}

  openTray(): void {
    ZELTO.headerControls.applyOpenTabStyle("#searchIcon");
    this.slide(true);
  }

  closeTray(): void {
    this.slide(false);
  }

  toggleTray(): void {
    if (this.trayOpened) this.closeTray();
    else this.openTray();
  }
}

export class SavedSearch {
  lastParams = "";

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
    /** Where a post was opened last. */
    postView?: PostView;
    prereqListModal: PrereqListModal;
    privateMessages: PrivateMessages;
    savedSearch: SavedSearch;
    searchView: SearchView;
    setupVideoPlayer: typeof setupVideoPlayer;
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
