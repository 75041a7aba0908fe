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

/** What the service announces over the real-time socket, by event. Client and local service read the same list. */
export interface SocketEvents {
  users_connected_all_rooms: { users: Record<string, unknown>[]; current_socket_id?: string };
  online_checkin: CheckIn;
  user_logged_off: Pick<CheckIn, "user_id" | "current_socket_id">;
  notificationUpdateCount: NotificationCountUpdate;
  userSettingsUpdated: undefined;
  menuInfoUpdated: undefined;
  roomMemberChange: RoomChange;
  pluginUpdateRequest: RoomChange;
}
