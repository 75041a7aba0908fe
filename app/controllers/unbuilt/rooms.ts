import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { openDashboard } from "app/_helpers/RoomDashboardLoader";
import { decodeEntities } from "app/_helpers/y/format";
import { unmountComponent } from "app/_helpers/y/page";
import { richText } from "app/_helpers/y/richText";
import type { Loop } from "app/_models/Loop";
import { showNothing, showNothingWide } from "./nothing";

type Id = number | string;

/** The tabs of a room, with their phrase and who sees them. */
const roomTabs: [tab: string, phrase: string, isShown: (room: Loop, isAdmin: boolean) => unknown][] = [
  ["details", "details", () => true],
  ["tasks", "tasks", (room) => room.get("contains_task")],
  ["training", "training", (room, isAdmin) => isAdmin && room.get("contains_training")],
  ["helpDesk", "help_desk", (room, isAdmin) => isAdmin && room.get("contains_tickets")],
  ["events", "calendar", (room) => room.get("contains_events")],
  ["policy", "policy", (room, isAdmin) => isAdmin && room.get("contains_policy")],
  ["analytics", "analytics", (_room, isAdmin) => isAdmin || ZELTO.userSettingsUtils.isTeamAdmin()],
];

/** A room's name, description and tabs. The tabs are empty, but for the dashboards that others draw into them. */
export class LoopView extends View {
  declare model: Loop;
  /** The statuses of the tasks that the room lists. */
  taskOptionsHolder?: { validDoneValues?: string[]; mineOnly?: unknown };

  constructor() {
    super({ el: "#infoViewContent" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .barTab": ({ currentTarget }: JQuery.TriggeredEvent) => this.openTab(currentTarget.dataset.tab),
    };
  }

  /** Routes wait for the drawing to open a tab. A silent load is for somebody who stays where he is. */
  loadLoop(room: Loop, _second?: unknown, silent = false): void {
    this.model = room;
    this.render();
    if (!silent && looselyEqual(ZELTO.appRouter.currentLoop, room.id)) {
      ZELTO.subHeader.loadLoop(room);
      const { total_training = 0, total_training_complete = 0 } = room.attributes;
      if (total_training_complete > 0) ZELTO.subHeader.redrawProgressBar(total_training, total_training_complete);
    }
    if (!silent) ZELTO.hooks.trigger("loopView", "render", room.id, room);
  }

  override render(): this {
    const { model } = this;
    const { isAdminOfRoom } = ZELTO.userSettingsUtils;
    const tabs = roomTabs
      .filter(([, , isShown]) => isShown(model, isAdminOfRoom(model.id)))
      .map(([tab, phrase]) => {
        const label = ZELTO.___.t(phrase);
        return html`<button type="button" class="barTab" id="${tab}Tab" data-tab="${tab}">${label}</button>`;
      });
    unmountComponent("#roomTabContent");
    unmountComponent("#loop-training-mount-node");
    this.$el.html(
      String(html`<section class="unbuiltRoom">
        <h2>${decodeEntities()(model.get("name"))}</h2>
        <nav>${tabs}</nav>
        <div id="roomTabContent"></div>
      </section>`),
    );
    this.navigateToTab("details");
    ZELTO.tweens.doneInfoLoading();
    return this;
  }

  openTab(tab: string): void {
    this.navigateToTab(tab);
    openDashboard({ roomTabDefault: tab, roomId: this.model.id, tabSwitch: true });
  }

  /** A tab that the room does not show leads to its details. */
  navigateToTab(asked: string): void {
    const tabs = this.$(".barTab").removeClass("active").get();
    const name = asked === "ticketing" ? "helpDesk" : asked;
    const tab = tabs.find(({ dataset }) => dataset.tab === name) ?? tabs[0];
    tab?.classList.add("active");
    unmountComponent("#roomTabContent");
    unmountComponent("#loop-training-mount-node");
    const content = this.$("#roomTabContent").empty();
    if (tab === tabs[0]) content.html(`<div class="rich">${richText(this.model.get("description"))}</div>`);
    else if (name === "training" || name === "helpDesk") content.html('<div id="loop-training-mount-node"></div>');
    else showNothing("roomTabContent");
  }

  /** Whether a folder of the room has posts of a type that begins so. */
  isTypeLikeEnable(roomId: Id, prefix: string): boolean {
    return ZELTO.folders.foldersViewableInLoop(Number.parseInt(String(roomId), 10)).some((folder) =>
      ZELTO.forms
        .get(folder.get("form_id") ?? 0)
        ?.get("form_type_name")
        ?.startsWith(prefix),
    );
  }

  getTasksProgress(_mineOnly?: unknown, _isRefresh?: boolean): void {}
}

export class LoopsView {
  load(isPublic?: string): void {
    ZELTO.postList.newList("loops", false, isPublic ? "q=&my=0" : "q=");
  }
}

export class TaskListView {}

export class MemberListActions {}

export class EventCalendarView {
  openCalendarAllScreen(): void {
    showNothingWide();
  }
}

export class PrivateMessages {
  loadInMember(_members: object, _title?: string, _body?: string, _options?: object): void {}
  loadInPMppl(_roomId: Id): void {}
}

export class LoopViewModal {}

declare global {
  interface Zelto {
    loopView: LoopView;
    loopsView: LoopsView;
    taskListView: TaskListView;
    memberListActions: MemberListActions;
    eventCalendarView: EventCalendarView;
    privateMessages: PrivateMessages;
    loopModal: LoopViewModal;
  }
}
