/**
 * Screens that are still to come. Each stands here under its right name with just what other code already calls, so
 * that the start-up makes every member in its place. Who builds one moves it to a module of its own, with its line of
 * the declaration below.
 */
import { View } from "app/_classes/View";
import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import { html } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { openDashboard } from "app/_helpers/RoomDashboardLoader";
import { registerTemplates, render } from "app/_helpers/render";
import { tween } from "app/_helpers/tween";
import { decodeEntities } from "app/_helpers/y/format";
import { unmountComponent } from "app/_helpers/y/page";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { richText } from "app/_helpers/y/richText";
import type { Loop } from "app/_models/Loop";
import type { Post } from "app/_models/Post";
import homePageTemplate from "app/_templates/client-main/homePageTemplate.html?raw";
import userOptionsTemplate from "app/_templates/client-main/userOptionsTemplate.html?raw";
import type { ListAnswer } from "app/types/lists";
import jQuery from "jquery";
import "app/_css/client-main/unbuilt.css";

// Runs when the module loads, so that the render calls below find both templates. The property
// names are the names that render is given.
registerTemplates({ homePageTemplate, userOptionsTemplate });

type Id = number | string;

/**
 * One component serves all panes that have nothing to show yet. Its module is imported only when
 * lazyScreen calls this function.
 */
const Nothing = lazyScreen<StoreProps>(() => import("app/_components/UnbuiltScreen"));

/** Says in the place of a screen that there is none. */
const showNothing = (paneId: string) => mountLazyScreen(paneId, Nothing);

/**
 * For screens that take the wide pane. The placeholder is mounted first, and then the wide view is
 * told to show its local content.
 */
function showNothingWide(): void {
  showNothing("wideScreenViewContent");
  ZELTO.wideScreenView.localView();
}

// The frame

/** For now without the members whom one may act as. */
export class OptionsMenu extends View {
  /**
   * The menu's own element comes and goes with open and close, so the view is tied to the element
   * around it, which stays.
   */
  constructor() {
    super({ el: "#client" });
  }

  override handlers() {
    // Returns a handler for a fixed address. The profile's handler calls it only at the tap, so
    // that the user's id is read then and not when the handlers are made.
    const open = (address: string) => () => ZELTO.appRouter.navigate(address, { trigger: true });
    return {
      ...super.handlers(),
      "tap #optionsProfile": () => open(`/members/${ZELTO.store.getState().userSettings.user_id}/profiles`)(),
      "tap #liSubscriptions": open("/notifications/?type=subscribed&nav=1"),
      "tap #liNotifications": open("/notifications/?type=priority"),
      "tap #optionsLogout": () => ZELTO.appRouter.trigger("route:logout"),
    };
  }

  /**
   * Works as a switch: a second call closes the menu. Whether it is open is read from the page
   * itself, so there is no flag to keep in step.
   */
  open(): void {
    if (this.$("#userOptionsMenu").length > 0) {
      this.close();
      return;
    }
    // A shallow copy, so that a template writing a field of userInfo does not change the store's
    // object.
    const userInfo = { ...ZELTO.store.getState().userSettings };
    this.$el.append(render("userOptionsTemplate", { userInfo, me: 0, isMobileNative: flags.isNative }));
    // Must follow the append, because the part is found only once the template's markup stands in
    // the element.
    this.$(".sectionSwitch").remove();
  }

  /**
   * Without an open menu the selection is empty and nothing happens.
   */
  close(): void {
    this.$("#userOptionsMenu").remove();
  }
}

/** For now without a page of a plug-in's own. */
export class HomeView extends View {
  /**
   * LoopView draws into the same element, so whichever of the two draws last replaces the other's
   * content.
   */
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
        // Read at the tap, so the search names the user as the store knows him then.
        // URLSearchParams encodes the values: "Ann" and "Lee" give txt_assigned_to=Ann+Lee.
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

