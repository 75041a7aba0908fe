import type { AssigneeRef, DashboardTaskUpdate } from "app/types/tasks";
import type { TaskOption } from "./options";
import type { DashboardTask } from "./tasks";

/** What is changed in a row: one of these. */
export type TaskEdit = { status: TaskOption } | { priority: TaskOption } | { dueDate: number | null };

/** What the row shows of it. */
export function shownEdit(edit: TaskEdit): Partial<DashboardTask> {
  if ("dueDate" in edit) return edit;
  return "status" in edit ? { status: edit.status.value } : { priority: edit.priority.value };
}

/** A member or a group, whatever else is known of them. */
export interface Assignee {
  user_id?: number;
  group_id?: number;
}

/** Somebody whom only his typed address names is none. */
export function assigneeRef({ group_id, user_id }: Assignee): AssigneeRef | undefined {
  if (group_id) return `groups-${group_id}`;
  return user_id ? `users-${user_id}` : undefined;
}

const refsOf = (entries: Assignee[]): AssigneeRef[] =>
  entries.map(assigneeRef).filter((reference) => reference !== undefined);

export function getAssignedToParams(
  newAssignedTo: Assignee[],
  assignedTo: Assignee[],
  markedForRemoval: AssigneeRef[] = [],
): DashboardTaskUpdate {
  const assigned_to = refsOf([...newAssignedTo, ...assignedTo]).filter((each) => !markedForRemoval.includes(each));
  return { edited_timestamp_ignore: 1, assigned_to };
}

/** Single tasks keep small letters; a group task takes the answer as it is shown. */
export function getValueChangeParams(task: DashboardTask, edit: TaskEdit): DashboardTaskUpdate {
  const { isGroupTask, formId, assignedTo } = task;
  const params = getAssignedToParams([], assignedTo);
  if ("dueDate" in edit) return { ...params, due_date: edit.dueDate };
  if ("priority" in edit) {
    const { key, value } = edit.priority;
    return { ...params, priority: isGroupTask ? value : key.toLowerCase() };
  }
  const { key, value } = edit.status;
  return isGroupTask
    ? { ...params, viewer_input: value, form_id: formId, is_group_task: true }
    : { ...params, done: key.toLowerCase(), changeStatusOnly: 1 };
}
