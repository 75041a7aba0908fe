import type { CalendarEvent } from "app/types/calendar";

/** Where events come from. All of a source have its colour. */
export interface EventSource {
  colour: string;
  textColour: string;
  /** The events between two times. What fails shows none. */
  load(start: string, end: string): Promise<CalendarEvent[]>;
}

export interface EventCalendarOptions {
  sources: EventSource[];
  /** A list of the week at first, higher than the window: it scrolls with the page. */
  isPhone: boolean;
  onLoading(isLoading: boolean): void;
  onTap(eventId: string): void;
}

export interface EventCalendar {
  /** Somebody has answered or changed an event. */
  refetch(): void;
  remove(): void;
}
