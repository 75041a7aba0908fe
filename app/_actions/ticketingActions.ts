import { Latest } from "app/_helpers/Latest";
import { requestOrThrow } from "app/_helpers/request";
import { hasPhoneWidth } from "app/_helpers/y/platform";
import {
  FETCH_ERROR_LOOP_TICKETING_DASHBOARD,
  FETCH_LOOP_TICKETING_DASHBOARD,
  type LoopTicketingDashboardState,
  RECEIVED_LOOP_TICKETING_DASHBOARD,
} from "app/_reducers/loopTicketingDashboardReducer";
import type { Thunk } from "app/_reducers/store";
import type { TicketDashboardStats } from "app/types/tickets";

type Id = number | string;

export type Period = "all" | 7 | 30;

/** What a figure counts: the tickets of a status, of a folder and so on. */
export type TicketFilter = "dashboard_header" | "status" | "folders" | "urgency" | "responders";

const latest = new Latest();

/**
 * Loads the figures of a room's help desk. Figures of another period, or of a room that was left meanwhile, are
 * dropped.
 */
export const getTicketDashboard =
  (roomId: Id, daysBack: Period = "all"): Thunk<Promise<void>> =>
  async (dispatch) => {
    const signal = latest.next();
    dispatch({ type: FETCH_LOOP_TICKETING_DASHBOARD });
    let stats: TicketDashboardStats | undefined;
    let error: unknown;
    try {
      const path = `/room_dashboard/${roomId}/tickets.json?days_back=${daysBack}`;
      const answer = await requestOrThrow<{ ticket_dashboard?: TicketDashboardStats } | undefined>(path, { signal });
      stats = answer?.ticket_dashboard;
    } catch (failure) {
      if (signal.aborted) return;
      error = failure;
    }
    if (Number(roomId) !== Number(ZELTO.appRouter.currentLoop)) return;
    if (stats?.days_back) dispatch({ ...stats, type: RECEIVED_LOOP_TICKETING_DASHBOARD, room_id: roomId });
    else dispatch({ type: FETCH_ERROR_LOOP_TICKETING_DASHBOARD, error });
  };

/**
 * The name of a state for a search. Names may have arrived encoded and are sent back as they are: only a lone "%" and
 * characters that would end the value are escaped.
 */
const searchedName = (value: Id) =>
  String(value).replace(/%(?![\da-f]{2})|[&#+=]/gi, (sign) => encodeURIComponent(sign));

/**
 * Shows the tickets that a figure counts in the list beside the figures. A phone shows either the list or the figures.
 */
export const searchTickets =
  (
    { room_id, days_back }: Pick<LoopTicketingDashboardState, "room_id" | "days_back">,
    value: Id,
    filter: TicketFilter,
  ): Thunk =>
  () => {
    const query = `type=search_tickets&days_back=${days_back}&filter=${filter}&value=${searchedName(value)}`;
    if (hasPhoneWidth()) ZELTO.tweens.onList();
    // The filters above the list are reset, because they no longer apply to its content.
    ZELTO.postListView.setFolderFilter(filter === "folders" ? value : 0);
    ZELTO.postList.newList("tickets", room_id, query);
  };
