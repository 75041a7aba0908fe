/** The figures of a room's help desk over a period. Times are seconds, as a number or as text. */
export interface TicketDashboardStats {
  /** The period; empty if the service could not count the tickets. */
  days_back: "all" | number | "";
  open_ticket_count: number;
  opened_tickets: number;
  closed_tickets: number;
  avg_first_response: number | string;
  avg_ticket_close_time: number | string;
  /** Names may arrive percent-encoded and with backslashes. */
  ticket_status_map: Record<string, number>;
  /** The empty name is for tickets without an urgency. */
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

/** An address or a whole domain whose e-mails become no tickets. */
export interface HelpDeskBlacklistEntry {
  email_id: number;
  email_address: string;
  type: string;
}
