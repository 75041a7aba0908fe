import { fetchMenuUpdates } from "app/_actions/menuActions";
import { updateNotificationCounts } from "app/_actions/notificationActions";
import { memberDisconnected, updateOnlineMembers, usersConnectedAllRooms } from "app/_actions/onlineMemberActions";
import { fetchUserSettings } from "app/_actions/userSettingsActions";
import { flags, MOBILE } from "app/_helpers/y/platform";
import { getCookie, isLoggedIn } from "app/_helpers/y/session";
import type { AppStore } from "app/_reducers/store";
import type { RoomChange, SocketEvents } from "app/types/socket";

const membershipActions = ["joined_room", "left_room", "deleted_room"];

/** What the service announces while the page is open. */
export class WebSocketController {
  readonly store: AppStore;
  socket: SocketIOClient.Socket | false = false;

  constructor(store: AppStore) {
    this.store = store;
    this.register();
  }

  /** The first list does not wait for the socket's code. */
  async register(): Promise<void> {
    const { realtime_server } = this.store.getState().appSettings.app_settings;
    if (!realtime_server || !isLoggedIn()) return;
    const { default: io } = await import("socket.io-client");
    const query = { shared_key: getCookie("shared_key"), session_key: getCookie("session_key") };
    const socket = io(realtime_server, { query, transports: ["websocket"] });
    const { dispatch } = this.store;
    this.socket = socket;
    const on = <Event extends keyof SocketEvents>(event: Event, run: (news: SocketEvents[Event]) => void) =>
      socket.on(event, run);
    // Also after the connection was lost: the service has forgotten the member then.
    socket.on("connect", () => setTimeout(() => this.checkIn(socket), 100));
    on("users_connected_all_rooms", (everybody) => dispatch(usersConnectedAllRooms(everybody)));
    on("online_checkin", (checkIn) => dispatch(updateOnlineMembers(checkIn)));
    on("user_logged_off", (left) => dispatch(memberDisconnected(left)));
    on("notificationUpdateCount", (update) => dispatch(updateNotificationCounts(update)));
    on("userSettingsUpdated", () => dispatch(fetchUserSettings()));
    on("menuInfoUpdated", () => dispatch(fetchMenuUpdates()));
    on("roomMemberChange", (change) => this.changeRooms(socket, change));
    on("pluginUpdateRequest", (change) => this.changeRooms(socket, change));
  }

  private checkIn(socket: SocketIOClient.Socket): void {
    const { user_avatar_src, display_user_name } = this.store.getState().userSettings;
    socket.emit("register", { user_avatar_src, display_user_name, isMobile: flags.device === MOBILE });
  }

  private changeRooms(socket: SocketIOClient.Socket, { room_change_action = "", room_id, user_id }: RoomChange): void {
    const isMembership = membershipActions.includes(room_change_action);
    if (isMembership || room_change_action === "plugins_update") {
      this.store.dispatch(fetchMenuUpdates(room_change_action));
    }
    if (isMembership) {
      socket.emit("membershipChanged", { action: room_change_action, roomId: room_id, userId: user_id });
    }
    ZELTO.loops.fetch();
  }
}

declare global {
  interface Zelto {
    webSocketController: WebSocketController;
  }
}
