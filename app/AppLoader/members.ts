/*
 * Fills the global `ZELTO` object from three tables, in which each entry pairs a member's name
 * with the function that makes it. `create` goes through a table in its written order, passes each
 * function the service's answer or an empty one, and puts the result on `ZELTO` before it calls
 * the next. A function that throws is caught by `attempt`, so the rest of its table is still made.
 * The tables build on each other: `collections` needs no answer and comes first, `foundation`
 * replaces its placeholders with the member's own settings, and `screens` adds the views.
 */
import { DropView } from "app/_classes/DropView";
import { hooks } from "app/_classes/Hooks";
import { notificationListActions } from "app/_classes/notificationListActions";
import { PluginNavLink } from "app/_classes/PluginNavLink";
import { routeTweens } from "app/_classes/RouteTweens";
import { Settings } from "app/_classes/Settings";
import { zeltoTweens } from "app/_classes/Tweens";
import { Comments } from "app/_collections/Comments";
import { EmailSettings } from "app/_collections/EmailSettings";
import { Fields } from "app/_collections/Fields";
import { Folders } from "app/_collections/Folders";
import { Forms } from "app/_collections/Forms";
import { Loops } from "app/_collections/Loops";
import { Managers } from "app/_collections/Managers";
import { NotificationSettings } from "app/_collections/NotificationSettings";
import { Notifications } from "app/_collections/Notifications";
import { OnlineMembers } from "app/_collections/OnlineMembers";
import { PostList } from "app/_collections/PostList";
import { Posts } from "app/_collections/Posts";
import { Profiles } from "app/_collections/Profiles";
import { Subscribed } from "app/_collections/Subscribed";
import { TrainingOverall } from "app/_collections/TrainingOverall";
import { setupVideoPlayer } from "app/_helpers/setupVideoPlayer";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { videoAnalytics } from "app/_helpers/videoAnalytics";
import { AppView } from "app/controllers/AppView";
import { AutoCompleteController } from "app/controllers/AutoComplete";
import { ClientView } from "app/controllers/ClientView";
import { ContentCreationAdditional } from "app/controllers/ContentCreationAdditional";
import { EmailSettingsView } from "app/controllers/EmailSettingsView";
import { EngagementAnalytics } from "app/controllers/EngagementAnalytics";
import { EventCalendarView } from "app/controllers/EventCalendarView";
import { FieldView } from "app/controllers/FieldView";
import { FullScreenView } from "app/controllers/FullScreenView";
import { HeaderControls } from "app/controllers/HeaderControls";
import { HeaderView } from "app/controllers/HeaderView";
import "app/controllers/HomeFeedHighlights";
import { HomeView } from "app/controllers/HomeView";
import { InfoViewIFrame } from "app/controllers/InfoViewIFrame";
import { InviteMembers } from "app/controllers/InviteMembers";
import { LeftMenuLock } from "app/controllers/LeftMenuLock";
import { LeftQuickNav } from "app/controllers/LeftQuickNav";
import { LoopsView } from "app/controllers/LoopsView";
import { LoopView } from "app/controllers/LoopView";
import { ManageesDashboard } from "app/controllers/ManageesDashboard";
import { MemberListActions } from "app/controllers/MemberListActions";
import { MemberManagement } from "app/controllers/MemberManagement";
import { ModalPostView } from "app/controllers/ModalPostView";
import { AddNewAttributeModal } from "app/controllers/Modals/AddNewAttributeModal";
import { ClonePostMsgModal } from "app/controllers/Modals/ClonePostMsgModal";
import { HistoryModal } from "app/controllers/Modals/HistoryModal";
import { InsertCodeModal } from "app/controllers/Modals/InsertCodeModal";
import { LoopViewModal } from "app/controllers/Modals/LoopViewModal";
import { ModalView } from "app/controllers/Modals/ModalView";
import { NotificationsModal } from "app/controllers/Modals/NotificationsModal";
import { PrereqListModal } from "app/controllers/Modals/PrereqListModal";
import { SyncModalMsg } from "app/controllers/Modals/SyncModalMsg";
import { NavEditorView } from "app/controllers/NavEditorView";
import { NotificationSettingsView } from "app/controllers/NotificationSettingsView";
import { OptionsMenu } from "app/controllers/OptionsMenu";
import { PolicyTrainingView } from "app/controllers/PolicyTrainingView";
import { PostEditView } from "app/controllers/PostEditView";
import { PostListView } from "app/controllers/PostListView";
import { PrivateMessages } from "app/controllers/PrivateMessages";
import { RightPanePostView } from "app/controllers/RightPanePostView";
import { SavedSearch } from "app/controllers/SavedSearch";
import { SearchView } from "app/controllers/SearchView";
import { SubHeader } from "app/controllers/SubHeader";
import { SubscribeSettingsView } from "app/controllers/SubscribeSettingsView";
import { SwitchUser } from "app/controllers/SwitchUser";
import { SyncManagementView } from "app/controllers/SyncManagementView";
import { SyncTypeComponents } from "app/controllers/SyncTypeComponents";
import { TaskListView } from "app/controllers/TaskListView";
import { TrainingOverallView } from "app/controllers/TrainingOverallView";
import { TutorialPages } from "app/controllers/TutorialPages";
import { VexEditorController } from "app/controllers/VexEditorController";
import { VexTutorialHelper } from "app/controllers/VexTutorialHelper";
import { WebSocketController } from "app/controllers/WebSocketController";
import { WhoViewed } from "app/controllers/WhoViewed";
import { WideScreenView } from "app/controllers/WideScreenView";
import { ZeltoTutorials } from "app/controllers/ZeltoTutorials";
import { AppRouter } from "app/router";
import type { NavPluginEntry } from "app/types/menu";
import dayjs from "dayjs";
import type { InitialUserInfo } from "./initialUserInfo";
// The frame's sheet comes after those of all classic screens: where rules weigh the same, the frame's count.
import "app/_css/client-main/core.css";

