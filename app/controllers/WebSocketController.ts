/*
 * Opens a socket for logged-in members and turns what arrives on it into actions for the store.
 * The constructor starts this without waiting for it, and the connection is made only after the
 * first screen and the socket library have loaded. Most events become one dispatch; two are
 * answered over the socket itself. Each new connection also registers the chat rooms and catches
 * up on missed news.
 */
import { fetchMenuUpdates } from "app/_actions/menuActions";
import { memberDisconnected, updateOnlineMembers, usersConnectedAllRooms } from "app/_actions/onlineMemberActions";
import {
  appNotificationReceived,
  catchUp,
  chatMsgReceived,
  newsReceived,
  registerChatRooms,
  renewRights,
  roomMemberChange,
  scormCompleted,
} from "app/_actions/webSocketActions";
import { firstScreen } from "app/_helpers/firstScreen";
import { getCookie, isLoggedIn } from "app/_helpers/y/session";
import type { AppStore } from "app/_reducers/store";
import type { SocketEvents } from "app/types/socket";

/** Handles the events that the service sends while the page is open. The chat screen has its own connection. */
export class WebSocketController {
  readonly store: AppStore;
  /**
   * Stays false until the library has loaded, and for good if nobody is logged in or no
   * realtime_server is set, so check it before use.
   */
  socket: SocketIOClient.Socket | false = false;

  constructor(store: AppStore) {
    this.store = store;
    this.register();
  }

  async register(): Promise<void> {
    const { realtime_server } = this.store.getState().appSettings.app_settings;
    if (!realtime_server || !isLoggedIn()) return;
    await firstScreen;
    const { default: io } = await import("socket.io-client");
    const query = { shared_key: getCookie("shared_key"), session_key: getCookie("session_key") };
    // With this list, the client neither begins with HTTP polling nor falls back to it.
    this.socket = io(realtime_server, { query, transports: ["websocket"] });
    // The connection is made asynchronously, so handlers that are added right here still hear the
    // first "connect".
    this.listen(this.socket);
  }

  private listen(socket: SocketIOClient.Socket): void {
    const { dispatch } = this.store;
    // Ties each event's name to the type of its data, so a handler that expects other data does
    // not compile.
    const on = <Event extends keyof SocketEvents>(event: Event, run: (news: SocketEvents[Event]) => void) =>
      socket.on(event, run);
    // This is repeated after each lost connection.
    socket.on("connect", () => {
      setTimeout(() => dispatch(registerChatRooms(socket)), 100);
      // What happened without a connection was not told, neither since the first answers nor while it was lost.
      dispatch(catchUp());
    });
    on("users_connected_all_rooms", (everybody) => dispatch(usersConnectedAllRooms(everybody)));
    on("online_checkin", (checkIn) => dispatch(updateOnlineMembers(checkIn)));
    on("user_logged_off", (left) => dispatch(memberDisconnected(left)));
    on("chat message", (message) => dispatch(chatMsgReceived(message)));
    on("app_notification", (notice) => dispatch(appNotificationReceived(notice)));
    on("scorm_completed", () => dispatch(scormCompleted()));
    on("notificationUpdateCount", (update) => dispatch(newsReceived(update)));
    on("userSettingsUpdated", () => dispatch(renewRights()));
    on("menuInfoUpdated", () => dispatch(fetchMenuUpdates()));
    on("roomMemberChange", (change) => dispatch(roomMemberChange(socket, change)));
    on("pluginUpdateRequest", (change) => dispatch(roomMemberChange(socket, change)));
    on("setRoomPermissionsNeeded", () => socket.emit("setRoomPermissions", {}));
    on("checkOnlineStatusImproved", () => socket.emit("checkOnlineStatusImproved", {}));
  }
}

declare global {
  interface Zelto {
    webSocketController: WebSocketController;
  }
}
