/*
 * Draws the progress bar and the count of a group task after each drawing of the post, and again
 * whenever showTaskProgress() is called, for instance after an answer.
 */
import type { Mixable } from "app/_classes/mixins";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import type { PostViewBase } from "../PostViewBase";

/** Shows how many of those who share a task have finished it. */
export const withTaskProgress = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    protected override afterDrawing(): void {
      super.afterDrawing();
      this.showTaskProgress();
    }

    override showTaskProgress(): void {
      const { is_group_task, group_task } = this.model.attributes;
      if (is_group_task && group_task)
        this.showGroupTaskProgressBar(group_task.total_assigned, group_task.total_completed);
    }

    showGroupTaskProgressBar(assigned: number, completed: number): void {
      // 3 of 8 gives 37.5, shown as 38. With nobody assigned it is 0, which avoids a division by
      // zero.
      const percent = assigned ? Math.round((100 * completed) / assigned) : 0;
      // The width starts from 0 so that the bar grows each time.
      const [bar] = this.$("#post-group-task-progress-bar").css("width", 0).attr("aria-valuenow", percent);
      this.$(".t-p-info.text-center").text(`${completed}/${assigned} (${percent}%) ${t("tasks_completed")}`);
      if (bar) tween(bar, 1, { width: `${percent}%` });
    }
  };
