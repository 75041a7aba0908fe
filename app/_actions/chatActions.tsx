/*
 * Creates new chats through a dialog and runs the older chat: opening a room, sending, uploading,
 * paging back, subscribing, leaving and renaming. The actions are thunks that announce their start
 * to the store where a loader is needed, call the service and then dispatch the outcome. Answers
 * can arrive late, so opening a room cancels the opening before it, while uploads and older
 * messages compare the room shown now with the one shown when they began. Most failures are stored
 * or swallowed here instead of being thrown to the caller.
 */
import { lazyScreen } from "app/_components/lazyScreen";
import { openAddress } from "app/_helpers/addresses";
import { Latest } from "app/_helpers/Latest";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import { atomIdOf, type ChatAtom, type ChatInfo, type ChatMsg, type ChatScroll } from "app/_reducers/chatReducer";
import type { RootState, Thunk } from "app/_reducers/store";
import type { UserSettings } from "app/types/userSettings";
import { hideModal, openGenericModal } from "./modalActions";

const ChatRoomCreator = lazyScreen(() => import("app/_components/ChatRoomCreator"));

/** Opens the dialog in which the member chooses the people for a new chat. */
export function startChatRoomCreator(isDM: boolean): Thunk {
  return openGenericModal({
    title: t(isDM ? "direct_message" : "chat_room"),
    showButton: false,
    body: <ChatRoomCreator isDM={isDM} />,
  });
}

// The older chat. No screen opens it; it is kept for older apps and for plug-ins, which open its dialogs "MEMBERS" and
// "ATTACH" through the store. The chat of the rooms is `app/ChatView`.

type Author = Partial<Pick<UserSettings, "display_user_name" | "user_avatar_src" | "user_id">>;

/**
 * Builds the local form of a message, shown without waiting for the service to return one. The
 * time is in whole seconds: 1500 milliseconds become 2.
 */
export function constructMsgShape(content: ChatMsg["message_content"], author: Author, uuid = ""): ChatMsg {
  const { display_user_name, user_avatar_src, user_id } = author;
  return {
    message_content: content,
    unix_created_timestamp: Math.round(Date.now() / 1000),
    display_user_name,
    user_avatar_src,
    user_id,
    uuid,
  };
}

/**
 * Returns whether the chat still shows the same room: an answer with messages can arrive after the member has opened
 * another one.
 */
function whileInRoom(getState: () => RootState): () => boolean {
  // The id is read when the function is called, so call it before the first await; afterwards it
  // would compare the new room with itself.
  const { chatRoomId } = getState().chatReducer;
  return () => getState().chatReducer.chatRoomId === chatRoomId;
}

/** Whether the service has carried out a request. */
async function isDone(path: string, method: string, body?: object): Promise<boolean> {
  // An empty answer counts as not done, just like a failure, so callers cannot tell the two apart.
  // Without a `body` the key is left out of the options.
  try {
    return Boolean(await requestOrThrow(path, { method, ...(body && { body: JSON.stringify(body) }) }));
  } catch {
    return false;
  }
}

/**
 * Shared by all rooms on purpose: the last room opened is the one that counts, whichever was asked
 * for before.
 */
const opened = new Latest();

export const getChatRoomInfo =
  (roomId: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    const signal = opened.next();
    // The room may not be loaded yet. A bare model is added then, so that `get` below has
    // something to read from.
    const room = ZELTO.loops.get(roomId) ?? ZELTO.loops.add({ id: roomId, loop_id: roomId });
    try {
      const chatInfo = await requestOrThrow<ChatInfo>(`/posts/${roomId}/chat.json?limit=100`, { signal });
      ZELTO.appRouter.setTitle(chatInfo.chat_name ?? "");
      dispatch({ type: "LOAD_CHAT_INFO", chatInfo, subscribed: room.get("subscribed_to_loop") });
    } catch (error) {
      dispatch({ type: "LOAD_CHAT_INFO_ERROR", error });
    }
  };

export const loadChatRoom =
  (roomId: number): Thunk =>
  (dispatch) => {
    // This runs up to its request and then yields, so LOAD_CHAT_ROOM below is stored before any
    // answer can arrive. The promise is not awaited, as failures are stored inside.
    dispatch(getChatRoomInfo(roomId));
    dispatch({ type: "LOAD_CHAT_ROOM", chatRoomId: roomId });
  };

export const sendChat =
  (roomId: number, body: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // The same uuid goes into the listed message and the address, so that MESSAGE_SENT can name
    // the message that `post_id` belongs to.
    const uuid = crypto.randomUUID();
    dispatch({ type: "SHOW_LOADER" });
    dispatch({ type: "SENDING_MESSAGE", message: constructMsgShape(body, getState().userSettings, uuid) });
    try {
      const { post_id } = await requestOrThrow<{ post_id: number }>(`/posts/${roomId}/chat.json?uuid=${uuid}`, {
        method: "POST",
        body: JSON.stringify({ body }),
      });
      dispatch({ type: "MESSAGE_SENT", post_id, uuid });
    } catch (error) {
      dispatch({ type: "MESSAGE_SENT_ERROR", error });
    }
  };

interface Upload {
  files: ArrayLike<File>;
  /** "video" for a single video, which the service has to convert first. */
  type: string;
  /** Identifies this upload. */
  tempId: number;
}

interface UploadReply {
  post_id: number;
  atom_id: number;
  atom_content: ChatAtom;
}

