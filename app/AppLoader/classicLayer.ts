/** What the classic screens stand on, as long as the shell does not draw any. */
import "app/_helpers/DomLibrarySetup/elements";
import "app/_helpers/DomLibrarySetup/gestures";
import { hooks } from "app/_classes/Hooks";
import { Settings } from "app/_classes/Settings";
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
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { flags, isDesktopApp } from "app/_helpers/y/platform";
import { AppView } from "app/controllers/AppView";
import type { Form } from "app/types/forms";
import type { Folder, Loop } from "app/types/rooms";
import { history } from "backbone";

/** What the shell starts with. */
export interface InitialUserInfo {
  /**
   * JSON text; when it is missing or empty, the settings become an empty object.
   */
  client_settings?: string;
  loops?: Loop[];
  folders?: Folder[];
  forms?: Form[];
}

/**
 * Puts the collections and helpers on `ZELTO`, fills three of the collections, and only then makes
 * the view and starts the history. Starting the history looks up the present address at once, so
 * whatever a route uses has to be there before.
 */
export function startClassicLayer({ client_settings, loops, folders, forms }: InitialUserInfo): void {
  // The whole object is built before anything is assigned: settings that are not valid JSON throw
  // here and leave `ZELTO` as it was.
  Object.assign(ZELTO, {
    loops: new Loops(),
    folders: new Folders(),
    forms: new Forms(),
    comments: new Comments(),
    emailSettings: new EmailSettings(),
    fields: new Fields(),
    managers: new Managers(),
    notifications: new Notifications(),
    notificationSettings: new NotificationSettings(),
    posts: new Posts(),
    postList: new PostList(),
    profiles: new Profiles(),
    subscribed: new Subscribed(),
    trainingOverall: new TrainingOverall(),
    onlineMembers: new OnlineMembers(),
    clientSettings: client_settings ? JSON.parse(client_settings) : {},
    userSettingsUtils,
    pulse: userSettingsUtils,
    hooks,
    settings: Settings,
    appRouter: { currentLoop: 0, currentFolder: 0, navigate: history.navigate.bind(history) },
  });
  // Filled once all collections are on `ZELTO`, so that listeners to a reset can reach the others.
  // `init` is handed on to those listeners, which can tell this first filling from later ones by
  // it.
  ZELTO.loops.reset(loops, { init: true });
  ZELTO.folders.reset(folders, { init: true });
  ZELTO.forms.reset(forms, { init: true });
  new AppView();
  // Addresses are real paths in a browser. In the native app and the desktop app the route stands
  // behind `#` instead, as `pushState` is off there.
  history.start({ root: "", pushState: !flags.isNative && !isDesktopApp() });
}
