import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { DropdownValues } from "app/_helpers/DropdownValues";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { readDay } from "app/_helpers/readDay";
import { dayHere } from "app/_helpers/storedDay";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { unixDateToSlashDate } from "app/_helpers/y/format";
import { answerOf, fieldValue, type Row } from "app/controllers/postListItemView/RowDetails";
import type { MentionEntry } from "app/types/posts";

/** The format of days in the due date's field. */
export const dayFormat = "MM/DD/YYYY";

/**
 * The Unix time at which a typed or picked day begins, or undefined if the text is no day. The field writes the month first on
 * every device, so a day with slashes is read in that order.
 */
export const dayIn = (text: string): number | undefined => readDay(text, "en-US")?.unix();

/** The Unix time at which the due date begins for the member. 0 without a due date. */
export const dueOf = (task: Row): number => dayHere(fieldValue(task, "due_date"));

/** An emptied field may contain a text in place of a list. */
export const assigneesOf = (task: Row): MentionEntry[] => recordsIn<MentionEntry>(fieldValue(task, "assigned_to"));

const isCompleted = (task: Row): boolean => fieldValue(task, "done") === "completed";

/** The status, priority and due date of a task, as its row shows them. */
export function standingOf(task: Row, now = Date.now()) {
  const due = dueOf(task);
  return {
    status: DropdownValues.decode(fieldValue(task, "done") ?? answerOf(task).viewer_input),
    priority: DropdownValues.decode(fieldValue(task, "priority") || "0").toLowerCase(),
    dueDate: unixDateToSlashDate(due),
    isCompleted: isCompleted(task),
    isOverdue: due > 0 && due * 1000 < now && !isCompleted(task),
  };
}

/** What the signed-in member may change in a task. */
export function rightsOn(task: Row, isGroupTask: boolean) {
  const { user_id } = ZELTO.store.getState().userSettings;
  const isAdministrator = userSettingsUtils.isAdminOfRoom(task.loop_id ?? 0);
  const isCreator = looselyEqual(task.user_id, user_id);
  const isAssignee = assigneesOf(task).some((each) => "user_id" in each && looselyEqual(each.user_id, user_id));
  return {
    enableChangeStatus: isAdministrator || isAssignee || isCreator,
    priorityDisabled: isGroupTask && !(isAdministrator && isCreator),
    // Only the room's own administrators count here, not those of the organisation.
    assigneesDisabled: isGroupTask && !(isCreator && ZELTO.loops.isAdminOfCurrentLoop(user_id ?? 0)),
  };
}
