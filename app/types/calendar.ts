/** An event of a calendar. */
export interface CalendarEvent {
  /** Of its post. */
  id: number;
  title: string;
  start: string;
  end: string;
  allDay: boolean;
  /** How the member stands to it, in the words of the list of events. */
  viewer_status?: string;
}

/** The events of a room. */
export interface RoomCalendar {
  calendar?: CalendarEvent[];
  /** Other calendars may follow this one. */
  calendar_settings?: { show_calendar_subscription?: boolean };
}