/** Members of the global object, in the order in which they are made: each may use those above it. */
type Members = { [Name in keyof Zelto]?: (info: InitialUserInfo) => Zelto[Name] };

/**
 * Missing and empty text both give `otherwise`. Text that is there replaces it whole, without
 * merging, and malformed text throws, which `attempt` catches around the member being made.
 */
const read = <Value>(text: string | undefined, otherwise: Value): Value => (text ? JSON.parse(text) : otherwise);

/** Members that are there before the first request. */
export const collections: Members = {
  // `AppLoader` makes this table before every request, a retry included. A retry therefore puts
  // new collections in place of the old, and a reference kept from before would point to a
  // collection that is no longer on `ZELTO`.
  loops: () => new Loops(),
  folders: () => new Folders(),
  forms: () => new Forms(),
  // Placeholder, so that reading a setting before the answer gives undefined and does not throw.
  // `foundation` makes the member again from the answer.
  clientSettings: () => ({}),
  userMenuSettings: () => ({ disabled: 1 }),
  comments: () => new Comments(),
  emailSettings: () => new EmailSettings(),
  fields: () => new Fields(),
  managers: () => new Managers(),
  notifications: () => new Notifications(),
  notificationSettings: () => new NotificationSettings(),
  posts: () => new Posts(),
  postList: () => new PostList(),
  profiles: () => new Profiles(),
  subscribed: () => new Subscribed(),
  trainingOverall: () => new TrainingOverall(),
  onlineMembers: () => new OnlineMembers(),
};

/** Members that all screens use. */
export const foundation: Members = {
  userSettingsUtils: () => userSettingsUtils,
  // A second name for the same object, so a change through one name shows through the other.
  pulse: () => userSettingsUtils,
  clientView: () => new ClientView(),
  clientSettings: (info) => Settings.read(info.client_settings),
  // Falls back to what `collections` has put there, so that table has to be made first. With
  // `{"color":2}` as text the member becomes exactly that and `disabled` is gone; without text it
  // stays `{ disabled: 1 }`.
  userMenuSettings: (info) => read(info.user_menu_settings, ZELTO.userMenuSettings),
  // Comes as a value and not as JSON text, so it is handed on unparsed; undefined when the answer
  // has none.
  globalMenuSettings: (info) => info.global_menu_settings,
  hooks: () => hooks,
  settings: () => Settings,
  setupVideoPlayer: () => setupVideoPlayer,
  videoAnalytics: () => videoAnalytics,
  SyncTypeComponents: () => SyncTypeComponents,
  tweens: () => zeltoTweens,
  routeTweens: () => routeTweens,
  routes: () => routeTweens,
  // Made last, when the rest of the foundation is on `ZELTO`. `addRouteHandlers` takes the router
  // from there, so it can run only after this entry.
  appRouter: () => new AppRouter(),
};

/**
 * The key, not the class, is the name that other code uses: `new SwitchUser()` is found as
 * `ZELTO.suView`. Order counts, because of this table a constructor finds only the entries above
 * its own.
 */
