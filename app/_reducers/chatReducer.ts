import type { Flag } from "app/types/flags";

// The state of the older chat, which no screen opens. See `chatActions`.

/** An attachment. Its other fields depend on its kind. */
export interface ChatAtom extends Record<string, unknown> {
  atom_id?: number;
}

export interface ChatMsg {
  /** Markup, or the record of an attachment. */
  message_content: string | { atom_content: ChatAtom };
  /** Unix seconds. */
  unix_created_timestamp?: number;
  display_user_name?: string;
  user_avatar_src?: string;
  user_id?: number;
  uuid?: string;
  /** Missing while the message is being sent; "temp…" on the placeholder of a video. */
  post_id?: number | string;
}

/** The room as the service describes it. */
export interface ChatInfo {
  chat_name?: string;
  members_count?: number;
  /** Newest first. */
  posts?: ChatMsg[];
  total_posts?: number;
  users_can_leave?: Flag;
}

/** How a list has to scroll after a change: to the newest message, not at all, or only if the reader wants it. */
export type ChatScroll = "scroll" | "no-scroll" | "ask";

export type ChatAction =
  | { type: "LOAD_CHAT_ROOM"; chatRoomId: number }
  | { type: "LOAD_CHAT_INFO"; chatInfo: ChatInfo; subscribed: Flag | undefined }
  | { type: "LOAD_CHAT_INFO_ERROR"; error: unknown }
  | { type: "SHOW_LOADER" | "TOGGLE_CHAT_SUBSCRIBING" | "FETCH_MORE_MESSAGES" | "SHOWING_ALL_MESSAGES" }
  | { type: "LEAVE_CHAT_START" }
  | { type: "SENDING_MESSAGE"; message: ChatMsg }
  | { type: "MESSAGE_SENT"; post_id: number; uuid: string }
  | { type: "MESSAGE_SENT_ERROR"; error: unknown }
  | { type: "TOGGLE_CHAT_SUBSCRIPTION"; status: Flag; error?: unknown }
  | { type: "UPDATE_MEMBERS_COUNT"; members_count: number }
  | { type: "RENAME_CHAT"; chat_name: string }
  | { type: "UPLOADING_ATOM"; count: number }
  | {
      type: "ATOM_UPLOADED" | "CREATE_DUMMY_VIDEO_ITEM" | "ADD_OR_APPEND_MSG" | "ADD_OR_APPEND_ATOM";
      msg: ChatMsg;
      scrollType: ChatScroll;
    }
  | { type: "REPLACE_DUMMY_VIDEO_ITEM"; temp_id: string; msg: ChatMsg }
  | { type: "STOP_ATOM_LOADING" | "SWITCH_SCROLL_TYPE"; scrollType: ChatScroll }
  | { type: "UNSHIFT_MORE_MESSAGES"; posts: ChatMsg[]; prevScrollHeight: number };

export interface ChatState {
  loading: boolean;
  chatRoomId: number;
  settings: ChatInfo;
  newMsgId: number;
  /** A text for the member or the failure itself; false if there was none. */
  errorMsg: unknown;
  roomLoader: boolean;
  subscribed: Flag | undefined;
  subscribing: 0 | boolean;
  /** Oldest first. */
  posts: ChatMsg[];
  total_posts: number;
  fetchingMore: boolean;
  type: ChatScroll;
  fetchedAllMessages: boolean;
  prevScrollHeight: number;
  /** The number of files that are being uploaded. */
  uploadingAttachment: false | number;
}

const initialState: ChatState = {
  loading: false,
  chatRoomId: 0,
  settings: {},
  newMsgId: 0,
  errorMsg: false,
  roomLoader: true,
  subscribed: 0,
  subscribing: 0,
  posts: [],
  total_posts: 0,
  fetchingMore: false,
  type: "scroll",
  fetchedAllMessages: false,
  prevScrollHeight: 0,
  uploadingAttachment: false,
};

