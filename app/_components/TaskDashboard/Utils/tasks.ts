import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { DropdownValues } from "app/_helpers/DropdownValues";
import { dayHere } from "app/_helpers/storedDay";
import { decodeEntities } from "app/_helpers/y/format";
import { answerOf, fieldValue } from "app/controllers/postListItemView/RowDetails";
import { RowParts } from "app/controllers/postListItemView/RowParts";
import type { MentionEntry, Post } from "app/types/posts";
import { capitalizeOption } from "./options";

export interface DueDateColor {
  color: string;
  background: string;
}

/** A task as a row of the dashboard. */
export interface DashboardTask {
  postId: number;
  title: string;
  loopId: number;
  loopName: string;
  folderId: number;
  folderName: string;
  formId: number;
  /** Each assigned member has a status of their own. */
  isGroupTask: boolean;
  assignedTo: MentionEntry[];
  /** The number of assignees; for a group task, of all members, those of groups included. */
  assignedLength: number;
  totalCompleted: number;
  /** The status of the task; for a group task, the answer of the signed-in member. */
  status: string;
  /** For a group task, the answer of the member whose list the task is in. */
  memberStatus?: string;
  priority: string;
  /** The Unix time at which the day begins for the member. */
  dueDate: number | null;
  /** Whether the task is done, as the service said last. */
  isCompleted: boolean;
  /** The signed-in member may change the status. */
  canEdit: boolean;
  /** The signed-in member may change everything else as well. */
  isAdmin: boolean;
  /** The fields that were changed here and could not be saved. */
  unsaved?: Partial<Record<"status" | "priority" | "dueDate", boolean>>;
}

const decoded = decodeEntities();

/** Older tasks have their choices stored in an encoded form. */
const shownChoice = (choice: unknown) => capitalizeOption(DropdownValues.decode(choice));

const entries = (list: string | number[] = ""): string[] => String(list).split(",");

function getEditPermission({ user_id, loop_id }: Post, assignedTo: MentionEntry[]) {
  const { isAdminOfRoom } = ZELTO.userSettingsUtils;
  const member = ZELTO.store.getState().userSettings;
  const groups = entries(member.groups_allowed);
  const isAssigned = assignedTo.some((entry) =>
    "group_id" in entry ? groups.includes(String(entry.group_id)) : Number(entry.user_id) === Number(member.user_id),
  );
  const isAdmin = Number(user_id) === Number(member.user_id) || isAdminOfRoom(loop_id);
  return { canEdit: isAdmin || isAssigned, isAdmin };
}

function getIsCompleted(task: Post): boolean {
  const { is_group_task, group_task } = task;
  if (!is_group_task) return fieldValue(task, "done") === "completed";
  if (group_task?.memberStatus) return group_task.memberStatus.response === "Completed";
  return group_task?.total_percentage === "100%";
}

/** A task that was not late yesterday may be so today. */
export function getDueDateColor({
  isCompleted,
  dueDate,
}: Pick<DashboardTask, "isCompleted" | "dueDate">): DueDateColor | undefined {
  if (isCompleted) return { color: "#444444", background: "#28c527" };
  const isOverdue = dueDate !== null && dueDate * 1000 < Date.now();
  return isOverdue ? { color: "#FFFFFF", background: "#d82a26" } : undefined;
}

const getStatus = (task: Post): string =>
  shownChoice((task.is_group_task ? answerOf(task).viewer_input : fieldValue(task, "done")) || "Not Started");

export function cleanTaskData(task: Post): DashboardTask {
  // An emptied field can come as a text.
  const assignedTo = recordsIn<MentionEntry>(fieldValue(task, "assigned_to"));
  const dueDate = dayHere(fieldValue(task, "due_date")) || null;
  const isGroupTask = Boolean(task.is_group_task);
  const { total_assigned = 0, total_completed = 0, memberStatus } = task.group_task ?? {};
  return {
    postId: task.post_id,
    title: new RowParts(task).text,
    loopId: task.loop_id,
    loopName: decoded(task.loop_name),
    folderId: task.folder_id,
    folderName: decoded(task.folder_name),
    formId: task.form_id,
    isGroupTask,
    assignedTo,
    assignedLength: isGroupTask ? total_assigned : assignedTo.length,
    totalCompleted: total_completed,
    status: getStatus(task),
    memberStatus: memberStatus?.response,
    priority: shownChoice(fieldValue(task, "priority") ?? ""),
    dueDate,
    isCompleted: getIsCompleted(task),
    ...getEditPermission(task, assignedTo),
  };
}
