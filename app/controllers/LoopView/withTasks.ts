import type { Mixable } from "app/_classes/mixins";
import { unmountComponent } from "app/_helpers/y/page";
import { showNothing } from "app/controllers/unbuilt/nothing";
import type { LoopViewBase } from "./LoopViewBase";

/** The tasks of the room; for now without the list itself. */
export const withTasks = <Base extends Mixable<LoopViewBase>>(base: Base) =>
  class extends base {
    /** The statuses of the tasks that the room lists. */
    taskOptionsHolder?: { validDoneValues?: string[]; mineOnly?: unknown };

    override loadTasks(): void {
      this.$("#tasksCol").show();
      showNothing("tasksList");
    }

    override removeTabContents(): void {
      unmountComponent("#tasksList");
      super.removeTabContents();
    }

    getTasksProgress(_mineOnly?: unknown, _isRefresh?: boolean): void {}
  };
