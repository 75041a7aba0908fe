/*
 * Builds the event calendar with FullCalendar inside a given element, draws it at once and returns
 * handles to reload or destroy it. Each source becomes a function that the calendar calls with the
 * range it is about to show. The loaded events are mounted one by one, and showStanding then
 * colours them by the member's status. Turning to other dates, loading and taps are reported
 * through the callbacks in the options, so nothing is stored here.
 */
import { onLeaving } from "app/_helpers/visit";
import { stripTags } from "app/_helpers/y/format";
import { richText } from "app/_helpers/y/richText";
import {
  Calendar,
  type EventDisplayInfo,
  type EventSourceFuncInfo,
  type EventSourceInput,
  type LocaleInput,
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

export { languageData } from "../languageData";

const toSource = ({ colour, textColour, load }: EventSource): EventSourceInput => ({
  color: colour,
  contrastColor: textColour,
  // Runs for each range that has to be loaded, and again after refetch. The spread comes first so
  // that the text id and the tagless title replace the raw ones: id 12 becomes "12". Fields the
  // calendar does not know, such as viewer_status, end up in extendedProps, where showStanding
  // reads them.
  events: async ({ startStr, endStr }: EventSourceFuncInfo) =>
    (await load(startStr, endStr)).map((event) => ({
      ...event,
      id: String(event.id),
      title: stripTags(richText(event.title ?? "")),
    })),
});

/** Shows the member's answer to an event by the look of its background. Events in lists have no coloured background. */
function showStanding({ el, event, view }: MountInfo<EventDisplayInfo>): void {
  el.dataset.event = event.id;
  const status: string | undefined = event.extendedProps.viewer_status;
  if (!status) return;
  // Set before the check for lists, so that events there still show their status as a tooltip.
  el.title = status;
  const look = lookOf(status, el.style.getPropertyValue("--fc-event-color"));
  if (!look || view.type.startsWith("list")) return;
  el.style.background = look.background;
  if (look.border) el.style.borderColor = look.border;
  if (look.text) el.style.setProperty("--fc-event-contrast-color", look.text);
}

/** The list of a day's events is an element of the page itself, and closes when something beside it is pressed. */
const closeDay = () => document.dispatchEvent(new MouseEvent("mousedown"));

/** Moves the list up if it would end below the window: the page itself cannot be scrolled. */
function showWholeDay(): void {
  const list = document.querySelector<HTMLElement>(".calendarDay");
  const { bottom = 0 } = list?.getBoundingClientRect() ?? {};
  // With a bottom edge at 900 and a window 800 high, the list moves by -100px. Without a list,
  // bottom is 0 and nothing moves.
  if (list && bottom > innerHeight) list.style.translate = `0 ${innerHeight - bottom}px`;
}

export function createKit(
  element: HTMLElement,
  { sources, isPhone, part, onLoading, onTurn, onTap }: EventCalendarOptions,
  language?: LocaleInput,
): EventCalendar {
  const calendar = new Calendar(element, {
    plugins: [dayGrid, timeGrid, list, theme],
    headerToolbar: { start: "prev,next today", center: "title", end: "dayGridMonth,timeGridWeek,timeGridDay,listWeek" },
    toolbarClass: "calendarBar",
    toolbarTitleClass: "calendarTitle",
    listItemEventTimeClass: "calendarListTime",
    listItemEventTitleClass: "calendarListTitle",
    popoverClass: "calendarDay",
    buttonClass: ({ isSelected }) => `calendarButton${isSelected ? " selected" : ""}`,
    initialView: part?.view ?? (isPhone ? "listWeek" : "dayGridMonth"),
    initialDate: part?.date,
    // The date is the calendar's current one, not the first day drawn. Given back as `part`, it
    // reopens the same view.
    datesSet: ({ view }) => onTurn({ view: view.type, date: calendar.getDate().toISOString() }),
    editable: false,
    timeZone: "local",
    locale: language ?? ZELTO.___.locale(),
    eventTimeFormat: { hour: "numeric", minute: "2-digit", omitZeroMinute: true, meridiem: "short" },
    dayMaxEvents: true,
    moreLinkClick: () => {
      onLeaving(closeDay);
      // The popover is drawn only after this handler has returned, so it is measured in the next
      // frame.
      requestAnimationFrame(showWholeDay);
      return "popover";
    },
    eventDisplay: "block",
    eventSources: sources.map(toSource),
    loading: onLoading,
    eventClick: ({ event, jsEvent }) => {
      // Keeps the browser from following the link of an event that has a url.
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
