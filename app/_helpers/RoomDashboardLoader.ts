import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import { onceRoomIsDrawn } from "./roomDrawing";

type Id = number | string;

const unbuilt = () => import("app/_components/UnbuiltScreen");

export const LazyLoopAdminTrainingDashboard = lazyScreen<StoreProps>(unbuilt);
export const LazyLoopAdminTicketingDashboard = lazyScreen<StoreProps>(unbuilt);

interface Dashboard {
  Component: typeof LazyLoopAdminTrainingDashboard;
  /** Fetches what it shows. */
  load?(roomId: Id): void;
}

/** By their tab. */
const dashboards: Partial<Record<string, Dashboard>> = {
  training: { Component: LazyLoopAdminTrainingDashboard },
  helpDesk: {
    Component: LazyLoopAdminTicketingDashboard,
    load: async (roomId) => {
      const { getTicketDashboard } = await import("app/_actions/ticketingActions");
      ZELTO.store.dispatch(getTicketDashboard(roomId));
    },
  },
};

interface RoomTabEntry {
  roomTabDefault: string;
  roomId: Id;
  /** The room stands already, and its tab is open. */
  tabSwitch?: boolean;
}

/** The dashboard of a room's "training" or "helpDesk" tab, for those who administer the room. */
export function openDashboard({ roomTabDefault, roomId, tabSwitch = false }: RoomTabEntry): void {
  const dashboard = dashboards[roomTabDefault];
  if (!dashboard || !ZELTO.userSettingsUtils.isAdminOfRoom(roomId)) return;
  dashboard.load?.(roomId);
  if (tabSwitch) mountDashboard(dashboard);
  else onceRoomIsDrawn(roomId, () => mountDashboard(dashboard));
}

/** The room view makes the element with the tab: where no such tab is open, nothing is shown. */
export function mountDashboard({ Component }: Pick<Dashboard, "Component">): void {
  mountLazyScreen("loop-training-mount-node", Component);
}