  /**
   * Fetches the home page's data and draws it into the information pane. Leaving home cancels a
   * request that is still under way; one that has finished is not affected by the abort.
   */
  load(): void {
    if (flags.device === MOBILE) return;
    // An answer without "home" leaves the pane as it is. The "render" hook comes after the markup
    // is in place, so that its listeners can find the new elements.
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
  /**
   * Does nothing, like navBubbleUpdate below; both exist so that calls to the classic menu have a
   * target.
   */
  adjustIconColor(): void {}
  navBubbleUpdate(_selector: string, _count: number): void {}
  /** Entries that plug-ins have added. */
  readonly myPlugins: string[] = [];
}

export class SwitchUser {
  show(): void {}
}

export class NotificationSettingsView {
  render(): void {
    showNothing("infoViewContent");
  }
}
export class SubscribeSettingsView {
  render(): void {
    showNothing("infoViewContent");
  }
}
/**
 * Unlike the two settings screens above, this one leaves the pane untouched and shows no
 * placeholder.
 */
export class EmailSettingsView {
  render(): void {}
}
/**
 * Empty classes such as this one can still be constructed, and they give the members of the
 * declaration below their types.
 */
export class NotificationsModal {}
export class VexTutorialHelper {}
export class ZeltoTutorials {}
export class TutorialPages {}
export class LeftQuickNav {}
export class LeftMenuLock {}
export class NavEditorView {}

/** A plug-in's entry in the menu. Plug-in code makes them while the client starts. For now all open in the wide pane. */
export class PluginNavLink {
  /**
   * The object itself holds nothing; making it registers the entry in the menu, the address and
   * the plug-in's loader. With id "wiki" and title "Team Pages" the address is "wiki/Team-Pages",
   * which stands for "/routeLinkwiki/0/plugins/0". A second entry with the same id replaces the
   * first in navPlugins and plugins.
   */
  constructor({ id, title, url, iconUrl }: { id: string; title: string; url: string; iconUrl?: string }) {
    const href = `${id}/${title.replaceAll(" ", "-")}`;
    ZELTO.navPlugins[id] = { key: id, id, uid: id, type: "plugin", name: title, title, href, icon: iconUrl };
    // The first part of this path has to equal the key under which the next line stores the
    // loader.
    ZELTO.appRouter.registerAlias(href, `/routeLink${id}/0/plugins/0`);
    // Builds a new object instead of adding to the old one, so code that kept the earlier object
    // does not see the entry. The url is opened only when load is called.
    ZELTO.plugins = { ...ZELTO.plugins, [`routeLink${id}`]: { load: () => ZELTO.wideScreenView.openView(url) } };
  }
}

export const yframe = { init(): void {} };

// Post lists and posts

/** The post page, shown by the right pane and by a dialog; for now the post's title. */
export class PostView extends View {
  /**
   * "declare" gives the type without creating a field. A real field could overwrite with undefined
   * what the parent's constructor has set.
   */
  declare model: Post;
  /**
   * The element to draw into, set from outside. While it is null, render and cleanUp work on an
   * empty jQuery selection and change nothing in the page.
   */
  box: HTMLElement | null = null;

  /**
   * Draws at once if the model's data is there, otherwise at its next "sync". Dropping the earlier
   * listeners first keeps a previous call that is still waiting from drawing as well. The model
   * has to be set beforehand; the id is not used.
   */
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

  /**
   * Removes only what was drawn; box and model stay set, so render can fill the same element
   * again.
   */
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
/**
 * Takes the calls about dropped files and native uploads without acting on them, so neither
 * progress nor an answer or error shows anywhere through it.
 */
export class DropView {
  manualDrop(_file: File, _settings: string, _variant: string): void {}
  nativeUpload(_uploadId: number, _percent: number, _file: object): void {}
  nativeSuccess(_uploadId: number, _answer: unknown): void {}
  nativeFailure(_uploadId: number, _error: object): void {}
}
export class VexEditorController {}
export class InsertCodeModal {}
/** A tray without its content. */
class UnbuiltTray {
  /**
   * The state of the tray, changed here only by slide; SearchView decides by it whether to open or
   * close.
   */
  trayOpened = false;
  private readonly id: string;

  /**
   * The id comes without "#", which slide adds.
   */
  constructor(id: string) {
    this.id = id;
  }

  /**
   * Opens or closes the tray. A call for the state it already has returns at once, so repeated
   * calls neither restart the movement nor reset the header's tab.
   */
  protected slide(isOpen: boolean): void {
    if (isOpen === this.trayOpened) return;
    this.trayOpened = isOpen;
    const tray = jQuery(`#${this.id}`).show();
    // The body is filled and shown on closing too, because its width is measured below and it
    // should stay visible while it moves. An earlier closing may have left it hidden.
    const body = tray.find(".trayBody").html('<p class="unbuiltScreen">This page is not available.</p>').show();
    const element = tray.get(0);
    // Reads the field when the movement ends, not the argument of this call. If the tray is opened
    // again before a closing has finished, the late callback therefore leaves the body visible.
    const onComplete = () => body.toggle(this.trayOpened);
    // A body 300 pixels wide moves the tray to x = -300 on opening and back to 0 on closing. If
    // the page has no such tray, nothing moves, though trayOpened has changed.
    if (element) tween(element, 0.3, { x: isOpen ? -(body.outerWidth() ?? 0) : 0 }, { onComplete });
    // Only closing is handled here; the style of an open tab depends on the tray, so SearchView
    // applies its own before sliding.
    if (!isOpen) ZELTO.headerControls.closedTabStyle();
  }
}

export class PostEditView extends UnbuiltTray {
  isPM?: boolean | number;
  editing: number | string = 0;

