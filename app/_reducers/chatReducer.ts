export interface ChatMsg {
  /** Markup, or the record of an attachment. */
  message_content: string | { atom_content: Record<string, unknown> };
  /** Unix seconds. */
  unix_created_timestamp: number;
  display_user_name: string;
  user_avatar_src: string;
  user_id: number;
  uuid: string;
  /** Missing while the message is being sent; "temp…" on the placeholder of a video. */
  post_id?: number | string;
}

export interface ChatState {
  loading: boolean;
  chatRoomId: number;
  settings: {
    chat_name?: string;
    members_count?: number;
    posts?: ChatMsg[];
    total_posts?: number;
    users_can_leave?: unknown;
  };
  newMsgId: number;
  /** False, or what to tell the member: a text or the failure itself. */
  errorMsg: unknown;
  roomLoader: boolean;
  subscribed: number | boolean;
  subscribing: 0 | boolean;
  /** Oldest first. */
  posts: ChatMsg[];
  total_posts: number;
  fetchingMore: boolean;
  /** How a list has to scroll after the change. */
  type: "scroll" | "no-scroll" | "ask";
  fetchedAllMessages: boolean;
  prevScrollHeight: number;
  /** The number of files on their way. */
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

export const chatReducer = (state = initialState): ChatState => state;
