/*
 * Opens a room on a starting tab and post list. The room's own settings come first, and the form
 * types of its folders fill in whatever is not set. Both choices and the room's id form one entry,
 * which is handed to a list of steps in turn. The tab and the dashboard go through
 * `onceRoomIsDrawn`, while the folder filter and the new list are requested straight away.
 */
import {
  getDefaultRoomEntryTabAndListForFormTypes,
  getUniqueFormTypeNameForFolderList,
  type RoomEntry,
} from "app/_components/RoomCreator/Utils/RoomCreatorHelper";
import type { Loop } from "app/_models/Loop";
import { openDashboard } from "./RoomDashboardLoader";
import { onceRoomIsDrawn } from "./roomDrawing";
import { isNarrow } from "./y/platform";

export interface RoomEntryDefaults extends RoomEntry {
  roomId: number;
}

type Step = (entry: RoomEntryDefaults) => void;

/**
 * Lists that a room can open with, as kind and query. Any other name keeps the list of all posts, which is shown
 * already.
 */
const lists: Partial<Record<string, (userId?: number) => [kind: string, filter: string]>> = {
  targeted: () => ["targeted", ""],
  upcomingEvents: () => ["events", "upcoming"],
  allOpen: () => ["tickets", "all_open"],
  // The "&" adds a second parameter to the query: for user 7 it ends as
  // "filter=open_tasks_mine&assigned_to=7".
  openTasksMine: (userId) => ["tasks", `open_tasks_mine&assigned_to=${userId}`],
};

const setListenerNavigateToTab: Step = ({ roomTabDefault, roomId }) =>
  onceRoomIsDrawn(roomId, () => {
    if (isNarrow()) ZELTO.tweens.onList();
    else ZELTO.loopView.navigateToTab(roomTabDefault);
  });

/**
 * A list name is passed on if `lists` knows it; for any other name the filter gets undefined.
 */
const setFolderFilter: Step = ({ postListDefault }) =>
  ZELTO.postListView.setFolderFilter(false, postListDefault in lists ? String(postListDefault) : undefined);

const fetchNewList: Step = ({ postListDefault, roomId }) => {
  const list = lists[postListDefault]?.(ZELTO.store.getState().userSettings.user_id);
  // "upcomingEvents" in room 5 asks for the kind "events" with "type=loops&filter=upcoming".
  if (list) ZELTO.postList.newList(list[0], roomId, `type=loops&filter=${list[1]}`);
};

/**
 * `openDashboard` checks for itself whether the member administers the room. The entry has no
 * `tabSwitch`, so the dashboard waits for the room to be drawn.
 */
export function getRoomActionsBasedOnType({ roomTabDefault }: RoomEntry): Step[] {
  const hasDashboard = roomTabDefault === "helpDesk" || roomTabDefault === "training";
  return [setListenerNavigateToTab, setFolderFilter, fetchNewList, ...(hasDashboard ? [openDashboard] : [])];
}

/** A room opens on what its folders are for, unless its administrators have chosen otherwise. */
export default function RoomTypeNavigationHelper(room: Loop): void {
  const { folders = [], meta } = room.attributes;
  const types = getUniqueFormTypeNameForFolderList(folders, ZELTO.store.getState().forms.forms);
  const byFolders = getDefaultRoomEntryTabAndListForFormTypes(types);
  // With `||` an empty setting falls back as well, and tab and list do so independently of each
  // other.
  const entry: RoomEntryDefaults = {
    roomTabDefault: meta?.roomTab || byFolders.roomTabDefault,
    postListDefault: meta?.postListRoute || byFolders.postListDefault,
    roomId: room.id as number,
  };
  for (const step of getRoomActionsBasedOnType(entry)) step(entry);
}
