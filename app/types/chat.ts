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
  /** The size as a text that is shown unchanged: "48 KB". */
  fileSize: string | null;
  fileExtension: string | null;
}

export interface ChatMessage {
  /** 0 while the message is being sent. */
  id: string | 0;
  /** Markup that another member wrote. */
  content: string;
  /** Unix seconds. */
  timestamp: number;
  /** Connects the copy that is shown while sending with the answer and the echo. */
  uuid: string;
  atoms: ChatAtom[];
  user: ChatUser;
}

export interface RoomMember extends ChatUser {
  isAdmin: boolean;
}

/** A room with the data that the chat needs. */
export interface Room {
  id: number;
  name: string;
  /** Whether the member is notified of new messages in the room. */
  isSubscribed: boolean;
  /** The first members; large rooms have more. */
  members: RoomMember[];
  totalMembers: number;
}

/** The signed-in member. */
export interface Me extends ChatUser {
  roomsIdsAdminOf: number[];
  adminLevel: AdminLevel;
}
