import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { registerTemplates, render } from "app/_helpers/render";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { getTextColorBasedOffThemeA, getTextColorFromColor } from "app/_helpers/y/format";
import { unmountComponent } from "app/_helpers/y/page";
import { DESKTOP, flags, IOS, MOBILE, systemType, theme_color_a_default } from "app/_helpers/y/platform";
import vexCalendarTemplate from "app/_templates/post-view/loop/vexCalendarTemplate.html?raw";
import { type EventCalendar, type EventSource, eventCalendar } from "app/adapters/eventCalendar";
import type { RoomCalendar } from "app/types/calendar";
import jQuery from "jquery";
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

/** The calendar of one room beside its list, and the one of all rooms over the whole main panel. */
export class EventCalendarView extends View {
  /** The open calendars by their element. A room's calendar stays while the one of all rooms covers it. */
  private readonly calendars = new Map<Element, EventCalendar>();

  constructor() {
    super({ el: "#infoViewContent" });
  }

  openCalendarAllScreen(): void {
    unmountComponent();
    ZELTO.appRouter.setTitle(t("calendar"));
    ZELTO.wideScreenView.localView(render("vexCalendarTemplate", { feeds: [] }));
    jQuery("#wideScreenViewContent .vexCalendarContainer").prepend(String(html`<h1>${t("calendar")}</h1>`));
    this.loadCalendar();
  }

  loadCalendar(): void {
    this.loadCalendarForLoop(0);
  }

  /** The id 0 means all rooms. */
  loadCalendarForLoop(roomId: Id): void {
    const isRoom = Number(roomId) > 0;
    if (isRoom) {
      this.close();
      this.$("#infoPageHeader").after(render("vexCalendarTemplate", { feeds: feedsOf(roomId) }));
    }
    const place = isRoom ? this.$el : jQuery("#wideScreenViewContent");
    const wrapper = place.find(".vexCalendarWrapper");
    const sources = isRoom ? [this.sourceOf(roomId, wrapper)] : this.sourcesOfAll();
    setTimeout(() => this.draw(wrapper, roomId, sources), settlingTime);
    // The pane keeps the calendar of all rooms when the member goes elsewhere, and would go on loading its events.
    if (!isRoom) whileHere().addEventListener("abort", () => this.clear(wrapper));
  }

  private draw(wrapper: JQuery, roomId: Id, sources: EventSource[]): void {
    const [element] = wrapper.find(".vexCalendar");
    if (!element?.isConnected) return;
    const calendar = eventCalendar(element, {
      sources,
      isPhone: flags.device === MOBILE,
      // Who comes back from an event finds the month from which they went there.
      part: history.state?.calendar,
      onTurn: (calendar) => history.replaceState({ ...history.state, calendar }, ""),
      onLoading: (isLoading) => wrapper.find(".vexCalendarLoading").toggle(isLoading),
      onTap: (postId) => {
        ZELTO.modalPostView.start(postId);
        // An answer in the dialog draws the events anew, also the one that has to get the focus back.
        ZELTO.hooks.once("modalView:closed", () => {
          if (document.activeElement !== document.body) return;
          element.querySelector<HTMLElement>(`[data-event="${postId}"]`)?.focus();
        });
      },
    });
    this.calendars.set(element, calendar);
    ZELTO.hooks.trigger("MainCalendarView", "loaded", roomId);
  }

  /** Loads the events anew, after the member has answered one in a dialog over the calendar. */
  refetchEvents(): void {
    for (const calendar of this.calendars.values()) calendar.refetch();
  }

  /** Removes the calendar when another tab of the room opens. */
  close(): void {
    this.clear(this.$(".vexCalendarWrapper"));
  }

  private clear(wrapper: JQuery): void {
    wrapper.remove();
    for (const [element, calendar] of this.calendars) {
      if (element.isConnected) continue;
      calendar.remove();
      this.calendars.delete(element);
    }
  }

  private sourceOf(roomId: Id, wrapper: JQuery): EventSource {
    return {
      colour: themeColour(),
      textColour: getTextColorBasedOffThemeA(),
      load: async (start, end) => {
        const { calendar = [], calendar_settings } = await fetchEvents(roomId, start, end);
        const hasFeeds = Boolean(calendar_settings?.show_calendar_subscription);
        wrapper.find(".icsButtonContainer").css("display", hasFeeds ? "flex" : "none");
        return calendar;
      },
    };
  }

  private sourcesOfAll(): EventSource[] {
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
}

declare global {
  interface Zelto {
    eventCalendarView: EventCalendarView;
  }
}
