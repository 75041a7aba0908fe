import { laterWins } from "app/_helpers/laterWins";
import { loadShared } from "app/_helpers/loadShared";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { NotificationsHelper, type UnreadCounts } from "app/_helpers/NotificationsHelper";
import { requestOrThrow } from "app/_helpers/request";
import { NOTIFICATIONS__UPDATE_COUNTS } from "app/_reducers/notificationsReducer";
import type { AppStore, RootState, Thunk } from "app/_reducers/store";
import type { NotificationCountUpdate } from "app/types/socket";

export const ALL_NOTIFICATION_COUNTS = ["fetch_all", "read_all_posts"];
export const LOOP_NOTIFICATION_COUNTS = [
  "read_post",
  "new_post",
  "read_all_loop_posts",
  "new_chat_message",
  "new_comment",
];
export const PP_NOTIFICATION_COUNTS = ["new_private_post", "read_pp_post", "new_private_post_comment"];
export const INBOX_NOTIFICATION_COUNTS = ["read_inbox_notification"];

/** The address of the counts that a reason affects; undefined when none have to be loaded. */
function addressFor(
  { notification_reason: reason = "", room_id, creator_id }: NotificationCountUpdate,
  { userSettings }: RootState,
): string | undefined {
  if (ALL_NOTIFICATION_COUNTS.includes(reason)) return "/tracking_read_posts.json";
  if (PP_NOTIFICATION_COUNTS.includes(reason)) return "/pp_loops/1/tracking_read_posts/1.json";
  if (INBOX_NOTIFICATION_COUNTS.includes(reason)) return "/inbox/1/tracking_read_posts/1.json";
  if (!LOOP_NOTIFICATION_COUNTS.includes(reason) || !room_id) return undefined;
  // Messages of the open chat and the member's own posts are not counted as unread.
  if (reason === "new_chat_message" && Number(ZELTO.appRouter.currentLoop) === Number(room_id)) return undefined;
  if (reason === "new_post" && creator_id !== undefined && looselyEqual(creator_id, userSettings.user_id)) {
    return undefined;
  }
  return `/loops/${room_id}/tracking_read_posts/1.json`;
}

type Store = Pick<AppStore, "dispatch" | "getState">;

const ask = laterWins();

/** Whether the open list is to show a post that was published. */
function isAwaited(
  { notification_reason = "", room_id }: NotificationCountUpdate,
  { userSettings }: RootState,
): boolean {
  if (!/^new_.*post$/.test(notification_reason)) return false;
  const { onAllFolders, updateNeeded } = ZELTO.postListView;
  if (!onAllFolders || updateNeeded) return false;
  const place = Number(ZELTO.appRouter.currentLoop);
  const isInHomeFeed = NotificationsHelper.getArray(userSettings.loops_in_home_feed).includes(String(room_id));
  return place === room_id || (place === 0 && isInHomeFeed);
}

/** `firstPage` is the list's as it was when the news came. */
async function loadCounts(
  address: string,
  refreshList: boolean,
  firstPage: unknown,
  { dispatch, getState }: Store,
): Promise<void> {
  const isNewest = ask();
  try {
    const { unread_counts } = await requestOrThrow<{ unread_counts?: UnreadCounts }>(address);
    if (!unread_counts) return;
    const { loops_in_home_feed, loops_pp } = getState().userSettings;
    const unreadCounts = Object.fromEntries(Object.entries(unread_counts).filter(([key]) => isNewest(key)));
    const updates = { unreadCounts, roomsInHomeFeed: loops_in_home_feed, privatePostRooms: loops_pp };
    const isNews = NotificationsHelper.hasNews(getState().notifications, updates, Number(ZELTO.appRouter.currentLoop));
    dispatch({ type: NOTIFICATIONS__UPDATE_COUNTS, updates });
    if (isNews && ZELTO.postListView.onAllFolders) {
      // The news may be in the list already: if it has come since then, or if only the count was out of date.
      if (firstPage === ZELTO.postList.postPages[0] && !address.includes("=read_"))
        ZELTO.postListView.showUpdateNotice(1);
      else void ZELTO.postList.lookForNews();
    }
    if (refreshList) ZELTO.postList.refreshList();
  } catch {
    // After a failure the present counts stay.
  }
}

export const updateNotificationCounts =
  (update: NotificationCountUpdate = {}, refreshList = false): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const path = addressFor(update, getState());
    if (!path) return;
    const address = `${path}?notification_reason=${update.notification_reason}`;
    // The first counts are asked for before there is a list.
    const firstPage = ZELTO.postList?.postPages[0];
    const load = () => loadCounts(address, refreshList, firstPage, { dispatch, getState });
    await loadShared(`${address} ${refreshList}`, load);
    // The count stays the same where the member has read another post at the same time.
    if (isAwaited(update, getState())) void ZELTO.postList.lookForNews();
  };
