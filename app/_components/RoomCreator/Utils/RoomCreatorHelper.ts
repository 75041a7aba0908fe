import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";
import type { FormTypeName } from "app/types/forms";
import type { RoomPostList, RoomTab } from "app/types/rooms";

/** Where a room opens: its tab, and its list beside that. 0 is the list of all its posts. */
export interface RoomEntry {
  roomTabDefault: RoomTab;
  postListDefault: RoomPostList | 0;
}

const plainEntry: RoomEntry = { roomTabDefault: "details", postListDefault: 0 };

const entries: Partial<Record<FormTypeName, Partial<RoomEntry>>> = {
  targeted: { postListDefault: "targeted" },
  policy: { roomTabDefault: "policy" },
  event: { roomTabDefault: "events", postListDefault: "upcomingEvents" },
  event_vo: { roomTabDefault: "events", postListDefault: "upcomingEvents" },
  task: { roomTabDefault: "tasks", postListDefault: "openTasksMine" },
  help_desk: { roomTabDefault: "helpDesk", postListDefault: "allOpen" },
  training: { roomTabDefault: "training" },
};

interface FormOfType {
  form_id?: unknown;
  form_type_name?: FormTypeName;
}

/** What kinds of posts the folders of a room take, each once. A folder whose form is gone counts for none. */
export function getUniqueFormTypeNameForFolderList(
  folders: { form_id?: number }[],
  forms: FormOfType[],
): FormTypeName[] {
  const typeOf = ({ form_id }: { form_id?: number }) => forms.find((form) => form.form_id === form_id)?.form_type_name;
  return [...new Set(folders.map(typeOf))].filter((type) => type !== undefined);
}

/** A room for one kind of posts opens on what that kind is for. */
export function getDefaultRoomEntryTabAndListForFormTypes([type, ...others]: FormTypeName[]): RoomEntry {
  return { ...plainEntry, ...(type !== undefined && others.length === 0 && entries[type]) };
}

/** Where the settings page lets a room open. */
export function getAllPossibleRoomEntryTabAndListForFormTypes(types: FormTypeName[]) {
  const offered = Object.entries(entries).filter(([type]) => types.includes(type as FormTypeName));
  const tabs = offered.flatMap(([, { roomTabDefault }]) => roomTabDefault ?? []);
  const lists = offered.flatMap(([, { postListDefault }]) => postListDefault || []);
  return {
    roomTabDefaultOptions: [...new Set<RoomTab>(["details", "analytics", ...tabs])],
    postListDefaultOptions: [...new Set<RoomPostList>(["room", ...lists])],
  };
}

/** The waiting room, whose chosen folder now takes another form. */
export function remoteUpdateForm(
  { roomInfo, customizeFromFolderID }: RoomCreatorState,
  form_id: number,
): RoomCreatorState["roomInfo"] {
  const folders = roomInfo.folders?.map((folder) =>
    folder.folder_id === customizeFromFolderID ? { ...folder, form_id } : folder,
  );
  return { ...roomInfo, folders };
}
