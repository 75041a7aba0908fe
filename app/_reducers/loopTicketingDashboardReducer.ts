export interface LoopTicketingDashboardState {
  /** No load has started yet. */
  loading: boolean;
  bodyLoader: boolean;
  room_id?: number | string;
  days_back: "all" | number;
  opened_tickets: number;
  closed_tickets?: number;
  /** Seconds, as a number or as text. */
  avg_first_response: number | string;
  /** Seconds, as a number or as text. */
  avg_ticket_close_time: number | string;
  open_ticket_count: number;
  /** Names may arrive percent-encoded and with backslashes. */
  ticket_status_map: Record<string, number>;
  ticket_urgency_map: Record<string, number>;
  total_tickets_per_folder: { name: string; count: number; folder_id: number }[];
  tickets_per_assignee: {
    user_id: number;
    display_user_name: string;
    alias: string;
    assigned: number;
    open: number;
    closed: number;
  }[];
}

const initialState: LoopTicketingDashboardState = {
  loading: true,
  bodyLoader: false,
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

export const loopTicketingDashboardReducer = (state = initialState): LoopTicketingDashboardState => state;
