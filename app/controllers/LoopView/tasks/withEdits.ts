/*
 * Sends changes of a task's status, priority and due date from the controls in its row. A handler
 * finds the task by its row, sends the new value, and writes it into the task and its post only if
 * the service accepted it. Then the row is set from the stored values, so a refused change
 * disappears from the controls by itself. The date pickers are tracked apart from the rows,
 * because they have to be removed before the list is filled anew or closed.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { type DatePicker, datePicker } from "app/adapters/datePicker";
import { type Row, storeStatus } from "app/controllers/postListItemView/RowDetails";
import type { Post } from "app/types/posts";
import type { TaskListBase } from "./TaskListBase";
import { fieldsOf } from "./taskForm";
import { dayFormat, dayIn, dueOf } from "./taskLine";

const unedited = ["edited_timestamp_ignore", "1"];

/**
 * Only the first letter changes: "high" becomes "High".
 */
const capitalised = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** Changes a task's status, priority and due date in its row. */
export const withEdits = <Base extends Mixable<TaskListBase>>(base: Base) =>
  class extends base {
    private readonly pickers = new Set<DatePicker>();

    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "change .selectTasks": this.changeStatus,
        "change .selectTaskPriority": this.changePriority,
        "focus .fieldEditDate": this.openDatePicker,
        "change .fieldEditDate": this.changeDueDate,
      };
    }

    override close(): void {
      this.removePickers();
      super.close();
    }

    /**
     * The pickers go first, because the new markup replaces the date fields to which they belong.
     */
    override fillList(markup: string): void {
      this.removePickers();
      super.fillList(markup);
    }

    private removePickers(): void {
      for (const picker of this.pickers) picker.remove();
      this.pickers.clear();
    }

    /** The task of the row that contains the control. */
    private taskOf({ currentTarget }: JQuery.TriggeredEvent): Post | undefined {
      // The row's id is a text in the markup, and the strict comparison below needs a number.
      const id = Number(currentTarget.closest("tr").dataset.id);
      return this.tasks.find(({ post_id }) => post_id === id);
    }

    /** Changes the task, and its post in the post list if there is one. */
    private store(task: Post, write: (row: Row) => void): void {
      // The same change is written twice, because the task in this list and the post in the post
      // list are separate records. The post list's row is redrawn only if it has the post.
      write(task);
      const post = ZELTO.posts.get(task.post_id);
      if (!post) return;
      write(post.attributes);
      ZELTO.postListView.redrawRow(post);
    }

    private async changeStatus(event: JQuery.TriggeredEvent): Promise<void> {
      const task = this.taskOf(event);
      // The value is read before the first wait, while the event still points to the select box.
      const status = event.currentTarget.value;
      if (!task) return;
      const { post_id, loop_id, form_id } = task;
      const fields = [["done", status], ["changeStatusOnly", "true"], unedited];
      // In a group task, the status is the member's own answer.
      const answer = this.isGroupTask && (await fieldsOf(form_id)).find(({ name }) => name === "viewer_input");
      // An answer goes to the address of its own field and needs the form and the room as well. If
      // the task is no group task, or its form has no such field, the status of the task itself is
      // changed.
      const isStored = answer
        ? await this.send("task_change_status", `/posts/${post_id}/viewer_input/${answer.field_id}.json`, [
            ...fields,
            ["value", status],
            ["loop_id", String(loop_id)],
            ["form_id", String(form_id)],
          ])
        : await this.send("task_change_status", `/tasks/${post_id}.json`, fields);
      if (isStored) this.store(task, (row) => storeStatus(row, status, Boolean(answer)));
      // This also runs after a failure, when it puts the select box back to the stored status.
      this.showTask(task);
      if (isStored) this.getTasksProgress(this.options.mineOnly, true);
    }

    /** Takes over a status that was changed in another list. */
    takeStatus(postId: number | string, status: string): void {
      const task = this.tasks.find(({ post_id }) => post_id === Number(postId));
      if (task) {
        storeStatus(task, status, this.isGroupTask);
        this.showTask(task);
      }
      // The progress is fetched even if the task is not in this list, since the list may be
      // filtered or show only its first tasks.
      this.getTasksProgress(this.options.mineOnly, true);
    }

    private async changePriority(event: JQuery.TriggeredEvent): Promise<void> {
      const task = this.taskOf(event);
      const { value } = event.currentTarget;
      if (!task) return;
      // The service cannot remove a priority: then the list shows the stored one again.
      if (value !== "0") {
        // Group tasks store "High" where others store "high". The row reads both alike, because
        // standingOf turns the priority into lower case.
        const priority = this.isGroupTask ? capitalised(value) : value;
        const fields = [["priority", priority], unedited];
        if (await this.send("task_change_priority", `/tasks/${task.post_id}.json`, fields))
          this.storeField(task, "priority", priority);
      }
      this.showTask(task);
    }

    private openDatePicker({ currentTarget }: JQuery.TriggeredEvent): void {
      // The field is filled without leading zeros, as in 3/4/2026, so the picker has to read that
      // form besides its own.
      this.pickers.add(
        datePicker(currentTarget, { format: dayFormat, alsoReads: ["M/D/YYYY", "D.M.YYYY"], edge: "right" }),
      );
    }

    private async changeDueDate(event: JQuery.TriggeredEvent): Promise<void> {
      const task = this.taskOf(event);
      const day = dayIn(event.currentTarget.value);
      if (!task) return;
      // A text that is no day changes nothing.
      if (day !== undefined && day !== dueOf(task)) {
        // Only a different day gets here, so writing 03/04/2026 over 3/4/2026 sends nothing.
        const fields = [["due_date", String(day)], unedited];
        if (await this.send("task_change_due_date", `/tasks/${task.post_id}.json`, fields))
          this.storeField(task, "due_date", day);
      }
      // Besides undoing a refused change, this replaces a text that is no day with the stored
      // date.
      this.showTask(task);
    }

    private storeField(task: Post, name: "priority" | "due_date", value: string | number): void {
      this.store(task, ({ content }) => {
        // The whole record of the field is replaced, so this also works for a task that had no
        // such field. A post without content is left as it is.
        if (content) Object.assign(content.form, { [name]: { name, value } });
      });
    }
  };
