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
  /** Never 0: the client gives that to what it is still sending. */
  id: string;
  /** Markup of another member. */
  content: string;
  /** Unix seconds. */
  timestamp: number;
  /** Joins the copy shown while sending, the answer and the echo. */
  uuid: string;
  atoms: ChatAtom[];
  user: ChatUser;
}
