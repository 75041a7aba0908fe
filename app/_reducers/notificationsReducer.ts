export interface NotificationsState {
  /** By room id, "pp_count" or "notification_unread_count"; 0 is the home feed. */
  unreadCounts: Record<string, number>;
  halfLife: number;
  lastUpdate: number;
}

const initialState: NotificationsState = { unreadCounts: {}, halfLife: 0, lastUpdate: 0 };

export const notificationsReducer = (state = initialState): NotificationsState => state;
