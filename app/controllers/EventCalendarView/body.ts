import { registerTemplates, render } from "app/_helpers/render";
import { requestOrThrow } from "app/_helpers/request";
import { getTextColorBasedOffThemeA, getTextColorFromColor } from "app/_helpers/y/format";
import { DESKTOP, flags, IOS, MOBILE, systemType, theme_color_a_default } from "app/_helpers/y/platform";
import vexCalendarTemplate from "app/_templates/post-view/loop/vexCalendarTemplate.html?raw";
import { type EventCalendar, type EventSource, eventCalendar } from "app/adapters/eventCalendar";
import type { RoomCalendar } from "app/types/calendar";
import "app/_css/loop-view/loop-calendar-view.css";

registerTemplates({ vexCalendarTemplate });

type Id = number | string;

const themeColour = () => ZELTO.appSettings?.theme_color_a || theme_color_a_default;

/** The colours of the rooms' events, in turn. */
const colours = () => [themeColour(), "#27a0c9", "#f26f3a", "#851973", "#27c527", "#333333"];

/** The calendar is drawn after the pane has reached its width. */
const settlingTime = 200;

/** The addresses at which other calendars find a room's events, with the labels of their buttons. */
function feedsOf(roomId: Id): { label: string; address: string }[] {
  const feed = `${ZELTO.appSettings?.domain_name}/loops/${roomId}/calendars.ics`;
  const isDesktop = flags.device === DESKTOP;
  const ownCalendar = [
    { label: "Download .ics", address: `http://${feed}` },
    { label: isDesktop ? "Outlook/Apple Calendar" : "Calendar", address: `webcal://${feed}` },
  ];
  return [
    ...(isDesktop || systemType === IOS ? ownCalendar : []),
    // This calendar needs the feed's address unencoded.
    { label: "Google Calendar", address: `https://calendar.google.com/calendar/r?cid=http://${feed}` },
  ];
}

/** If a room's events cannot be loaded, the calendar shows none for it. */
const fetchEvents = (roomId: Id, start: string, end: string): Promise<RoomCalendar> =>
  requestOrThrow<RoomCalendar>(`/calendar/${roomId}/events.json?${new URLSearchParams({ start, end })}`).catch(
    () => ({}),
  );

function sourceOf(roomId: Id, wrapper: HTMLElement): EventSource {
  return {
    colour: themeColour(),
    textColour: getTextColorBasedOffThemeA(),
    load: async (start, end) => {
      const { calendar = [], calendar_settings } = await fetchEvents(roomId, start, end);
      const feeds = wrapper.querySelector<HTMLElement>(".icsButtonContainer");
      if (feeds) feeds.style.display = calendar_settings?.show_calendar_subscription ? "flex" : "none";
      return calendar;
    },
  };
}

function sourcesOfAll(): EventSource[] {
  const palette = colours();
  return ZELTO.loops
    .filter((room) => ZELTO.loopView.isTypeLikeEnable(room.id, "event"))
    .map((room, position) => {
      const colour = palette[position % palette.length] ?? themeColour();
      return {
        colour,
        textColour: getTextColorFromColor(colour),
        load: async (start, end) => (await fetchEvents(room.id, start, end)).calendar ?? [],
      };
    });
}

/** Draws the calendar of a room, or with the id 0 the one of all rooms. `keep` is told of it once it is there. */
export function drawCalendar(
  wrapper: HTMLElement,
  roomId: Id,
  keep: (element: Element, calendar: EventCalendar) => void,
): void {
  const isRoom = Number(roomId) > 0;
  wrapper.innerHTML = render("vexCalendarTemplate", { feeds: isRoom ? feedsOf(roomId) : [], isRoom });
  const sources = isRoom ? [sourceOf(roomId, wrapper)] : sourcesOfAll();
  setTimeout(() => {
    const element = wrapper.querySelector<HTMLElement>(".vexCalendar");
    if (!element?.isConnected) return;
    const loading = wrapper.querySelector<HTMLElement>(".vexCalendarLoading");
    const calendar = eventCalendar(element, {
      sources,
      isPhone: flags.device === MOBILE,
      // Who comes back from an event finds the month from which they went there.
      part: history.state?.calendar,
      onTurn: (part) => history.replaceState({ ...history.state, calendar: part }, ""),
      onLoading: (isLoading) => {
        if (loading) loading.hidden = !isLoading;
      },
      onTap: (postId) => {
        ZELTO.modalPostView.start(postId);
        // An answer in the dialog draws the events anew, also the one that has to get the focus back.
        ZELTO.hooks.once("modalView:closed", () => {
          if (document.activeElement !== document.body) return;
          element.querySelector<HTMLElement>(`[data-event="${postId}"]`)?.focus();
        });
      },
    });
    keep(element, calendar);
    ZELTO.hooks.trigger("MainCalendarView", "loaded", roomId);
  }, settlingTime);
}
