import { getTicketDashboard } from "app/_actions/ticketingActions";
import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import type { Thunk } from "app/_reducers/store";
import { onceRoomIsDrawn } from "./roomDrawing";

type Id = number | string;

const unbuilt = () => import("app/_components/UnbuiltScreen");

export const LazyLoopAdminTrainingDashboard = lazyScreen<StoreProps>(
  () => import("app/_components/Training/Views/LoopAdminTrainingDashboard"),
);
export const LazyLoopAdminTicketingDashboard = lazyScreen<StoreProps>(unbuilt);

interface Dashboard {
  Component: typeof LazyLoopAdminTrainingDashboard;
  /** Fetches what it shows. */
  load?(roomId: Id): Thunk<unknown>;
}

/** By their tab. */
const dashboards: Partial<Record<string, Dashboard>> = {
  training: {
    Component: LazyLoopAdminTrainingDashboard,
    load: (roomId) => async (dispatch) => {
      const { getLoopTraining } = await import("app/_actions/loopTrainingDashboardActions");
      await dispatch(getLoopTraining(roomId));
    },
  },
  helpDesk: { Component: LazyLoopAdminTicketingDashboard, load: getTicketDashboard },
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
  if (dashboard.load) ZELTO.store.dispatch(dashboard.load(roomId));
  if (tabSwitch) mountDashboard(dashboard);
  else onceRoomIsDrawn(roomId, () => mountDashboard(dashboard));
}

/** The room view makes the element with the tab: where no such tab is open, nothing is shown. */
export function mountDashboard({ Component }: Pick<Dashboard, "Component">): void {
  mountLazyScreen("loop-training-mount-node", Component);
}
