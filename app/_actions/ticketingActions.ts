import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import {
  FETCH_ERROR_LOOP_TICKETING_DASHBOARD,
  FETCH_LOOP_TICKETING_DASHBOARD,
  RECEIVED_LOOP_TICKETING_DASHBOARD,
} from "app/_reducers/loopTicketingDashboardReducer";
import type { Thunk } from "app/_reducers/store";
import type { TicketDashboardStats } from "app/types/tickets";

type Id = number | string;

/** The figures of a room's help desk. Those of a room that has been left come too late. */
export const getTicketDashboard =
  (roomId: Id, daysBack: "all" | 7 | 30 = "all"): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: FETCH_LOOP_TICKETING_DASHBOARD });
    let stats: TicketDashboardStats | undefined;
    let error: unknown;
    try {
      const path = `/room_dashboard/${roomId}/tickets.json?days_back=${daysBack}`;
      stats = (await requestOrThrow<{ ticket_dashboard?: TicketDashboardStats }>(path)).ticket_dashboard;
    } catch (failure) {
      errorMsg(ZELTO.___.t("encountered_error"));
      error = failure;
    }
    if (Number(roomId) !== Number(ZELTO.appRouter.currentLoop)) return;
    if (stats?.days_back) dispatch({ type: RECEIVED_LOOP_TICKETING_DASHBOARD, room_id: roomId, ...stats });
    else dispatch({ type: FETCH_ERROR_LOOP_TICKETING_DASHBOARD, error });
  };
