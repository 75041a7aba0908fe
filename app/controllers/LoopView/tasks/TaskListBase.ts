import { type Handlers, View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { Latest } from "app/_helpers/Latest";
import { registerTemplates, render } from "app/_helpers/render";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import type { Loop } from "app/_models/Loop";
import taskListItemViewTable from "app/_templates/post-view/loop/taskListItemViewTable.html?raw";
import taskListLoopView from "app/_templates/post-view/loop/taskListLoopView.html?raw";
import taskListProgressView from "app/_templates/post-view/loop/taskListProgressView.html?raw";
import type { Post } from "app/types/posts";
import type { TaskOptions } from "./options";
import { hasGroupTasks, propertiesOfRoom } from "./taskForm";
import "app/_css/loop-view/task-list.css";

registerTemplates({ taskListItemViewTable, taskListLoopView, taskListProgressView });

interface Progress {
  totalTasks: number;
  completedTasks: number;
}

/** The frame of a room's task list: the choice between all tasks and one's own, and the progress bar. */
export class TaskListBase extends View {
  readonly room: Loop;
  readonly options: TaskOptions;
  isGroupTask = false;
  /** The listed tasks, in their order. */
  tasks: Post[] = [];
  private readonly counting = new Latest();
  private isClosed = false;

  constructor(el: HTMLElement, room: Loop, options: TaskOptions) {
    super({ el });
    this.room = room;
    this.options = options;
  }

  override handlers(): Handlers {
    return {
      ...super.handlers(),
      "tap #viewAllTasksLoop": () => this.viewTasks(false),
      "tap #viewAllMyTasksLoop": () => this.viewTasks(true),
    };
  }

  async open(): Promise<void> {
    const isGroupTask = await hasGroupTasks(this.room);
    if (this.isClosed) return;
    this.isGroupTask = isGroupTask;
    Object.assign(this.options, propertiesOfRoom(this.room));
    this.$("#tasksList").html(render("taskListProgressView"));
    this.getTasksProgress(this.options.mineOnly, true);
    // Without `my_tasks`, the service has no list for the member yet.
    if (this.room.has("my_tasks")) this.listFromStart();
  }

  /** The tab has been closed, so later answers must not draw anything. */
  close(): void {
    this.isClosed = true;
    this.counting.end();
    this.undelegateEvents();
  }

  private viewTasks(mine: boolean): void {
    this.options.mineOnly = mine;
    this.sayLoading();
    this.getTasksProgress(mine);
  }

  /** Shows the progress of all tasks or of the member's own. The other filters do not change these figures. */
  async getTasksProgress(asked: boolean, progressOnly = false): Promise<void> {
    if (this.isClosed) return;
    const { is_admin, is_member } = this.room.attributes;
    // In a room of group tasks, members who do not administer it see only their own.
    const isOnlyMember = this.isGroupTask && !is_admin && Boolean(is_member);
    if (isOnlyMember) this.options.mineOnly = true;
    const mine = asked || isOnlyMember;
    this.markChosen("#viewAllTasksLoop", !mine);
    this.markChosen("#viewAllMyTasksLoop", mine);
    this.$("#tasksButtonSectionTitle").text(t(mine ? "my_tasks" : "all_tasks"));
    if (!progressOnly) this.listFromStart();

    const query = new URLSearchParams({ loop_id: String(this.room.id) });
    if (mine) query.set("user_id", String(ZELTO.store.getState().userSettings.user_id));
    query.set("group_task", String(this.isGroupTask));
    const signal = this.counting.next();
    try {
      this.showProgressBar(await requestOrThrow<Progress>(`/progress/1/tasks.json?${query}`, { signal }));
    } catch (failure) {
      if (!signal.aborted) this.$(".t-p-info").text(failureText(failure));
    }
  }

  private markChosen(button: string, isChosen: boolean): void {
    this.$(button).toggleClass("taskButtonActive", isChosen).attr("aria-pressed", String(isChosen));
  }

  private showProgressBar({ totalTasks, completedTasks }: Progress): void {
    const percent = totalTasks ? Math.round((completedTasks / totalTasks) * 100) : 0;
    this.$(".t-head h3").text(t("all_tasks_progress"));
    this.$(".t-p-info").text(`${completedTasks}/${totalTasks} (${percent}%) ${t("tasks_completed")}`);
    const [bar] = this.$("#overall-tasks-progress-bar").attr("aria-valuenow", percent);
    if (bar) tween(bar, 1, { width: `${percent}%` });
  }

  sayLoading(): void {
    this.fillList(String(html`<p class="emptyLine">${t("loading")}</p>`));
  }

  /**
   * Sends a change of a task. A message covers the page until the service has answered, so there is one change at a
   * time.
   */
  async send(message: string, path: string, fields: string[][], method = "PUT"): Promise<boolean> {
    modalMsg(t(message));
    try {
      await requestOrThrow(path, { method, body: new URLSearchParams(fields) });
      return true;
    } catch (failure) {
      errorMsg(html`Errors: ${failureText(failure)}`);
      return false;
    } finally {
      modalMsg();
    }
  }

  // Methods that the mixins call on each other

  listFromStart(_keyword?: string): void {}
  mountTasksList(_tasks: Post[]): void {}
  fillList(_markup: string): void {}
  showTask(_task: Post): void {}
  drawAssignees(): void {}
}
