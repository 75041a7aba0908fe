import { dashboards } from "app/_classes/RouteTweens";
import { loadShared } from "app/_helpers/loadShared";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import { hasRoom } from "app/_helpers/userSettingsUtils";
import { errorMsg } from "app/_helpers/y/feedback";
import { decodeEntities, stripTags } from "app/_helpers/y/format";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { atomIdOf, type ChatMsg } from "app/_reducers/chatReducer";
import type { Thunk } from "app/_reducers/store";
import type { AppNotice, ChatSocketMessage, NotificationCountUpdate, RoomChange } from "app/types/socket";
import jQuery from "jquery";
import { fetchMenuUpdates } from "./menuActions";
import { updateNotificationCounts } from "./notificationActions";
import { fetchUserSettings } from "./userSettingsActions";

type Id = number | string;
type Socket = SocketIOClient.Socket;

/** Registers the member at the socket. The service forgets them whenever the connection is lost. */
export const registerChatRooms =
  (socket: Socket): Thunk =>
  (_, getState) => {
    const { user_avatar_src, display_user_name } = getState().userSettings;
    socket.emit("register", { user_avatar_src, display_user_name, isMobile: flags.device === MOBILE });
  };

const membershipChanges = ["joined_room", "left_room", "deleted_room"];
export const ROOM_CHANGE_ACTIONS = [...membershipChanges, "plugins_update"];

/** Public rooms are shown to everybody, and administrators see most others too. Chats are for those who are in them. */
async function isShownToVisitors(room: Id): Promise<boolean> {
  if (ZELTO.loops.get(room)?.get("visibility") === "realtime") return false;
  try {
    await requestOrThrow(`/loops/${room}`);
    return true;
  } catch {
    return false;
  }
}

/** Shows the open room as visitors see it, or leaves it. A dashboard that covers the room stays open. */
async function endMembership(room: Id): Promise<void> {
  const { appRouter, loops, routes } = ZELTO;
  const isShown = await isShownToVisitors(room);
  // Members who have left the room themselves are elsewhere by now.
  if (!looselyEqual(room, appRouter.currentLoop)) return;
  const isCovered = routes.lastRoute in dashboards;
  if (isShown) {
    if (!isCovered) loops.loadLoop(room, appRouter.currentFolder);
    return;
  }
  appRouter.resetLoopData();
  appRouter.placeAddress = "/";
  if (isCovered) return;
  errorMsg(t("err_removed"));
  appRouter.navigate("/", { trigger: true });
}

/** Loads the member's rights and rooms, which others can change at any time. */
export const renewRights = (): Thunk<Promise<void>> => (dispatch, getState) =>
  loadShared("rights", async () => {
    const before = getState().userSettings;
    await dispatch(fetchUserSettings());
    // The room may have been opened while the answer was on its way.
    const room = ZELTO.appRouter.currentLoop;
    if (hasRoom(before, room) && !hasRoom(getState().userSettings, room)) endMembership(room);
  });

const renewRooms = () =>
  loadShared("rooms", () => new Promise((complete) => ZELTO.loops.fetch({ complete: () => complete() })));

/** Lets the open posts tell of new comments. Without a room, they may be in any. */
function lookForComments(room?: Id): void {
  for (const view of [ZELTO.rightPanePostView, ZELTO.modalPostView]) view.hearOfComments(room);
}

const commentReasons = ["new_comment", "new_private_post_comment"];

/** Called when something has happened that members may not have read yet. */
export const newsReceived =
  (update: NotificationCountUpdate): Thunk =>
  (dispatch) => {
    dispatch(updateNotificationCounts(update));
    if (commentReasons.includes(update.notification_reason ?? "")) lookForComments(update.room_id);
  };

/** Loads what the service may have announced before there was a connection. */
export const catchUp = (): Thunk<Promise<void>> => async (dispatch) => {
  renewRooms();
  lookForComments();
  void ZELTO.postList.lookForNews();
  // The counts of the menu depend on the rooms in the member's record.
  await dispatch(renewRights());
  await dispatch(fetchMenuUpdates());
};

/** Called when the member has joined or lost a room, or when its plug-ins have changed. */
export const roomMemberChange =
  (socket: Socket, { room_change_action: action = "", room_id, user_id }: RoomChange): Thunk<Promise<void>> =>
  async (dispatch) => {
    renewRooms();
    if (membershipChanges.includes(action)) {
      socket.emit("membershipChanged", { action, roomId: room_id, userId: user_id });
      if (room_id && action !== "joined_room") ZELTO.loops.get(room_id)?.set({ is_member: 0, is_admin: 0 });
      await dispatch(renewRights());
    }
    if (ROOM_CHANGE_ACTIONS.includes(action)) await dispatch(fetchMenuUpdates(action));
  };

/** Lets the open post check again whether the member has done what it requires. */
export const scormCompleted = (): Thunk => () => {
  jQuery(".requireOverlay").trigger("complete");
};

