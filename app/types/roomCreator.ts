import type { RoomMeta, RoomOptions } from "./rooms.ts";

/** A folder that the service does not know yet has a text for its id. */
export interface EditedFolder {
  folder_id: number | string;
  /** Left out where the form of a template is gone. */
  form_id?: number;
  name: string;
  loop_id?: number | "temp";
  /** Added in the editor: it fades in. */
  startAnimation?: boolean;
}

export interface AutoArchive {
  status?: "active" | "inactive";
  /** The text of the input, once somebody typed there. */
  days?: number | string;
  folders?: number[];
}

export interface EditedMeta extends Omit<RoomMeta, "auto_archive"> {
  auto_archive?: AutoArchive;
}

export type RoomFlag = keyof RoomOptions | "loop_post_sort";

/** Flags come as numbers, texts or truth values. One that the record lacks is not offered. */
export type RoomFlags = Partial<Record<RoomFlag, unknown>>;

export interface EditedOptions extends RoomFlags {
  meta?: EditedMeta;
}

/** An entry of the pickers of owners and members. */
export interface PickedEntry {
  type?: string;
  user_id?: number;
  /** Of a group: "groups-12". */
  id?: string;
  name?: string;
}

/** The record that the editor starts from: the service's, one made of a template, or the editor's own while it waits. */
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

/** What the member edits until he saves. */
export interface EditedRoom {
  page: number;
  /** 0: not saved yet. */
  loop_id: number;
  name: string;
  /** Null until there is a record. */
  description: string | null;
  visibility: string;
  members: PickedEntry[];
  admins: PickedEntry[];
  groups: never[];
  folders: EditedFolder[];
  options: EditedOptions;
  /** Addresses, or the content of a chosen file. */
  loop_icon: string;
  loop_bg: string;
  loop_type: string;
  loop_icon_data: File | null;
  loop_bg_data: File | null;
}

/** What a save sends: everything but the id goes as JSON, the two files by themselves. */
export interface RoomSaveRequest extends Omit<EditedRoom, "admins" | "members" | "options"> {
  admins: unknown;
  members: unknown;
  allowSave: boolean;
}
