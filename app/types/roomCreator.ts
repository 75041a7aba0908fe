import type { RoomMeta, RoomOptions } from "./rooms.ts";

/** A folder in the editor. If it is not saved yet, its id is a text. */
export interface EditedFolder {
  folder_id: number | string;
  /** Missing if the form that a template names does not exist any more. */
  form_id?: number;
  name: string;
  loop_id?: number | "temp";
  /** Set for a folder that was just added in the editor and fades in. */
  startAnimation?: boolean;
}

export interface AutoArchive {
  status?: "active" | "inactive";
  /** A number, or the text of the input once somebody has typed there. */
  days?: number | string;
  folders?: number[];
}

export interface EditedMeta extends Omit<RoomMeta, "auto_archive"> {
  auto_archive?: AutoArchive;
}

export type RoomFlag = keyof RoomOptions | "loop_post_sort";

/** The flags of a room, as numbers, texts or booleans. The editor does not offer flags that the record lacks. */
export type RoomFlags = Partial<Record<RoomFlag, unknown>>;

export interface EditedOptions extends RoomFlags {
  meta?: EditedMeta;
}

/** An entry of the pickers of owners and members. */
export interface PickedEntry {
  type?: string;
  user_id?: number;
  /** The id of a group: "groups-12". */
  id?: string;
  name?: string;
}

/**
 * The record with which the editor starts: the service's, one made from a template, or the editor's own from before a
 * visit to the form builder.
 */
export interface RoomInfo extends EditedOptions {
  loop_id?: number;
  name?: string;
  description?: string | null;
  visibility?: string;
  folders?: EditedFolder[];
  loop_type?: string;
  loop_icon?: string;
  loop_data?: { loop_bg?: string };
  admins?: unknown;
  members?: unknown;
  is_admin?: unknown;
  /** Only the editor's own record has a page. */
  page?: number;
}

/** The room that is being edited, until it is saved. */
export interface EditedRoom {
  page: number;
  /** 0 for a room that is not saved yet. */
  loop_id: number;
  name: string;
  /** Null until the room's record is loaded. */
  description: string | null;
  visibility: string;
  members: PickedEntry[];
  admins: PickedEntry[];
  groups: never[];
  folders: EditedFolder[];
  options: EditedOptions;
  /** The addresses of the two pictures, or the content of a chosen file. */
  loop_icon: string;
  loop_bg: string;
  loop_type: string;
  loop_icon_data: File | null;
  loop_bg_data: File | null;
}

/**
 * The data that are sent when a room is saved: everything but the id as JSON, the two files in requests of their own.
 */
export interface RoomSaveRequest extends Omit<EditedRoom, "admins" | "members" | "options"> {
  admins: unknown;
  members: unknown;
  meta?: EditedMeta;
  allowSave: boolean;
}
