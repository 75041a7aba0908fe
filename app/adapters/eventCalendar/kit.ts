import {
  Calendar,
  type EventDisplayInfo,
  type EventSourceFuncInfo,
  type EventSourceInput,
  type MountInfo,
} from "fullcalendar";
import dayGrid from "fullcalendar/daygrid";
import list from "fullcalendar/list";
import theme from "fullcalendar/themes/classic";
import timeGrid from "fullcalendar/timegrid";
import { lookOf } from "./standing";
import type { EventCalendar, EventCalendarOptions, EventSource } from "./types";
import "fullcalendar/skeleton.css";
import "fullcalendar/themes/classic/theme.css";
import "fullcalendar/themes/classic/palette.css";
import "./eventCalendar.css";

const toSource = ({ colour, textColour, load }: EventSource): EventSourceInput => ({
  color: colour,
  contrastColor: textColour,
  events: async ({ startStr, endStr }: EventSourceFuncInfo) =>
    (await load(startStr, endStr)).map((event) => ({ ...event, id: String(event.id), title: event.title ?? "" })),
});

/** Shows the member's answer to an event by the look of its background. Events in lists have no coloured background. */
function showStanding({ el, event, view }: MountInfo<EventDisplayInfo>): void {
  const status: string | undefined = event.extendedProps.viewer_status;
  if (!status) return;
  el.title = status;
  const look = lookOf(status, el.style.getPropertyValue("--fc-event-color"));
  if (!look || view.type.startsWith("list")) return;
  el.style.background = look.background;
  if (look.border) el.style.borderColor = look.border;
  if (look.text) el.style.setProperty("--fc-event-contrast-color", look.text);
}

export function createKit(element: HTMLElement, options: EventCalendarOptions): EventCalendar {
  const { sources, isPhone, onLoading, onTap } = options;
  const calendar = new Calendar(element, {
    plugins: [dayGrid, timeGrid, list, theme],
    headerToolbar: { start: "prev,next today", center: "title", end: "dayGridMonth,timeGridWeek,timeGridDay,listWeek" },
    toolbarClass: "calendarBar",
    toolbarTitleClass: "calendarTitle",
    listItemEventTimeClass: "calendarListTime",
    listItemEventTitleClass: "calendarListTitle",
    buttonClass: ({ isSelected }) => `calendarButton${isSelected ? " selected" : ""}`,
    initialView: isPhone ? "listWeek" : "dayGridMonth",
    editable: false,
    timeZone: "local",
    locale: ZELTO.___.locale(),
    eventTimeFormat: { hour: "numeric", minute: "2-digit", omitZeroMinute: true, meridiem: "short" },
    dayMaxEvents: true,
    eventDisplay: "block",
    eventSources: sources.map(toSource),
    loading: onLoading,
    eventClick: ({ event, jsEvent }) => {
      jsEvent.preventDefault();
      onTap(event.id);
    },
    eventDidMount: showStanding,
    ...(isPhone ? { contentHeight: 650 } : { height: "100%" }),
  });
  calendar.render();
  // The calendar does not report the end of loading if there is nothing to load.
  if (sources.length === 0) onLoading(false);
  return {
    refetch: () => calendar.refetchEvents(),
    remove: () => calendar.destroy(),
  };
}
