import type { Mixable } from "app/_classes/mixins";
import { Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import type { Post } from "app/types/posts";
import type { TaskListBase } from "./TaskListBase";
import { rightsOn, standingOf } from "./taskLine";

/** What a member is writing while the list is drawn anew: it goes on in the new fields. */
function keepTyped(place: HTMLElement): () => void {
  const focused = document.activeElement;
  const isTyped = (field: HTMLInputElement | HTMLTextAreaElement) => field.value !== field.defaultValue;
  const fields = [...place.querySelectorAll<HTMLInputElement>("#searchTasksInput, .taskReply textarea")];
  const typed = fields.filter(isTyped).map(({ id, value }) => ({ id, value }));
  const openRows = [...place.querySelectorAll(".taskCommentRow:not([hidden])")].map(({ id }) => id);
  return () => {
    for (const id of openRows) {
      document.getElementById(id)?.removeAttribute("hidden");
      place.querySelector(`[aria-controls="${id}"]`)?.setAttribute("aria-expanded", "true");
    }
    for (const { id, value } of typed) {
      const field = document.getElementById(id) as HTMLInputElement | null;
      if (field) field.value = value;
    }
    // A field that went with the old list had it.
    if (focused?.id && !focused.isConnected) document.getElementById(focused.id)?.focus({ preventScroll: true });
  };
}

/** The table of tasks below the filters. */
export const withRows = <Base extends Mixable<TaskListBase>>(base: Base) =>
  class extends base {
    override mountTasksList(tasks: Post[]): void {
      const { options, isGroupTask, room } = this;
      // A record without content has nothing to show.
      this.tasks = tasks.filter(({ content }) => content);
      const folders = ZELTO.folders.foldersViewableInLoop(Number(room.id)).map(({ attributes }) => attributes);
      const lines = new Markup(this.tasks.map((task) => this.mountTaskLine(task, folders)).join(""));
      const giveBack = keepTyped(this.el);
      this.fillList(render("taskListLoopView", { ...options, isGroupTask, folders, lines }));
      giveBack();
      this.drawAssignees();
    }

    override fillList(markup: string): void {
      this.$(".divTasksPart").html(markup);
    }

    private mountTaskLine(task: Post, folders: { folder_id?: number | string; name?: string }[]): string {
      const { options, isGroupTask } = this;
      return render("taskListItemViewTable", {
        ...task,
        ...options,
        ...standingOf(task),
        ...rightsOn(task, isGroupTask),
        isGroupTask,
        folderName: folders.find(({ folder_id }) => looselyEqual(folder_id, task.folder_id))?.name,
        percentCompleted: task.group_task?.percent_completed ?? 0,
      });
    }

    /** The controls of a row say what the task is, whatever was tried. */
    override showTask(task: Post): void {
      const { post_id } = task;
      const { status, priority, dueDate, isCompleted, isOverdue } = standingOf(task);
      if (status) this.$(`#changeTaskStatus${post_id}`).val(status);
      this.$(`#changeTaskPriority${post_id}`).val(priority);
      this.$(`#taskDueDate${post_id}`).val(dueDate).toggleClass("loopInfoOverdueRed", isOverdue);
      this.$(`#loopInfoTaskTitle${post_id}`).toggleClass("strikethroughLine", isCompleted);
    }
  };
