/*
 * Declares screens whose code can be fetched apart from the client's first bundle, and mounts some
 * of them. Each declaration hands `lazyScreen` a function around `import()`, not a running import,
 * so the fetch waits until that function is called. The type argument gives the props that a
 * caller has to pass. The mounting functions name the element that a screen goes into, and the
 * chat's turns the room from an address into a number: "15" becomes 15.
 */
import type { FormBuilderProps } from "app/_components/FormBuilder";
import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import { mount } from "app/_helpers/mount";

export const LazyChat = lazyScreen<{ roomId: number }>(() => import("./Chat"));
export const LazyMyTeamDashboard = lazyScreen<StoreProps>(
  () => import("app/_components/Training/Views/MyTeamDashboard"),
);
export const LazyMyTrainingDashBoard = lazyScreen<StoreProps>(
  () => import("app/_components/Training/Views/MyTrainingDashboard"),
);
export const LazyTrainingPermissionsDashboard = lazyScreen<StoreProps>(
  () => import("app/_components/ManagementDashboards/Views/TrainingPermissions"),
);
export const LazyAdminTrainingDashboard = lazyScreen<StoreProps>(
  () => import("app/_components/Training/Views/AdminTrainingDashboard"),
);
export const LazyPlatformDashboard = lazyScreen<StoreProps>(() => import("app/_components/Platform"));
/**
 * A `roomId` of 0 is what the route passes when its address names no room.
 */
export const LazyRoomCreator = lazyScreen<{ roomId: number }>(() => import("app/_components/RoomCreator"));
export const LazyFormBuilder = lazyScreen<FormBuilderProps>(() => import("app/_components/FormBuilder"));
export const LazyCollection = lazyScreen<StoreProps & { collectionKey: string }>(
  () => import("app/_components/Collection"),
);
export const LazySearchTray = lazyScreen<StoreProps>(() => import("app/_components/SearchTray"));
export const LazySearchSplash = lazyScreen<StoreProps>(() => import("app/_components/SearchSplash"));
export const LazyMenuEditor = lazyScreen<StoreProps>(() => import("app/_components/MenuEditor"));
export const LazyTaskDashboard = lazyScreen<StoreProps>(() => import("app/_components/TaskDashboard"));

/** All rooms share one chat screen: its settings and its toasts stay when another room opens. */
export const mountChat = (room: string) =>
  mountLazyScreen("wideScreenViewContent", LazyChat, { roomId: Number.parseInt(room, 10) }, "chat");

/** The newer search tray, where an app has chosen it. */
export const mountSearchTray = () => mountLazyScreen("searchTray", LazySearchTray);

/** Offers the desktop app in the header. Nothing shows until the offer's code is there. */
export async function mountDesktopAppPrompt(): Promise<void> {
  const { default: DesktopAppPrompt } = await import("app/_components/elements/DesktopAppPrompt");
  // Looked up after the import, since the header may have changed during the wait. Without the
  // element nothing is mounted; a failed import rejects the promise for the caller.
  const element = document.getElementById("displayDesktopAppDownloadPrompt");
  if (element) mount(element, <DesktopAppPrompt />);
}