export const screens: Members = {
  appView: () => new AppView(),
  suView: () => new SwitchUser(),
  optionsMenu: () => new OptionsMenu(),
  headerView: () => new HeaderView(),
  headerControls: () => new HeaderControls(),
  homeView: () => new HomeView(),
  // Adds to the object that is already there, so plug-ins registered before this point stay and
  // references to it remain good. With `{ a }` on `ZELTO.plugins` the result is the same object
  // with `a` and `whoViewed`.
  plugins: () => Object.assign(ZELTO.plugins ?? {}, { whoViewed: new WhoViewed() }),
  PluginNavLink: () => PluginNavLink,
  // A new object each time: making `screens` again would drop the entries that were added since.
  navPlugins: () => ({}),
  notificationSettingsView: () => new NotificationSettingsView(),
  subscribeSettingsView: () => new SubscribeSettingsView(),
  emailSettingsView: () => new EmailSettingsView(),
  subHeader: () => new SubHeader(),
  loopView: () => new LoopView(),
  taskListView: () => new TaskListView(),
  loopsView: () => new LoopsView(),
  autoComplete: () => new AutoCompleteController(),
  memberManagement: () => new MemberManagement(),
  contentCreation: () => new ContentCreationAdditional(),
  searchView: () => new SearchView(),
  savedSearch: () => new SavedSearch(),
  // In spite of its capital this is one instance, unlike `FieldView` below, which is handed over
  // without `new`.
  DropView: () => new DropView(),
  leftQuickNav: () => new LeftQuickNav(),
  fullScreenView: () => new FullScreenView(),
  wideScreenView: () => new WideScreenView(),
  infoViewIFrame: () => new InfoViewIFrame(),
  leftMenuLock: () => new LeftMenuLock(),
  postListView: () => new PostListView(),
  memberListActions: () => new MemberListActions(),
  inviteMembers: () => new InviteMembers(),
  vexEditor: () => new VexEditorController(),
  VexTutorialHelper: () => VexTutorialHelper,
  navEditorView: () => new NavEditorView(),
  engagementAnalytics: () => new EngagementAnalytics(),
  eventCalendarView: () => new EventCalendarView(),
  notificationsModal: () => new NotificationsModal(),
  prereqListModal: () => new PrereqListModal(),
  postHistory: () => new HistoryModal(),
  insertCodeModal: () => new InsertCodeModal(),
  clonePostMsgModal: () => new ClonePostMsgModal(),
  addNewAttributeModal: () => new AddNewAttributeModal(),
  syncModalMsg: () => new SyncModalMsg(),
  policyTrainingView: () => new PolicyTrainingView(),
  postEditView: () => new PostEditView(),
  FieldView: () => FieldView,
  rightPanePostView: () => new RightPanePostView(),
  modalPostView: () => new ModalPostView(),
  privateMessages: () => new PrivateMessages(),
  syncManagementView: () => new SyncManagementView(),
  trainingOverallView: () => new TrainingOverallView(),
  tutorials: () => new ZeltoTutorials(),
  tutorialPages: () => new TutorialPages(),
  manageesDashboard: () => new ManageesDashboard(),
  // The store is read at this moment. None of the tables makes it, so it has to be on `ZELTO`
  // before `screens` is made.
  webSocketController: () => new WebSocketController(ZELTO.store),
  modalView: () => new ModalView(),
  loopModal: () => new LoopViewModal(),
  notificationListActions: () => notificationListActions,
  dateLibrary: () => dayjs,
};

/** Runs a part of the start. One that fails leaves the others alone, and is reported like any uncaught error. */
export function attempt(part: () => void): boolean {
  try {
    part();
    return true;
  } catch (failure) {
    // `reportError` raises the window's error event and does not throw, so control comes back to
    // the caller with false.
    reportError(failure);
    return false;
  }
}

/** Makes the members of a table, and says whether all are there. */
export function create(members: Members, info: InitialUserInfo = {}): boolean {
  // `Object.entries` keeps the written order of these names. When `make` throws, the assignment is
  // not reached and the member keeps its former value: malformed `user_menu_settings` leave `{
  // disabled: 1 }` in place.
  const made = Object.entries(members).map(([name, make]) =>
    attempt(() => Object.assign(ZELTO, { [name]: make(info) })),
  );
  // Checked only after all have been tried. If the second of three throws, `made` is [true, false,
  // true]: the third member exists and the result is false. An empty table gives true.
  return !made.includes(false);
}

/**
 * Merges with the other declarations of `Zelto`. The tables accept only names that are declared in
 * it, so a new member needs its type here or in one of those.
 */
declare global {
  interface Zelto {
    userMenuSettings: Record<string, unknown>;
    globalMenuSettings?: unknown;
    /** Ids of the people whose training the member follows. */
    direct_report?: number[];
    /** Plug-ins' entries of the menu, by their uid. */
    navPlugins: Record<string, NavPluginEntry>;
    dateLibrary: typeof dayjs;
  }
}
