/*
 * Holds the ticket figures of a room's dashboard together with the progress of their load.
 * Starting a load throws the previous figures away, and the answer is then spread over the empty
 * ones. Loading the module adds the slice to the store.
 */
import type { TicketDashboardStats } from "app/types/tickets";
import { joinSlice } from "./joinSlice";

export const FETCH_LOOP_TICKETING_DASHBOARD = "FETCH_LOOP_TICKETING_DASHBOARD";
export const RECEIVED_LOOP_TICKETING_DASHBOARD = "RECEIVED_LOOP_TICKETING_DASHBOARD";
export const FETCH_ERROR_LOOP_TICKETING_DASHBOARD = "FETCH_ERROR_LOOP_TICKETING_DASHBOARD";

export type TicketingAction =
  | { type: typeof FETCH_LOOP_TICKETING_DASHBOARD }
  | ({ type: typeof RECEIVED_LOOP_TICKETING_DASHBOARD; room_id: number | string } & TicketDashboardStats)
  | { type: typeof FETCH_ERROR_LOOP_TICKETING_DASHBOARD; error?: unknown };

/**
 * `closed_tickets` is taken out and declared again as optional, so that the initial state can do
 * without it.
 */
export interface LoopTicketingDashboardState extends Omit<TicketDashboardStats, "closed_tickets"> {
  /** True until the first load has started. */
  loading: boolean;
  /**
   * True from the start of a load until its figures arrive.
   */
  bodyLoader: boolean;
  /** Whether the latest load gave no figures. */
  failed: boolean;
  room_id?: number | string;
  closed_tickets?: number;
}

const initialState: LoopTicketingDashboardState = {
  loading: true,
  bodyLoader: false,
  failed: false,
  days_back: 7,
  opened_tickets: 0,
  avg_first_response: 0,
  avg_ticket_close_time: 0,
  open_ticket_count: 0,
  ticket_status_map: {},
  ticket_urgency_map: {},
  total_tickets_per_folder: [],
  tickets_per_assignee: [],
};

export function loopTicketingDashboardReducer(
  state = initialState,
  action: TicketingAction,
): LoopTicketingDashboardState {
  switch (action.type) {
    case FETCH_LOOP_TICKETING_DASHBOARD:
      // Builds on `initialState` and not on `state`, which also drops the old `room_id`,
      // `closed_tickets` and `failed`. `loading` must be set because it is true initially.
      return { ...initialState, loading: false, bodyLoader: true };
    case RECEIVED_LOOP_TICKETING_DASHBOARD: {
      // Leaves `type` out of the stored state; `room_id` stays among the figures and is kept with
      // them.
      const { type, ...figures } = action;
      return { ...state, ...figures, loading: false, bodyLoader: false, failed: false };
    }
    case FETCH_ERROR_LOOP_TICKETING_DASHBOARD:
      return { ...state, failed: true };
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    loopTicketingDashboard: { state: LoopTicketingDashboardState; action: TicketingAction };
  }
}

joinSlice("loopTicketingDashboard", loopTicketingDashboardReducer);
