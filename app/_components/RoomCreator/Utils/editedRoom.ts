import { mergeDeeply, mergeValues } from "app/_helpers/othersChanges";
import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";
import type { AppSettings } from "app/types/appSettings";
import type {
  EditedFolder,
  EditedOptions,
  EditedRoom,
  PickedEntry,
  RoomInfo,
  RoomSaveRequest,
} from "app/types/roomCreator";
import { isEqual, pick } from "es-toolkit";
import { isSaved } from "./folders";
import { adminSwitches, roomSwitches } from "./switches";

export const emptyRoom: EditedRoom = {
  page: 1,
  loop_id: 0,
  name: "",
  description: null,
  visibility: "private",
  members: [],
  admins: [],
  groups: [],
  folders: [],
  options: {},
  loop_icon: "",
  loop_bg: "",
  loop_type: "",
  loop_icon_data: null,
  loop_bg_data: null,
};

const flags = [...adminSwitches, ...roomSwitches].map(([flag]) => flag);

const noArchive: NonNullable<EditedOptions["meta"]> = { auto_archive: { days: 60, folders: [], status: "inactive" } };

/** The address of a picture. One that was chosen before a visit to the form builder is a data address already. */
const addressOf = (path: string, { cdn_url }: AppSettings) =>
  /^(https?:\/\/|data:)/i.test(path) ? path : `${cdn_url}/${path}`;

const listOf = (selection: unknown) => (Array.isArray(selection) ? (selection as PickedEntry[]) : []);

/** The values with which the editor starts. */
export function getRoomDetails(
  { roomInfo, currentView, pageOverride }: RoomCreatorState,
  settings: AppSettings,
): Partial<EditedRoom> {
  const { description = "", loop_icon, loop_data, meta = noArchive, page } = roomInfo;
  const hasWaited = page !== undefined;
  const ownIcon = loop_icon ? addressOf(loop_icon, settings) : (settings.app_icon_url ?? "");
  return {
    // Values that the record does not have stay as in an empty room.
    ...pick(
      roomInfo,
      (["loop_id", "name", "visibility", "folders", "loop_type"] as const).filter((key) => roomInfo[key] !== undefined),
    ),
    ...("description" in roomInfo && { description }),
    loop_icon: "loop_icon" in roomInfo ? ownIcon : "",
    loop_bg: loop_data?.loop_bg === undefined ? "" : addressOf(loop_data.loop_bg, settings),
    options: {
      ...pick(
        roomInfo,
        flags.filter((flag) => flag in roomInfo),
      ),
      meta,
    },
    // The record of a saved room names its people; the pickers take newcomers only.
    admins: hasWaited || currentView === "new_room" ? listOf(roomInfo.admins) : [],
    ...(hasWaited && { members: listOf(roomInfo.members) }),
    page: pageOverride ?? page ?? 1,
  };
}

/** The names of what is missing before a room can be saved. */
export function missingIn({ name, folders }: EditedRoom): string[] {
  return [...(name ? [] : ["Room Name"]), ...(folders[0]?.name ? [] : ["At least one folder"])];
}

/** The three lists of ids and addresses that the service reads. */
export function idsOf(selection: PickedEntry[]): Record<"user_ids" | "group_ids" | "unknowns", string> {
  const users: unknown[] = [];
  const groups: unknown[] = [];
  const unknowns: unknown[] = [];
  for (const { type, user_id, id = "", name } of selection) {
    if (type === "users" || user_id !== undefined) users.push(user_id);
    else if (type === "groups" || type === "group") groups.push(String(id).replace(/^[^-]*-/, ""));
    else unknowns.push(name);
  }
  return { user_ids: users.join(), group_ids: groups.join(), unknowns: unknowns.join() };
}

/** The days after which quiet posts are archived, or false when they are not; nothing if no days are given. */
function autoArchive({ auto_archive = noArchive.auto_archive }: NonNullable<EditedOptions["meta"]>) {
  if (!auto_archive?.days) return {};
  return { auto_archive: auto_archive.status === "active" && auto_archive.days };
}

const isWorthSaving = (folder: EditedFolder) => isSaved(folder) || Boolean(folder.name?.trim());

/**
 * The room as it is saved, without new folders that have no name; or, with its selections, as it waits for the form
 * builder.
 */
export function cleanStateForSaving(
  roomInfo: RoomInfo,
  room: EditedRoom,
  keepSelections = false,
): RoomSaveRequest & RoomInfo {
  const { admins, members, options, ...own } = room;
  return {
    ...roomInfo,
    ...options,
    ...autoArchive(options.meta ?? {}),
    admins: keepSelections ? admins : idsOf(admins),
    members: keepSelections ? members : idsOf(members),
    ...own,
    folders: keepSelections ? own.folders : own.folders.filter(isWorthSaving),
    allowSave: missingIn(room).length === 0,
  };
}

/** The folders in the member's order, with what others have changed, added and deleted meanwhile. */
function mergeFolders(edited: EditedFolder[], before: EditedFolder[], latest: EditedFolder[]): EditedFolder[] {
  const [known, now] = [before, latest].map((all) => new Map(all.map((folder) => [folder.folder_id, folder])));
  const kept = edited.flatMap((folder) => {
    if (!isSaved(folder)) return [folder];
    const other = now?.get(folder.folder_id);
    return other ? [isEqual(folder, known?.get(folder.folder_id)) ? other : folder] : [];
  });
  const own = new Set(edited.map(({ folder_id }) => folder_id));
  return [...kept, ...latest.filter(({ folder_id }) => !known?.has(folder_id) && !own.has(folder_id))];
}

/** The room as it is saved: what the member has not changed since the room was opened is as in `latest`. */
export function withOthersChanges(
  room: RoomSaveRequest,
  latest: RoomInfo,
  creator: RoomCreatorState,
  settings: AppSettings,
): RoomSaveRequest {
  const untouched = (roomInfo: RoomInfo): RoomSaveRequest =>
    cleanStateForSaving(roomInfo, { ...emptyRoom, ...getRoomDetails({ ...creator, roomInfo }, settings) });
  const [before, now] = [untouched(creator.roomInfo), untouched(latest)];
  // The list, the tab and the archive share a record, but are chosen one by one.
  const meta = mergeDeeply(room.meta, before.meta, now.meta);
  return {
    ...mergeValues(room, before, now),
    ...(meta && { meta, ...autoArchive(meta) }),
    folders: mergeFolders(room.folders, before.folders, now.folders),
  };
}
