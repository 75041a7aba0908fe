import type { AdminLevel } from "../__generated__/globalTypes.ts";

export interface ChatUser {
  id: number;
  displayName: string;
  avatarSrc: string;
}

export interface ChatAtom {
  id: string;
  type: "image" | "video" | "file";
  url: string;
  name: string;
  width: number | null;
  height: number | null;
  /** Shown as it comes: "48 KB". */
  fileSize: string | null;
  fileExtension: string | null;
}

export interface ChatMessage {
  /** 0 while it is on its way to the service. */
  id: string | 0;
  /** Markup of another member. */
  content: string;
  /** Unix seconds. */
  timestamp: number;
  /** Joins the copy shown while sending, the answer and the echo. */
  uuid: string;
  atoms: ChatAtom[];
  user: ChatUser;
}

export interface RoomMember extends ChatUser {
  isAdmin: boolean;
}

/** A room as the chat knows it. */
export interface Room {
  id: number;
  name: string;
  /** The member hears of what happens in it. */
  isSubscribed: boolean;
  /** The first of them: large rooms have more. */
  members: RoomMember[];
  totalMembers: number;
}

/** The signed-in member. */
export interface Me extends ChatUser {
  roomsIdsAdminOf: number[];
  adminLevel: AdminLevel;
}
