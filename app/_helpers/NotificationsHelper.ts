import type { UserSettings } from "app/types/userSettings";

export type UnreadCounts = Record<string, number>;

export interface CountUpdates {
  unreadCounts: UnreadCounts;
  roomsInHomeFeed: UserSettings["loops_in_home_feed"];
  privatePostRooms: UserSettings["loops_pp"];
}

/** Merges new unread counts into the known ones. */
export const NotificationsHelper = {
  update({ unreadCounts: old }: { unreadCounts: UnreadCounts }, updates: CountUpdates): UnreadCounts {
    // The first answer brings everything, the total of the home feed too.
    if (Object.keys(old).length === 0) return { ...updates.unreadCounts };
    const merged = { ...old, ...updates.unreadCounts };
    const inHomeFeed = [...NotificationsHelper.getRoomsInHomeFeedArray(updates), "pp_count"];
    return { ...merged, 0: inHomeFeed.reduce((total, key) => total + (merged[key] ?? 0), 0) };
  },

  /** Whether posts have arrived that a list would show: the home feed, or the list of their room. */
  hasNews({ unreadCounts: old }: { unreadCounts: UnreadCounts }, updates: CountUpdates, currentLoop: number): boolean {
    const [key = "", count = 0] = Object.entries(updates.unreadCounts)[0] ?? [];
    const before = old[key];
    const isInHomeFeed = key === "pp_count" || NotificationsHelper.getRoomsInHomeFeedArray(updates).includes(key);
    // Neither the count of private posts nor a list that is no room has a room number, so they never count as the same
    // place.
    const isShown = currentLoop === 0 || currentLoop === Number(key);
    return before !== undefined && before < count && isInHomeFeed && isShown;
  },

  /** The rooms of private posts are left out: those posts have a count of their own. */
  getRoomsInHomeFeedArray({
    roomsInHomeFeed,
    privatePostRooms,
  }: Pick<CountUpdates, "roomsInHomeFeed" | "privatePostRooms">): string[] {
    const privateRooms = NotificationsHelper.getArray(privatePostRooms);
    return NotificationsHelper.getArray(roomsInHomeFeed).filter((room) => !privateRooms.includes(room));
  },

  getArray: (value: string | number = ""): string[] => String(value).split(",").filter(Boolean),
};
