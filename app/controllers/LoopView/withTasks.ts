import type { Mixable } from "app/_classes/mixins";
import { screenBody } from "app/_classes/screenBody";
import { looselyEqual } from "app/_helpers/looselyEqual";
import type { Loop } from "app/_models/Loop";
import type { LoopViewBase } from "./LoopViewBase";
import type { TaskList } from "./tasks";
import { initialChoices, initialOptions } from "./tasks/options";

const body = screenBody(() => import("./tasks"));

/** The tab with the room's tasks. */
export const withTasks = <Base extends Mixable<LoopViewBase>>(base: Base) =>
  class extends base {
    readonly taskOptionsHolder = initialOptions();
    /** Only set while the tab is open. */
    private taskList: TaskList | undefined;

    override loadLoop(room: Loop, folder?: unknown, silent = false): void {
      // The choices of one room do not apply to another.
      if (!looselyEqual(this.model?.id, room.id)) Object.assign(this.taskOptionsHolder, initialChoices());
      super.loadLoop(room, folder, silent);
    }

    override loadTasks(): void {
      const [column] = this.$("#tasksCol").show();
      if (!column) return;
      body.into(column, (module) => {
        this.taskList = new module.TaskList(column, this.model, this.taskOptionsHolder);
        this.taskList.open();
      });
    }

    override removeTabContents(): void {
      body.giveUp();
      this.taskList?.close();
      this.taskList = undefined;
      super.removeTabContents();
    }

    /** Loads the progress anew. Unless `progressOnly` is set, the tasks are loaded anew, too. */
    getTasksProgress(mine?: unknown, progressOnly = false): void {
      this.taskList?.getTasksProgress(Boolean(mine), progressOnly);
    }

    /** Shows a status that was changed in another list. */
    showTaskStatus(postId: number | string, status: string): void {
      this.taskList?.takeStatus(postId, status);
    }
  };
