import type { Pages, PagesState } from "app/_components/Lists/Pages";
import { usePages } from "app/_components/Lists/usePages";
import type { AssigneeRef } from "app/types/tasks";
import { pick } from "es-toolkit";
import { useMemo } from "react";
import { fetchTaskData, type TaskFilters } from "../Requests/fetchTaskData";
import { allSaved, isSaving, saveChanges } from "../Requests/saveChanges";
import type { DashboardTask } from "../Utils/tasks";
import {
  type Assignee,
  getAssignedToParams,
  getValueChangeParams,
  savedValues,
  shownEdit,
  type TaskEdit,
} from "../Utils/updates";

export interface AssigneeChange {
  newAssignedTo: Assignee[];
  markedForRemoval: AssigneeRef[];
}

/** The actions of a list's rows. */
export interface TaskActions {
  /** Shows a change at once, and saves it afterwards. */
  setListItemOption: (task: DashboardTask, edit: TaskEdit) => Promise<void>;
  /** Saves new assignees, and shows them once the service has answered. */
  handleConfirmAssignedTo: (task: DashboardTask, change: AssigneeChange) => Promise<void>;
}

interface TaskList extends PagesState<DashboardTask> {
  next: () => void;
  actions: TaskActions;
}

function actionsOf(update: Pages<DashboardTask>["update"]): TaskActions {
  /** Also what others have changed meanwhile. A later change is shown already, but for the assignees. */
  const show = (saved: DashboardTask) => {
    const isLast = !isSaving(saved.postId);
    const shown = (held: DashboardTask) =>
      isLast ? savedValues(saved, held.unsaved) : pick(saved, ["assignedTo", "assignedLength"]);
    update(saved.postId, (held) => ({ ...held, ...shown(held) }));
  };
  return {
    async setListItemOption(task, edit) {
      update(task.postId, (held) => ({ ...held, ...shownEdit(edit) }));
      const saved = await saveChanges(task, (assignedTo) => getValueChangeParams({ ...task, assignedTo }, edit));
      const unsaved = Object.fromEntries(Object.keys(edit).map((field) => [field, !saved]));
      update(task.postId, (held) => ({ ...held, unsaved: { ...held.unsaved, ...unsaved } }));
      if (saved) show(saved);
    },
    async handleConfirmAssignedTo(task, { newAssignedTo, markedForRemoval }) {
      // The task's own entries count, because they are complete, even before the members' names are there.
      const saved = await saveChanges(task, (present) => getAssignedToParams(newAssignedTo, present, markedForRemoval));
      if (saved) show(saved);
    },
  };
}

/** Tasks that come page by page, and are changed in their rows. */
export function useTaskList(path: string, filters: TaskFilters): TaskList {
  const { update, ...list } = usePages<DashboardTask>(
    {
      load: async (offset, signal) => {
        await allSaved();
        return fetchTaskData(path, filters, offset, signal);
      },
      keyOf: ({ postId }) => postId,
    },
    [path, filters],
  );
  const actions = useMemo(() => actionsOf(update), [update]);
  return { ...list, actions };
}
