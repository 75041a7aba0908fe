import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { DropdownValues } from "app/_helpers/DropdownValues";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { unixDateToSlashDate } from "app/_helpers/y/format";
import { answerOf, fieldValue, type Row } from "app/controllers/postListItemView/RowDetails";
import type { MentionEntry } from "app/types/posts";
import dayjs from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat";

dayjs.extend(customParseFormat);

/** The format of days in the due date's field. */
export const dayFormat = "MM/DD/YYYY";
const readFormats = [dayFormat, "M/D/YYYY", "M-D-YYYY", "YYYY-MM-DD"];

/** The Unix time at which a typed or picked day begins, or undefined if the text is no day. */
export function dayIn(text: string): number | undefined {
  const day = dayjs(text.trim().replaceAll(".", "-"), readFormats, true);
  return day.isValid() ? day.unix() : undefined;
}

export const dueOf = (task: Row): number => Number(fieldValue(task, "due_date") ?? 0);

/** An emptied field may contain a text in place of a list. */
export const assigneesOf = (task: Row): MentionEntry[] => recordsIn<MentionEntry>(fieldValue(task, "assigned_to"));

const isCompleted = (task: Row): boolean => fieldValue(task, "done") === "completed";

/** The status, priority and due date of a task, as its row shows them. */
export function standingOf(task: Row, now = Date.now()) {
  const due = dueOf(task);
  return {
    status: DropdownValues.decode(fieldValue(task, "done") ?? answerOf(task).viewer_input),
    priority: String(fieldValue(task, "priority") || "0").toLowerCase(),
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