  constructor() {
    super("postEditTray");
  }

  /**
   * Also called from the home page's button for a new post.
   */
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

/** The tabs of a room, with their phrase and who sees them. */
const roomTabs: [tab: string, phrase: string, isShown: (room: Loop, isAdmin: boolean) => unknown][] = [
  ["details", "details", () => true],
  ["tasks", "tasks", (room) => room.get("contains_task")],
  ["training", "training", (room, isAdmin) => isAdmin && room.get("contains_training")],
  ["helpDesk", "help_desk", (room, isAdmin) => isAdmin && room.get("contains_tickets")],
  ["events", "calendar", (room) => room.get("contains_events")],
  ["policy", "policy", (room, isAdmin) => isAdmin && room.get("contains_policy")],
  ["analytics", "analytics", (_room, isAdmin) => isAdmin || ZELTO.userSettingsUtils.isTeamAdmin()],
];

/** A room's name, description and tabs. The tabs are empty, but for the dashboards that others draw into them. */
export class LoopView extends View {
  /**
   * Has to be set before render, openTab or navigateToTab runs, since all three read it; loadLoop
   * does so first.
   */
  declare model: Loop;
  /** The statuses of the tasks that the room lists. */
  taskOptionsHolder?: { validDoneValues?: string[]; mineOnly?: unknown };

