import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";
import type { FormTypeName } from "app/types/forms";
import type { RoomPostList, RoomTab } from "app/types/rooms";

/** The tab with which a room opens, and the list beside it. 0 is the list of all posts. */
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

/** The kinds of posts that the folders of a room take, each once. Folders whose form is gone do not count. */
export function getUniqueFormTypeNameForFolderList(
  folders: { form_id?: number }[],
  forms: FormOfType[],
): FormTypeName[] {
  const typeOf = ({ form_id }: { form_id?: number }) => forms.find((form) => form.form_id === form_id)?.form_type_name;
  return [...new Set(folders.map(typeOf))].filter((type) => type !== undefined);
}

/** A room for one kind of posts opens with the tab and the list of that kind. */
export function getDefaultRoomEntryTabAndListForFormTypes([type, ...others]: FormTypeName[]): RoomEntry {
  return { ...plainEntry, ...(type !== undefined && others.length === 0 && entries[type]) };
}

/** The tabs and lists that the settings page offers for a room's opening. */
export function getAllPossibleRoomEntryTabAndListForFormTypes(types: FormTypeName[]) {
  const offered = Object.entries(entries).filter(([type]) => types.includes(type as FormTypeName));
  const tabs = offered.flatMap(([, { roomTabDefault }]) => roomTabDefault ?? []);
  const lists = offered.flatMap(([, { postListDefault }]) => postListDefault || []);
  return {
    roomTabDefaultOptions: [...new Set<RoomTab>(["details", "analytics", ...tabs])],
    postListDefaultOptions: [...new Set<RoomPostList>(["room", ...lists])],
  };
}

/** The room that waits for the form builder, with the new form in the folder for which it was made. */
export function remoteUpdateForm(
  { roomInfo, customizeFromFolderID }: RoomCreatorState,
  form_id: number,
): RoomCreatorState["roomInfo"] {
  const folders = roomInfo.folders?.map((folder) =>
    folder.folder_id === customizeFromFolderID ? { ...folder, form_id } : folder,
  );
  return { ...roomInfo, folders };
}
