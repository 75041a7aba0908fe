import { screenBody } from "app/_classes/screenBody";
import { View } from "app/_classes/View";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { unmountComponent } from "app/_helpers/y/page";
import type { EventCalendar } from "app/adapters/eventCalendar";

const fetchBody = () => import("./body");

/** A room's calendar may still be on its way when the one of all rooms opens over it. */
const bodies = { room: screenBody(fetchBody), all: screenBody(fetchBody) };

const wrapperClass = "vexCalendarWrapper";
const emptyWrapper = `<div class="${wrapperClass}"></div>`;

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
    ZELTO.wideScreenView.localView(emptyWrapper);
    this.loadCalendar();
  }

  loadCalendar(): void {
    this.loadCalendarForLoop(0);
  }

  /** The id 0 means all rooms. */
  loadCalendarForLoop(roomId: number | string): void {
    const isRoom = Number(roomId) > 0;
    if (isRoom) {
      this.close();
      this.$("#infoPageHeader").after(emptyWrapper);
    }
    const pane = isRoom ? this.el : document.getElementById("wideScreenViewContent");
    const wrapper = pane?.querySelector<HTMLElement>(`.${wrapperClass}`);
    if (!wrapper) return;
    bodies[isRoom ? "room" : "all"].into(wrapper, ({ drawCalendar }) =>
      drawCalendar(wrapper, roomId, (element, calendar) => this.calendars.set(element, calendar)),
    );
    // The pane keeps the calendar of all rooms when the member goes elsewhere, and would go on loading its events.
    if (!isRoom) whileHere().addEventListener("abort", () => this.clear(wrapper));
  }

  /** Loads the events anew, after the member has answered one in a dialog over the calendar. */
  refetchEvents(): void {
    for (const calendar of this.calendars.values()) calendar.refetch();
  }

  /** Removes the calendar when another tab of the room opens. */
  close(): void {
    this.clear(this.el.querySelector(`.${wrapperClass}`));
  }

  private clear(wrapper: Element | null): void {
    wrapper?.remove();
    for (const [element, calendar] of this.calendars) {
      if (element.isConnected) continue;
      calendar.remove();
      this.calendars.delete(element);
    }
  }
}

declare global {
  interface Zelto {
    eventCalendarView: EventCalendarView;
  }
}