  constructor() {
    super({ el: "#infoViewContent" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .barTab": ({ currentTarget }: JQuery.TriggeredEvent) => this.openTab(currentTarget.dataset.tab),
    };
  }

  /** Routes wait for the drawing to open a tab. A silent load is for somebody who stays where he is. */
  loadLoop(room: Loop, _second?: unknown, silent = false): void {
    // The order matters: render reads the model, and the "loopView" hook at the end fires when the
    // tabs are already drawn.
    this.model = room;
    this.render();
    if (!silent && looselyEqual(ZELTO.appRouter.currentLoop, room.id)) {
      ZELTO.subHeader.loadLoop(room);
      // Missing counts become 0, and the bar is redrawn only if something is complete: 3 of 10
      // gives redrawProgressBar(10, 3), while 0 of 10 makes no call.
      const { total_training = 0, total_training_complete = 0 } = room.attributes;
      if (total_training_complete > 0) ZELTO.subHeader.redrawProgressBar(total_training, total_training_complete);
    }
    // Fires for every load that is not silent, even if the room is not the current one and the
    // sub-header was left alone.
    if (!silent) ZELTO.hooks.trigger("loopView", "render", room.id, room);
  }

  override render(): this {
    const { model } = this;
    // Taken off its object and called as a plain function below, so it must not depend on "this".
    const { isAdminOfRoom } = ZELTO.userSettingsUtils;
    // The buttons keep the order of roomTabs. "details" is shown to everybody and stands first,
    // and navigateToTab relies on that when it falls back to the first tab.
    const tabs = roomTabs
      .filter(([, , isShown]) => isShown(model, isAdminOfRoom(model.id)))
      .map(([tab, phrase]) => {
        const label = ZELTO.___.t(phrase);
        return html`<button type="button" class="barTab" id="${tab}Tab" data-tab="${tab}">${label}</button>`;
      });
    // Both components are unmounted while their elements are still in the page. Replacing the
    // markup first would remove the elements without letting the components clean up.
    unmountComponent("#roomTabContent");
    unmountComponent("#loop-training-mount-node");
    // The markup object is turned into a string, which is what jQuery's html() parses.
    // decodeEntities() returns the function that decodes, hence the two pairs of parentheses
    // around the name.
    this.$el.html(
      String(html`<section class="unbuiltRoom">
        <h2>${decodeEntities()(model.get("name"))}</h2>
        <nav>${tabs}</nav>
        <div id="roomTabContent"></div>
      </section>`),
    );
    // Needs the markup just written, because it looks for the tab buttons and the content element
    // in it.
    this.navigateToTab("details");
    ZELTO.tweens.doneInfoLoading();
    return this;
  }

  /**
   * The tab is changed first, so that the mount node for training or the help desk is in place
   * when openDashboard is called. The dashboard gets the name as it was asked for.
   */
  openTab(tab: string): void {
    this.navigateToTab(tab);
    openDashboard({ roomTabDefault: tab, roomId: this.model.id, tabSwitch: true });
  }

  /** A tab that the room does not show leads to its details. */
  navigateToTab(asked: string): void {
    // Takes the mark off every tab and keeps the plain elements, since dataset and classList are
    // used below.
    const tabs = this.$(".barTab").removeClass("active").get();
    // "ticketing" is accepted as a second name of the help desk's tab.
    const name = asked === "ticketing" ? "helpDesk" : asked;
    // Only the tabs that were drawn are searched. If a member asks for "policy", there is no such
    // button, and the first tab is taken.
    const tab = tabs.find(({ dataset }) => dataset.tab === name) ?? tabs[0];
    tab?.classList.add("active");
    unmountComponent("#roomTabContent");
    unmountComponent("#loop-training-mount-node");
    const content = this.$("#roomTabContent").empty();
    // Compares the tab found, not the name asked for, so that a fallback shows the description
    // too. The branches after it are reached only if the asked tab exists.
    if (tab === tabs[0]) content.html(`<div class="rich">${richText(this.model.get("description"))}</div>`);
    else if (name === "training" || name === "helpDesk") content.html('<div id="loop-training-mount-node"></div>');
    else showNothing("roomTabContent");
  }

  /** Whether a folder of the room has posts of a type that begins so. */
  isTypeLikeEnable(roomId: Id, prefix: string): boolean {
    // The id may be a string, and "12" and 12 both give 12. A folder whose form is not found
    // counts as no match, and the search ends at the first folder that fits.
    return ZELTO.folders.foldersViewableInLoop(Number.parseInt(String(roomId), 10)).some((folder) =>
      ZELTO.forms
        .get(folder.get("form_id") ?? 0)
        ?.get("form_type_name")
        ?.startsWith(prefix),
    );
  }

  getTasksProgress(_mineOnly?: unknown, _isRefresh?: boolean): void {}
}

export class LoopsView {
  /**
   * Any non-empty string asks for the public rooms: load("1") lists with "q=&my=0", load() with
   * "q=".
   */
  load(isPublic?: string): void {
    ZELTO.postList.newList("loops", false, isPublic ? "q=&my=0" : "q=");
  }
}

export class TaskListView {}
export class MemberListActions {}
export class EventCalendarView {
  openCalendarAllScreen(): void {
    showNothingWide();
  }
}
export class PrivateMessages {}
export class LoopViewModal {}

// Searching

export class SearchView extends UnbuiltTray {
  constructor() {
    super("searchTray");
  }

  loadForm(_keepForm?: 1): void {}

  openTray(): void {
    // Marks the search icon as the open tab; the way back is in slide, which resets the style on
    // closing.
    ZELTO.headerControls.applyOpenTabStyle("#searchIcon");
    this.slide(true);
  }

  closeTray(): void {
    this.slide(false);
  }

  /**
   * Goes through openTray and closeTray instead of calling slide, so that the icon's style changes
   * together with the tray.
   */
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

  /**
   * Shows the placeholder in the wide pane; "visible" keeps its value.
   */
  setUp(): void {
    showNothingWide();
  }

  closeView(_force?: 1): void {}
}

export class EngagementAnalytics {
  start(): void {
    showNothingWide();
  }
}

export class InviteMembers {}
export class AddNewAttributeModal {}
export class SyncModalMsg {}
export class SyncManagementView {}
export const SyncTypeComponents = {};

/**
 * Adds these members to the Zelto interface for the type checker only; nothing is created or
 * assigned here. It lets the code above use ZELTO.postEditView and the others with their types. An
 * entry moves out together with its class.
 */
declare global {
  interface Zelto {
    addNewAttributeModal: AddNewAttributeModal;
    autoComplete: AutoCompleteController;
    clonePostMsgModal: ClonePostMsgModal;
    contentCreation: ContentCreationAdditional;
    /**
     * Holds an instance despite the capital letter, whereas the entries with "typeof" hold the
     * class or value itself.
     */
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
    /**
     * The class itself, because plug-in code makes the entries with "new".
     */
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
