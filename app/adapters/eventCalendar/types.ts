import type { CalendarEvent } from "app/types/calendar";

/** A source of events, such as a room. All its events have its colour. */
export interface EventSource {
  colour: string;
  textColour: string;
  /** The events between two times. After a failure there are none. */
  load(start: string, end: string): Promise<CalendarEvent[]>;
}

/** What a calendar shows of its events: "dayGridMonth" around a day. */
export interface CalendarPart {
  view: string;
  date: string;
}

export interface EventCalendarOptions {
  sources: EventSource[];
  /** True: the calendar begins with a list of the week. It may be higher than the window and scrolls with the page. */
  isPhone: boolean;
  /** What the calendar shows first. Without it, it shows the present time. */
  part?: CalendarPart;
  /** Called with what is shown, at first and whenever the member turns to another part. */
  onTurn(part: CalendarPart): void;
  onLoading(isLoading: boolean): void;
  onTap(eventId: string): void;
}

export interface EventCalendar {
  /** Loads the events again, after somebody has answered or changed one. */
  refetch(): void;
  remove(): void;
}
