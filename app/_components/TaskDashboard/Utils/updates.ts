import type { AssigneeRef, DashboardTaskUpdate } from "app/types/tasks";
import type { TaskOption } from "./options";
import type { DashboardTask } from "./tasks";

/** A change in a row: one of these fields. */
export type TaskEdit = { status: TaskOption } | { priority: TaskOption } | { dueDate: number | null };

/** The values that the row shows after a change. */
export function shownEdit(edit: TaskEdit): Partial<DashboardTask> {
  if ("dueDate" in edit) return edit;
  return "status" in edit ? { status: edit.status.value } : { priority: edit.priority.value };
}

/**
 * The values that the service has after a change. What could not be saved stays as the member has chosen it, and so does
 * the answer of somebody else, which the service's answer does not have.
 */
export function savedValues(saved: DashboardTask, unsaved: DashboardTask["unsaved"] = {}): Partial<DashboardTask> {
  const { status, priority, dueDate, assignedTo, assignedLength, totalCompleted, canEdit } = saved;
  const { isGroupTask, isCompleted } = saved;
  return {
    ...{ assignedTo, assignedLength, totalCompleted, canEdit },
    ...(!unsaved.status && { status, ...(!isGroupTask && { isCompleted }) }),
    ...(!unsaved.priority && { priority }),
    ...(!unsaved.dueDate && { dueDate }),
  };
}

/** A member or a group, whatever else is known of them. */
export interface Assignee {
  user_id?: number;
  group_id?: number;
}

/** People of whom only a typed address is known cannot be assigned, and have no reference. */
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

/** The values of single tasks are sent in small letters, those of group tasks as they are shown. */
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
