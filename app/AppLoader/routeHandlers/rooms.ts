import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { startsAnew } from "app/_helpers/DomLibrarySetup/requests";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { openDashboard } from "app/_helpers/RoomDashboardLoader";
import RoomTypeNavigationHelper from "app/_helpers/RoomTypeNavigationHelper";
import { requestOrThrow } from "app/_helpers/request";
import { forgetRoomDrawings, onceRoomIsDrawn, onRoomDrawing } from "app/_helpers/roomDrawing";
import { ServiceError, statusOf } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import { isNarrow } from "app/_helpers/y/platform";
import { Loop } from "app/_models/Loop";
import type { RouteHandlers } from "app/router/routes";
import type { ListAnswer } from "app/types/lists";
import type { Post } from "app/types/posts";
import jQuery from "jquery";

function enterRoom(room: string): void {
  ZELTO.routes.infoUp();
  ZELTO.appRouter.moveToLoop(room, false, true);
}

/**
 * Fetches a room before it is shown. Until the room is there, the frame stays as it was. When the room cannot be had,
 * the address becomes that of the place that is still shown. A page that began with the room's address shows no place
 * yet, and gets the home list.
 */
function fetchRoom(id: string, show: (room: Loop) => void): void {
  const { appRouter, loops } = ZELTO;
  const { initial } = appRouter;
  if (!appRouter.keepsList) appRouter.listFragment = undefined;
  new Loop({ loop_id: Number(id) }).fetch({
    signal: whileHere(),
    success: () => {
      const room = loops.get(id);
      if (room) show(room);
    },
    error: (_room, request) => {
      if (startsAnew(request.status)) return;
      tellFailure(request);
      if (initial || !looselyEqual(appRouter.currentLoop, id))
        appRouter.navigate(initial ? "/" : appRouter.placeAddress, { trigger: true, replace: true });
    },
  });
}

/** Rooms that the member is in are known from the start. */
function onceKnown(id: string, show: () => void): void {
  if (ZELTO.loops.get(id)) show();
  else fetchRoom(id, show);
}

function showDetails(id: string): void {
  const { appRouter, loops, loopsView } = ZELTO;
  const { initial } = appRouter;
  onceKnown(id, () => {
    if (initial) appRouter.moveToLoop(id, false, true);
    else loops.loadLoop(id, false, true);
    // Beside the room's own list its details say nothing new, so the list becomes that of all rooms.
    if (jQuery("#headerIcon").is(":visible")) return;
    appRouter.moveToLoop("loops");
    loopsView.load(appRouter.getParameterByName("public"));
  });
}

/** Opens the room's list and page once the service has sent the room. `goOn` runs before the page is drawn. */
function openFetched(id: string, goOn: (room: Loop) => void): void {
  const { appRouter, loops, tweens } = ZELTO;
  const { keepsList } = appRouter;
  tweens.infoLoading();
  whileHere().addEventListener("abort", () => tweens.doneInfoLoading(), { once: true });
  fetchRoom(id, (room) => {
    loops.fresh = room;
    appRouter.keepList(keepsList);
    enterRoom(id);
    goOn(room);
  });
}

/** The help desk has two names in addresses. */
const tabsWithDashboard: Record<string, string> = { training: "training", ticketing: "helpDesk", helpDesk: "helpDesk" };

function showTab(room: Loop): void {
  const { appRouter, loopView, tweens } = ZELTO;
  if (isNarrow()) {
    if (!appRouter.getParameterByName("override")) {
      appRouter.currentTab = "details";
      tweens.onList();
      return;
    }
    tweens.onInfo();
  }
  const tab = appRouter.getParameterByName("tab");
  appRouter.currentTab = tab;
  onceRoomIsDrawn(room.id, () => {
    loopView.navigateToTab(tab);
    const roomTabDefault = tabsWithDashboard[tab];
    if (roomTabDefault) openDashboard({ roomTabDefault, roomId: room.id, tabSwitch: true });
  });
}

interface TypedList {
  /** The entry that the choice of folders shows. */
  option: string;
  kind: "events" | "tickets" | "tasks";
  filter: string;
  /** Opens the tab that belongs to the list; false when the room has none. */
  openTab(room: Loop): boolean;
}

const events: TypedList = {
  option: "upcomingEvents",
  kind: "events",
  filter: "upcoming",
  openTab: (room) => {
    if (!room.get("only_events")) return false;
    ZELTO.loopView.navigateToTab("events");
    return true;
  },
};

const tickets: TypedList = {
  option: "allOpen",
  kind: "tickets",
  filter: "all_open",
  openTab: (room) => {
    if (!room.get("only_tickets") || !ZELTO.userSettingsUtils.isAdminOfRoom(room.id)) return false;
    ZELTO.loopView.navigateToTab("helpDesk");
    openDashboard({ roomTabDefault: "helpDesk", roomId: room.id, tabSwitch: true });
    return true;
  },
};

