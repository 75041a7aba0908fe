import type { Mixable } from "app/_classes/mixins";
import { mergeList } from "app/_helpers/othersChanges";
import { presentAssignees } from "app/_helpers/presentAssignees";
import { t } from "app/_helpers/translator";
import { modalMsg } from "app/_helpers/y/feedback";
import type { Choice, SelectBox } from "app/adapters/selectBox";
import { RowParts } from "app/controllers/postListItemView/RowParts";
import type { MentionEntry, Post } from "app/types/posts";
import { assigneeBox, learnNames } from "./assignees";
import { chipOf, entryOf } from "./chips";
import type { TaskListBase } from "./TaskListBase";
import { assigneesOf, rightsOn } from "./taskLine";

/** The assignees of each task, in a select box in its row. */
export const withAssignees = <Base extends Mixable<TaskListBase>>(base: Base) =>
  class extends base {
    private readonly boxes = new Map<number, SelectBox>();

    override close(): void {
      this.removeBoxes();
      super.close();
    }

    override fillList(markup: string): void {
      this.removeBoxes();
      super.fillList(markup);
    }

    /** Removes the boxes with their menus, which are outside the list and would stay in the page. */
    private removeBoxes(): void {
      for (const box of this.boxes.values()) box.remove();
      this.boxes.clear();
    }

    private chipsFor(entries: MentionEntry[]): Choice[] {
      return entries.map((entry) => chipOf(entry, this.options.assignee_map));
    }

    private chipsOf(task: Post): Choice[] {
      return this.chipsFor(assigneesOf(task));
    }

    /** Draws the boxes, and adds the members' full names as soon as they have been looked up. */
    override drawAssignees(): void {
      for (const task of this.tasks) this.initTaskAssign(task);
      this.showNames();
    }

    private async showNames(): Promise<void> {
      const { tasks, boxes, options } = this;
      const members = tasks.flatMap((task) => this.chipsOf(task)).filter(({ id }) => id.startsWith("users-"));
      const unknown = new Set(members.map(({ id }) => id).filter((id) => !options.assignee_map[id]));
      if (unknown.size === 0) return;
      await learnNames([...unknown], options.assignee_map);
      // Another list may have been loaded since.
      if (this.tasks !== tasks) return;
      for (const task of tasks) boxes.get(task.post_id)?.choose(this.chipsOf(task));
    }

    private initTaskAssign(task: Post): void {
      const [field] = this.$(`#taskAssigns${task.post_id}`) as JQuery<HTMLInputElement>;
      if (!field) return;
      const box = assigneeBox(field, {
        chosen: this.chipsOf(task),
        isGroupTask: this.isGroupTask,
        isReadOnly: rightsOn(task, this.isGroupTask).assigneesDisabled,
        onChange: (chosen) => this.changeAssignees(task, chosen),
      });
      this.boxes.set(task.post_id, box);
    }

    private async changeAssignees(task: Post, picked: Choice[]): Promise<void> {
      const message = "task_change_assignee";
      modalMsg(t(message));
      const known = assigneesOf(task);
      const present = await presentAssignees({ ...task, title: new RowParts(task).text }, known);
      const chosen = mergeList(picked, this.chipsFor(known), this.chipsFor(present), ({ id }) => id);
      const fields = [...chosen.map(({ id }) => ["assigned_to[]", id]), ["edited_timestamp_ignore", "1"]];
      if (await this.send(message, `/tasks/${task.post_id}.json`, fields))
        task.content.form.assigned_to = { name: "assigned_to", value: chosen.map(entryOf) };
      // The box is drawn anew even after a success, because names that arrived in the meantime have put the former
      // assignees back.
      this.boxes.get(task.post_id)?.choose(this.chipsOf(task));
      this.showNames();
    }
  };
