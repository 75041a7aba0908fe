import type { Mixable } from "app/_classes/mixins";
import { Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import { followDay } from "app/_helpers/today";
import { RowParts } from "app/controllers/postListItemView/RowParts";
import type { Post } from "app/types/posts";
import type { TaskListBase } from "./TaskListBase";
import { rightsOn, standingOf } from "./taskLine";
import { commentDrafts } from "./withComments";

/**
 * Keeps the typed search text and the focus while the list is drawn anew, so that the member can go on typing. Returns
 * the function that restores both.
 */
function keepPlace(list: HTMLElement): () => void {
  // The look-up is limited to this list, because the post list has controls with the same ids.
  const find = (id: string) => list.querySelector<HTMLInputElement>(`#${CSS.escape(id)}`);
  const search = find("searchTasksInput");
  const focused = list.contains(document.activeElement) ? (document.activeElement as HTMLInputElement) : undefined;
  const { selectionStart, selectionEnd } = focused ?? {};
  return () => {
    if (search) Object.assign(find(search.id) ?? {}, { value: search.value });
    const field = focused?.id ? find(focused.id) : undefined;
    field?.focus({ preventScroll: true });
    if (typeof selectionStart === "number") field?.setSelectionRange(selectionStart, selectionEnd ?? selectionStart);
  };
}

/** The table of tasks below the filters. */
export const withRows = <Base extends Mixable<TaskListBase>>(base: Base) =>
  class extends base {
    /** A task that was not late yesterday may be so today. Nothing else is touched: somebody may be typing a date. */
    private readonly stopFollowing = followDay(() => {
      for (const task of this.tasks) this.markOverdue(task);
    });

    override close(): void {
      this.stopFollowing();
      super.close();
    }

    override mountTasksList(tasks: Post[]): void {
      const { options, isGroupTask, room } = this;
      // Records without content cannot be shown.
      this.tasks = tasks.filter(({ content }) => content);
      const folders = ZELTO.folders.foldersViewableInLoop(Number(room.id)).map(({ attributes }) => attributes);
      const lines = new Markup(this.tasks.map((task) => this.mountTaskLine(task, folders)).join(""));
      const goOn = keepPlace(this.el);
      this.fillList(render("taskListLoopView", { ...options, isGroupTask, folders, lines }));
      goOn();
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
        plainTitle: new RowParts(task).text,
        isGroupTask,
        folderName: folders.find(({ folder_id }) => looselyEqual(folder_id, task.folder_id))?.name,
        percentCompleted: task.group_task?.percent_completed ?? 0,
        draft: commentDrafts.get(String(task.post_id)),
      });
    }

    /** Sets the controls of a row to the task's stored values, also after a change that was refused. */
    override showTask(task: Post): void {
      const { post_id } = task;
      const { status, priority, dueDate, isCompleted } = standingOf(task);
      const choice = this.$(`#changeTaskStatus${post_id}`);
      // If the member has not answered yet, the first choice is shown.
      if (status) choice.val(status);
      else choice.prop("selectedIndex", 0);
      this.$(`#changeTaskPriority${post_id}`).val(priority);
      this.$(`#taskDueDate${post_id}`).val(dueDate);
      this.markOverdue(task);
      this.$(`#loopInfoTaskTitle${post_id}`).toggleClass("strikethroughLine", isCompleted);
    }

    private markOverdue(task: Post): void {
      this.$(`#taskDueDate${task.post_id}`).toggleClass("loopInfoOverdueRed", standingOf(task).isOverdue);
    }
  };
