import { hooks } from "app/_classes/Hooks";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import { unmountComponent } from "app/_helpers/y/page";
import type { RouteHandlers } from "app/router/routes";
import jQuery from "jquery";
import type { ComponentType } from "react";
import {
  LazyAdminTrainingDashboard,
  LazyCollection,
  LazyMenuEditor,
  LazyMyTeamDashboard,
  LazyMyTrainingDashBoard,
  LazyPlatformDashboard,
  LazyRoomCreator,
  LazySearchSplash,
  LazyTaskDashboard,
  LazyTrainingPermissionsDashboard,
  mountChat,
} from "../lazyScreens";
import { renderFormBuilder } from "./formBuilderGate";

const show = (Screen: ComponentType<StoreProps>) => () => mountLazyScreen("wideScreenViewContent", Screen);

/** Screens over the whole main panel. Their step in `RouteTweens` brings the pane forward. */
export const dashboards: RouteHandlers = {
  training: show(LazyAdminTrainingDashboard),
  managees: show(LazyMyTeamDashboard),
  trainingPermissions: show(LazyTrainingPermissionsDashboard),
  mytraining: show(LazyMyTrainingDashBoard),
  platform: show(LazyPlatformDashboard),
  tasks: show(LazyTaskDashboard),
  menuEditor: show(LazyMenuEditor),
  roomCreator: (rest) => {
    const [, room] = (rest ?? "").split("/");
    const roomId = Number(room) || 0;
    mountLazyScreen("wideScreenViewContent", LazyRoomCreator, { roomId });
  },
  collection: (rest) => {
    // The menu says what a collection holds, and a page that begins at this address has no menu yet.
    if (ZELTO.store.getState().menu.isLoading) ZELTO.appRouter.navigate("/", { trigger: true });
    else mountLazyScreen("wideScreenViewContent", LazyCollection, { collectionKey: (rest ?? "").slice(1) });
  },
  formBuilder: () => renderFormBuilder("forms"),
  editForm: (form) => renderFormBuilder("edit", form),
  cloneForm: (form) => renderFormBuilder("clone", form),
  chatPage: (room) => {
    const { appRouter } = ZELTO;
    const { currentLoop } = appRouter;
    appRouter.currentLoop = room;
    // The list and its title still belong to the place before, which is current again after the chat.
    hooks.once("leave:chatPage", () => {
      appRouter.currentLoop = currentLoop;
    });
    mountChat(room);
    jQuery(".navLink").removeClass("navSelected");
    jQuery(`#navLinkl${room}`).addClass("navSelected");
  },
  calendarView: () => {
    unmountComponent();
    ZELTO.eventCalendarView.openCalendarAllScreen();
  },
  memberManagementView: () => ZELTO.memberManagement.setUp(),
  engagementAnalytics: () => ZELTO.engagementAnalytics.start(),
  searchSplash: () => mountLazyScreen("extraInfoViewContent", LazySearchSplash),
};
