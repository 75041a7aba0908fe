/** A member has come, on one of his connections. */
export interface CheckIn {
  user_id: number;
  current_socket_id?: string;
  loop_id?: number | string;
  room_ids?: number[] | null;
  display_user_name?: string;
  user_avatar_src?: string;
  app_id?: number;
  timestamp?: number;
}

/** What the service says when a count has changed. */
export interface NotificationCountUpdate {
  notification_reason?: string;
  room_id?: number;
  creator_id?: number | string;
}

export interface RoomChange {
  room_change_action?: string;
  room_id?: number;
  user_id?: number;
}

/** Whoever sends it keeps it from being announced by the mark alone, whatever its value. */
interface Announced {
  x_skip_notifications?: unknown;
}

/** Something happened in a chat of the member. */
export interface ChatSocketMessage extends Announced {
  /** A text, a message of buttons, a file or picture, or somebody is typing. */
  action: "new-post" | "new-buttons" | "new-atom" | "typing";
  user_id_from?: number;
  loop_id?: number | string;
  post_id?: number;
  /** The sender's own mark. */
  uuid?: string;
  atom_id?: number;
  /** Markup of another member. */
  body?: string;
  display_user_name?: string;
  user_avatar_src?: string;
  /** A picture that stands for the message. */
  content_url?: string;
}

/** Something that the member shall see at once, wherever he is. */
export interface AppNotice extends Announced {
  title?: string;
  /** Markup. */
  body?: string;
  /** A path of the app. */
  url?: string;
  icon?: string;
}

/** What the service announces over the real-time socket, by event. Client and local service read the same list. */
export interface SocketEvents {
  users_connected_all_rooms: { users: Record<string, unknown>[]; current_socket_id?: string };
  online_checkin: CheckIn;
  user_logged_off: Pick<CheckIn, "user_id" | "current_socket_id">;
  "chat message": ChatSocketMessage;
  app_notification: AppNotice;
  scorm_completed: undefined;
  notificationUpdateCount: NotificationCountUpdate;
  userSettingsUpdated: undefined;
  menuInfoUpdated: undefined;
  roomMemberChange: RoomChange;
  pluginUpdateRequest: RoomChange;
  /** Both want an answer of the same kind. */
  setRoomPermissionsNeeded: undefined;
  checkOnlineStatusImproved: undefined;
}