export const atomIdOf = ({ message_content: content }: ChatMsg): number | undefined =>
  typeof content === "string" ? undefined : content.atom_content.atom_id;

/**
 * Replaces the placeholder of a video by its message. The socket may have added a copy of the message meanwhile, which
 * is removed.
 */
function replaceVideo(posts: ChatMsg[], placeholder: string, msg: ChatMsg): ChatMsg[] {
  const place = posts.findIndex(({ post_id }) => post_id === placeholder);
  if (place < 0) return posts;
  const id = atomIdOf(msg);
  const isCopy = (post: ChatMsg) => id !== undefined && atomIdOf(post) === id;
  return [...posts.slice(0, place), msg, ...posts.slice(place + 1).filter((post) => !isCopy(post))];
}

/** Ends all loaders and scrolls to the newest message. */
const settled = { roomLoader: false, fetchingMore: false, type: "scroll" } as const;

export function chatReducer(state = initialState, action: ChatAction): ChatState {
  switch (action.type) {
    case "LOAD_CHAT_ROOM":
      return { ...initialState, chatRoomId: action.chatRoomId };
    case "LOAD_CHAT_INFO": {
      const { chatInfo, subscribed } = action;
      const { posts = [], total_posts = 0 } = chatInfo;
      return { ...state, ...settled, settings: chatInfo, posts: [...posts].reverse(), total_posts, subscribed };
    }
    case "SHOW_LOADER":
      return { ...state, loading: true, roomLoader: false };
    case "SENDING_MESSAGE":
      return { ...state, ...settled, posts: [...state.posts, action.message], errorMsg: "sending your message..." };
    case "MESSAGE_SENT":
      return { ...state, ...settled, newMsgId: action.post_id, loading: false, errorMsg: false };
    case "MESSAGE_SENT_ERROR":
      return { ...state, errorMsg: action.error, loading: false, roomLoader: false };
    case "TOGGLE_CHAT_SUBSCRIBING":
      return { ...state, subscribing: true };
    case "TOGGLE_CHAT_SUBSCRIPTION": {
      const { status, error = false } = action;
      return { ...state, subscribed: status, subscribing: false, errorMsg: error, loading: false, roomLoader: false };
    }
    case "UPDATE_MEMBERS_COUNT":
      return { ...state, settings: { ...state.settings, members_count: action.members_count } };
    case "RENAME_CHAT":
      return { ...state, settings: { ...state.settings, chat_name: action.chat_name } };
    case "UPLOADING_ATOM":
      return { ...state, uploadingAttachment: action.count, loading: true };
    case "ATOM_UPLOADED":
    case "CREATE_DUMMY_VIDEO_ITEM":
    case "ADD_OR_APPEND_MSG":
    case "ADD_OR_APPEND_ATOM": {
      const { msg, scrollType } = action;
      return { ...state, posts: [...state.posts, msg], type: scrollType, loading: false, uploadingAttachment: false };
    }
    case "REPLACE_DUMMY_VIDEO_ITEM":
      return { ...state, posts: replaceVideo(state.posts, action.temp_id, action.msg), type: "scroll" };
    case "STOP_ATOM_LOADING":
      return { ...state, type: action.scrollType, loading: false, uploadingAttachment: false };
    case "FETCH_MORE_MESSAGES":
      return { ...state, fetchingMore: true, type: "no-scroll" };
    case "UNSHIFT_MORE_MESSAGES": {
      const { posts, prevScrollHeight } = action;
      return { ...state, posts: [...[...posts].reverse(), ...state.posts], prevScrollHeight, fetchingMore: false };
    }
    case "SHOWING_ALL_MESSAGES":
      return { ...state, fetchingMore: false, fetchedAllMessages: true };
    case "SWITCH_SCROLL_TYPE":
      return { ...state, type: action.scrollType };
    default:
      return state;
  }
}
