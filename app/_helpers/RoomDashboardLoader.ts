import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import { onceRoomIsDrawn } from "./roomDrawing";

type Id = number | string;

interface DashboardProps extends StoreProps {
  roomId: Id;
}

export const LazyLoopAdminTrainingDashboard = lazyScreen<DashboardProps>(
  () => import("app/_components/Training/Views/LoopAdminTrainingDashboard"),
);
export const LazyLoopAdminTicketingDashboard = lazyScreen<DashboardProps>(
  () => import("app/_components/Ticketing/Views/LoopAdminTicketingDashboard"),
);

type Dashboard = typeof LazyLoopAdminTrainingDashboard;

/** The dashboards, by the name of their room tab. */
const dashboards: Partial<Record<string, Dashboard>> = {
  training: LazyLoopAdminTrainingDashboard,
  helpDesk: LazyLoopAdminTicketingDashboard,
};

interface RoomTabEntry {
  roomTabDefault: string;
  roomId: Id;
  /** The room is drawn already, and its tab is open. */
  tabSwitch?: boolean;
}

/** The dashboard of a room's "training" or "helpDesk" tab, for those who administer the room. */
export function openDashboard({ roomTabDefault, roomId, tabSwitch = false }: RoomTabEntry): void {
  const dashboard = dashboards[roomTabDefault];
  if (!dashboard || !ZELTO.userSettingsUtils.isAdminOfRoom(roomId)) return;
  if (tabSwitch) mountDashboard(dashboard, roomId);
  else onceRoomIsDrawn(roomId, () => mountDashboard(dashboard, roomId));
}

/** The room view makes the element together with the tab: where no such tab is open, nothing is shown. */
export function mountDashboard(dashboard: Dashboard, roomId: Id): void {
  mountLazyScreen("loop-training-mount-node", dashboard, { roomId });
}
