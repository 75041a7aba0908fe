import type { UnreadCounts } from "app/_helpers/NotificationsHelper";
import { useMemo } from "react";

const ownCounts: Record<string, string> = { yh: "0", ypp: "pp_count", ynf: "notification_unread_count" };

/** The unread count of an entry of the menu. */
export function useNotifications({
  itemKey,
  loopId,
  unreadCounts,
}: {
  itemKey: string;
  loopId?: number;
  unreadCounts: UnreadCounts;
}): number | "99+" {
  const count = unreadCounts[ownCounts[itemKey] ?? String(loopId)] ?? 0;
  return count > 99 ? "99+" : count;
}

/** Whether somebody else is in a chat room. */
export const useOnlineMembers = ({
  loopType,
  loopId,
  onlineRooms,
}: {
  loopType?: string;
  loopId?: number;
  onlineRooms: number[];
}): boolean =>
  useMemo(
    () => loopType === "chat" && loopId !== undefined && onlineRooms.includes(loopId),
    [loopType, loopId, onlineRooms],
  );
