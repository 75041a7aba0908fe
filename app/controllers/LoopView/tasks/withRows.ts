import type { Mixable } from "app/_classes/mixins";
import { Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import { RowParts } from "app/controllers/postListItemView/RowParts";
import type { Post } from "app/types/posts";
import type { TaskListBase } from "./TaskListBase";
import { rightsOn, standingOf } from "./taskLine";
import { commentDrafts } from "./withComments";

/** An answer can come while the member is already typing again: he goes on in the new fields. */
function keepPlace(list: HTMLElement): () => void {
  // The list of posts has controls of the same names.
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
    override mountTasksList(tasks: Post[]): void {
      const { options, isGroupTask, room } = this;
      // A record without content has nothing to show.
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
        plainTitle: new RowParts(task).namedText,
        isGroupTask,
        folderName: folders.find(({ folder_id }) => looselyEqual(folder_id, task.folder_id))?.name,
        percentCompleted: task.group_task?.percent_completed ?? 0,
        draft: commentDrafts.get(String(task.post_id)),
      });
    }

    /** The controls of a row say what the task is, whatever was tried. */
    override showTask(task: Post): void {
      const { post_id } = task;
      const { status, priority, dueDate, isCompleted, isOverdue } = standingOf(task);
      const choice = this.$(`#changeTaskStatus${post_id}`);
      // Who has not answered yet sees the first choice.
      if (status) choice.val(status);
      else choice.prop("selectedIndex", 0);
      this.$(`#changeTaskPriority${post_id}`).val(priority);
      this.$(`#taskDueDate${post_id}`).val(dueDate).toggleClass("loopInfoOverdueRed", isOverdue);
      this.$(`#loopInfoTaskTitle${post_id}`).toggleClass("strikethroughLine", isCompleted);
    }
  };