function tasks(): TypedList {
  const asked = ZELTO.appRouter.getParameterByName("filter");
  // For an address without a filter, none of the choices is marked.
  const option = asked === "all_tasks_mine" ? "allTasksMine" : "openTasksMine";
  const { user_id } = ZELTO.store.getState().userSettings;
  return {
    option: asked ? option : "-4",
    kind: "tasks",
    filter: `${encodeURIComponent(asked || "open_tasks_mine")}&assigned_to=${user_id}`,
    openTab: (room) => {
      if (!room.get("contains_task")) return false;
      ZELTO.loopView.navigateToTab("tasks");
      return true;
    },
  };
}

/** The list's tab opens each time a room is drawn, until a room without such a tab is drawn. */
function openTypedList(room: string, { option, kind, filter, openTab }: TypedList): void {
  onceKnown(room, () => {
    enterRoom(room);
    ZELTO.postListView.setFolderFilter(false, option);
    ZELTO.postList.newList(kind, room, `type=loops&filter=${filter}`);
    if (isNarrow()) {
      ZELTO.tweens.onList();
      return;
    }
    onRoomDrawing((drawn) => {
      if (!openTab(drawn)) forgetRoomDrawings();
    });
  });
}

/** A list of a room, or of a folder, that the address describes. */
function openChosenList(place: string, list: TypedList): void {
  const { appRouter, postList, routes, subHeader, tweens } = ZELTO;
  const type = appRouter.getParameterByName("type");
  if (!type) {
    openTypedList(place, list);
    return;
  }
  const isRoom = type === "loops";
  routes.infoUp();
  const room = isRoom ? place : appRouter.initial && ZELTO.folders.get(place)?.get("loop_id");
  if (room && !looselyEqual(appRouter.currentLoop, room)) enterRoom(String(room));
  else subHeader.bringTitleBack();
  if (isNarrow()) tweens.onList();
  const filter = encodeURIComponent(appRouter.getParameterByName("filter"));
  postList.newList(list.kind, place, `type=${isRoom ? "loops" : "folders"}&filter=${filter}`);
  if (list === events && appRouter.getParameterByName("tab") === "events")
    appRouter.navigate(`/events/${place}/posts`, { trigger: true });
}

/** Lists a room's members or archived posts beside the room's page. */
const openSideList = (kind: "members" | "archived") => (room: string, rest: string | null) => {
  const { appRouter, postList, subHeader } = ZELTO;
  // After the room's chat, the room's page is not shown yet.
  const isShown = looselyEqual(appRouter.currentLoop, room) && subHeader.isOf(room);
  if (appRouter.initial || !isShown) enterRoom(room);
  else subHeader.bringTitleBack();
  postList.newList(kind, room, rest ? rest.replace("?", "") : "q=");
};

/** The folder of a room that the member is not in is known by its posts only. */
async function openFolder(id: string): Promise<void> {
  const { appRouter, folders } = ZELTO;
  const known = folders.get(id)?.get("loop_id");
  if (known) {
    appRouter.moveToLoop(known, Number(id));
    return;
  }
  const signal = whileHere();
  const { initial, placeAddress } = appRouter;
  try {
    const { posts } = await requestOrThrow<ListAnswer>(`/folders/${id}/posts?limit=1&offset=0`, { signal });
    const [room] = recordsIn<Post>(posts).map(({ loop_id }) => String(loop_id));
    if (!room) throw new ServiceError();
    onceKnown(room, () => appRouter.moveToLoop(room, Number(id), true));
  } catch (failure) {
    if (signal.aborted || startsAnew(statusOf(failure))) return;
    tellFailure(failure);
    appRouter.navigate(initial ? "/" : placeAddress, { trigger: true, replace: true });
  }
}

/** An address names the post alone; other screens may say in which room the post is, or that it is a member's page. */
function openPost(...parts: string[]): void {
  const { appRouter, postList, posts, postListView, routes } = ZELTO;
  const [post = "", room = 0] = parts.reverse();
  // Members who come by a link, or go back, have tapped no row: the post's row is marked here.
  postListView.showSelectedPost(post);
  if (!postList.isStarted || room === "profile") appRouter.moveToLoop(room);
  posts.loadPost(post);
  routes.postUp();
}

/** Rooms, their tabs and lists, and posts. */
export const rooms: RouteHandlers = {
  loopDetailsView: showDetails,
  loopListView: (room) => openFetched(room, RoomTypeNavigationHelper),
  tabView: (room) => openFetched(room, showTab),
  eventDefaultView: (room) => openTypedList(room, events),
  ticketDefaultView: (room) => openTypedList(room, tickets),
  tasksDefaultView: (room) => openTypedList(room, tasks()),
  eventListView: (place) => openChosenList(place, events),
  ticketListView: (place) => openChosenList(place, tickets),
  folderListView: openFolder,
  membersList: openSideList("members"),
  archivedList: openSideList("archived"),
  viewPost: openPost,
};