/** Each file becomes a message of its own, which is listed when its answer arrives. */
export const uploadFile =
  (roomId: number, { files, type, tempId }: Upload): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Taken before any request starts, so that it remembers the room the files were meant for.
    const isHere = whileInRoom(getState);
    // Names the placeholder: `tempId` 77 gives "temp77", and the same text must reach
    // REPLACE_DUMMY_VIDEO_ITEM later.
    const temp_id = `temp${tempId}`;
    dispatch({ type: "UPLOADING_ATOM", count: files.length });
    if (type === "video") {
      // Stands in for the video until the service answers; its `atom_id` of 0 is replaced by the
      // real one.
      const atom_content = { processing: 1, post_id: temp_id, atom_id: 0, module_type: "video" };
      const msg = { ...constructMsgShape({ atom_content }, getState().userSettings), post_id: temp_id };
      dispatch({ type: "CREATE_DUMMY_VIDEO_ITEM", msg, scrollType: "scroll" });
    }

    async function send(file: File): Promise<void> {
      const body = new FormData();
      body.append("atom", file);
      // A fresh uuid for each file keeps the requests of one upload apart.
      const address = `/atoms/${roomId}/chat.json?uuid=${crypto.randomUUID()}`;
      const reply = await requestOrThrow<UploadReply>(address, { method: "POST", body });
      // After a change of room nothing is dispatched, or the file would be listed in the wrong
      // chat.
      if (!isHere()) return;
      const { atom_content, post_id, atom_id } = reply;
      // Read after the answer, not before, because the socket or another file may have changed the
      // list meanwhile.
      const { userSettings, chatReducer } = getState();
      const msg = constructMsgShape({ atom_content: { ...atom_content, post_id, atom_id } }, userSettings);
      // Comes before the check for known files, since the placeholder has to go even when the
      // socket has already listed the video.
      if (type === "video") dispatch({ type: "REPLACE_DUMMY_VIDEO_ITEM", temp_id, msg });
      // The socket may have told of this file before its answer arrived.
      else if (chatReducer.posts.some((post) => atomIdOf(post) === atom_id)) {
        // Ends the loading of this file without listing it a second time.
        dispatch({ type: "STOP_ATOM_LOADING", scrollType: "scroll" });
      } else dispatch({ type: "ATOM_UPLOADED", msg, scrollType: "scroll" });
    }
    // Starts all uploads at once. A refused file neither stops the others nor makes the thunk
    // reject, and it dispatches nothing.
    await Promise.allSettled(Array.from(files, send));
  };

export const downloadAtom =
  (atomId: number, postId: number): Thunk<Promise<void>> =>
  async () => {
    try {
      const { url } = await requestOrThrow<{ url: string }>(`/posts/${postId}/atoms/${atomId}.json`);
      openAddress(url, "_blank");
    } catch {
      // After a failure no file opens.
    }
  };

export const fetchMoreMessages =
  (roomId: number, offset: number, prevScrollHeight: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isHere = whileInRoom(getState);
    dispatch({ type: "FETCH_MORE_MESSAGES" });
    try {
      const { posts = [] } = await requestOrThrow<ChatInfo>(`/loadOlderChats/${roomId}/chat.json?offset=${offset}`);
      // The loaded page is dropped if it is empty or if another room has been opened in the
      // meantime.
      if (posts.length > 0 && isHere()) dispatch({ type: "UNSHIFT_MORE_MESSAGES", posts, prevScrollHeight });
    } catch {
      // The messages that are listed stay.
    }
  };

export const showingAllMessages = (): Thunk => (dispatch) => {
  dispatch({ type: "SHOWING_ALL_MESSAGES" });
};

export const setScrollType =
  (scrollType: ChatScroll): Thunk =>
  (dispatch) => {
    dispatch({ type: "SWITCH_SCROLL_TYPE", scrollType });
  };

export const subscribeToggle =
  (roomId: number, method: "PUT" | "DELETE"): Thunk<Promise<void>> =>
  async (dispatch) => {
    const status = method === "DELETE" ? 0 : 1;
    dispatch({ type: "TOGGLE_CHAT_SUBSCRIBING" });
    try {
      await requestOrThrow(`/loops/${roomId}/subscribed.json`, { method });
      // Refreshes the shared model of the room, if there is one, so that it learns of the new
      // subscription.
      ZELTO.loops.get(roomId)?.fetch();
      dispatch({ type: "TOGGLE_CHAT_SUBSCRIPTION", status });
    } catch (error) {
      // Sends the status that was asked for together with the error; the presence of `error` is
      // what marks the change as failed.
      dispatch({ type: "TOGGLE_CHAT_SUBSCRIPTION", status, error });
    }
  };

/** Leads the member home, because the room is no longer open to them. */
const goHome = (): Thunk => (dispatch) => {
  dispatch(hideModal());
  ZELTO.appRouter.navigate("/", { trigger: true });
};

export const leaveChat =
  (roomId: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch({ type: "LEAVE_CHAT_START" });
    const { user_id } = getState().userSettings;
    // A refusal leaves the member in the room and dispatches nothing further.
    if (await isDone(`/loops/${roomId}/members/${user_id}.json`, "DELETE")) dispatch(goHome());
  };

export const deleteChat =
  (roomId: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (await isDone(`/loops/${roomId}.json`, "DELETE")) dispatch(goHome());
  };

export const renameChat =
  (roomId: number, name: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    // The new name is stored only after the service has accepted it; until then the dialog stays
    // open.
    if (!(await isDone(`/loops/${roomId}.json`, "PUT", { name }))) return;
    dispatch(hideModal());
    dispatch({ type: "RENAME_CHAT", chat_name: name });
  };
