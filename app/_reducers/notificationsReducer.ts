/*
 * Stores the unread counts and leaves the arithmetic to `NotificationsHelper`, which is given the
 * current state and the updates.
 */
import { type CountUpdates, NotificationsHelper, type UnreadCounts } from "app/_helpers/NotificationsHelper";

export const NOTIFICATIONS__UPDATE_COUNTS = "NOTIFICATIONS__UPDATE_COUNTS";

export interface NotificationAction {
  type: typeof NOTIFICATIONS__UPDATE_COUNTS;
  updates: CountUpdates;
}

export interface NotificationsState {
  /** The counts by room id, "pp_count" or "notification_unread_count"; 0 is the home feed. */
  unreadCounts: UnreadCounts;
  halfLife: number;
  lastUpdate: number;
}

const initialState: NotificationsState = { unreadCounts: {}, halfLife: 0, lastUpdate: 0 };

/**
 * The helper receives the whole slice, but its result replaces `unreadCounts` alone. Other actions
 * get the same object back, so nothing counts as changed.
 */
export const notificationsReducer = (state = initialState, action: NotificationAction): NotificationsState =>
  action.type === NOTIFICATIONS__UPDATE_COUNTS
    ? { ...state, unreadCounts: NotificationsHelper.update(state, action.updates) }
    : state;