/** Whether the sender wants no notice. The field only has to be there, with any value. */
const isQuiet = (news: AppNotice | ChatSocketMessage) => "x_skip_notifications" in news;

const lineEnds = /<br|<\/(?:p|div|li|pre)/gi;

/** Shows a notice of the browser. Phones get push messages instead. */
function announce({ title, body, url, icon }: AppNotice): void {
  if (!body || flags.isNative) return;
  const text = stripTags(body.replace(lineEnds, "\n$&")).trim();
  window.pushNotificationObject?.notifyBrowser?.(title, text, url, icon);
}

export const appNotificationReceived =
  (notice: AppNotice): Thunk =>
  () => {
    if (!isQuiet(notice)) announce(notice);
  };

function titleOf({ loop_id, display_user_name: name }: ChatSocketMessage): string | undefined {
  if (!name) return undefined;
  if (!loop_id) return `${name}:`;
  const room = decodeEntities()(ZELTO.loops.get(loop_id)?.get("name"));
  if (!room) return undefined;
  return room === name ? `${name}:` : `${name} via ${room}:`;
}

const noticeOf = (message: ChatSocketMessage): AppNotice => ({
  title: titleOf(message),
  body: message.body,
  url: message.loop_id ? `/rooms/${message.loop_id}/chat` : undefined,
  icon: message.content_url || message.user_avatar_src,
});

/** Whether the member is looking at the chat and needs no notice of its messages. */
const isReading = (room: ChatSocketMessage["loop_id"]) =>
  ZELTO.routes.lastRoute === "chatPage" && looselyEqual(ZELTO.appRouter.currentLoop, room) && document.hasFocus();

/**
 * Whether a message is in the list already. The member's own messages are, unless they were sent from another device.
 */
const isListed = (posts: ChatMsg[], { action, post_id, atom_id, uuid }: ChatSocketMessage) =>
  posts.some(
    (post) =>
      (post_id !== undefined && post.post_id === post_id) ||
      (action === "new-atom" ? atomIdOf(post) === atom_id : Boolean(uuid) && post.uuid === uuid),
  );

export const chatMsgReceived =
  (message: ChatSocketMessage): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { userSettings, chatReducer } = getState();
    const { action, user_id_from, loop_id } = message;
    const isOwn = user_id_from !== undefined && looselyEqual(user_id_from, userSettings.user_id);
    if (isOwn && (action === "typing" || isListed(chatReducer.posts, message))) return;
    try {
      if (looselyEqual(loop_id, chatReducer.chatRoomId)) await dispatch(addToOlderChat[action](message));
    } catch {
      // A file that cannot be loaded is not announced.
      return;
    }
    if (isOwn || (action !== "new-post" && action !== "new-atom")) return;
    dispatch({ type: "NOTIFY", msg: message });
    if (!isQuiet(message) && !isReading(loop_id)) announce(noticeOf(message));
  };

const recordOf = (message: ChatSocketMessage) => ({ user_id: message.user_id_from, ...message });

const handleNewPost =
  (message: ChatSocketMessage): Thunk =>
  (dispatch) => {
    const msg = { ...recordOf(message), message_content: message.body ?? "" };
    dispatch({ type: "CLEAR_REMOTE_TYPING" });
    dispatch({ type: "ADD_OR_APPEND_MSG", msg, scrollType: "ask" });
  };

/** A single timer for all members: as long as anybody types, the others stay in the list too. */
let remoteTypingTimeout: ReturnType<typeof setTimeout> | undefined;

const handleRemoteTyping =
  (message: ChatSocketMessage): Thunk =>
  (dispatch) => {
    dispatch({ type: "REMOTE_TYPING", typer: { ...recordOf(message), typing: true } });
    clearTimeout(remoteTypingTimeout);
    remoteTypingTimeout = setTimeout(() => dispatch({ type: "CLEAR_REMOTE_TYPING" }), 2000);
  };

/** Adds a file to the list. Its address is fetched first, because the message does not have it. */
const handleNewAtom =
  (message: ChatSocketMessage): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { atom_id, loop_id } = message;
    const { url = "" } = await requestOrThrow<{ url?: string }>(`/atoms/${atom_id}.json`);
    const { posts, chatRoomId } = getState().chatReducer;
    if (!looselyEqual(loop_id, chatRoomId) || posts.some((post) => atomIdOf(post) === atom_id)) return;
    const msg = { ...recordOf(message), message_content: { atom_content: { ...message, url } } };
    dispatch({ type: "ADD_OR_APPEND_ATOM", msg, scrollType: "ask" });
  };

/** Handles messages for the room that the older chat has loaded. */
const addToOlderChat = {
  "new-post": handleNewPost,
  "new-buttons": handleNewPost,
  "new-atom": handleNewAtom,
  typing: handleRemoteTyping,
};
