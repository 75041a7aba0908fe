/** An event of a calendar. */
export interface CalendarEvent {
  /** The id of the event's post. */
  id: number;
  title: string;
  start: string;
  end: string;
  allDay: boolean;
  /** The member's answer to the event, in the same words as in the list of events. */
  viewer_status?: string;
}

/** The events of a room. */
export interface RoomCalendar {
  calendar?: CalendarEvent[];
  /** Whether other calendars can subscribe to this one. */
  calendar_settings?: { show_calendar_subscription?: boolean };
}
