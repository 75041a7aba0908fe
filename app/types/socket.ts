/** A member has come online, by one of their connections. */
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

/** The message of the service when a count has changed. */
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

/** If the field is there, with any value, the message is not announced by a notice. */
interface Announced {
  x_skip_notifications?: unknown;
}

/** A message about something new in one of the member's chats. */
export interface ChatSocketMessage extends Announced {
  /** A text, a message of buttons, a file or picture, or the news that somebody is typing. */
  action: "new-post" | "new-buttons" | "new-atom" | "typing";
  user_id_from?: number;
  loop_id?: number | string;
  post_id?: number;
  /** The id that the sender gave to the message. */
  uuid?: string;
  atom_id?: number;
  /** Markup that another member wrote. */
  body?: string;
  display_user_name?: string;
  user_avatar_src?: string;
  /** A picture for the notice of the message. */
  content_url?: string;
}

/** A notice that the member should see at once, on any screen. */
export interface AppNotice extends Announced {
  title?: string;
  /** Markup. */
  body?: string;
  /** A path of the app. */
  url?: string;
  icon?: string;
}

/**
 * The events that the service sends over the real-time socket, with their data. Client and local service share this
 * list.
 */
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
  /** The client answers both events in the same way. */
  setRoomPermissionsNeeded: undefined;
  checkOnlineStatusImproved: undefined;
}
