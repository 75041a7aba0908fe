import { sharedMoment } from "app/_helpers/storedDay";
import type { TaskOptions } from "./options";

interface Asking {
  loop_id: number | string;
  user_id: number | string;
  isGroupTask: boolean;
  /** The present time in milliseconds. */
  now?: number;
}

const groupStatuses = ["all", "In Progress", "Not Started", "Completed"];
const isOpen = (status: string) => status === "incomplete" || status === "overdue";

/** Due dates up to the member's present day are stored as times up to this one, wherever they were picked. */
const latestDue = (now: number): string =>
  new Date(sharedMoment(new Date(now).setHours(0, 0, 0, 0) / 1000) * 1000).toISOString();

/** The name in "Assigned to: Anna". Text before these words is ignored. */
const typedAssignee = (keyword: string): string | undefined =>
  keyword.includes("Assigned to:") ? keyword.split(":")[1]?.trim() : undefined;

/**
 * The query for a list of tasks. The service always lists from the first task on, so a longer list is loaded as a
 * whole.
 */
export function taskQuery(options: TaskOptions, { loop_id, user_id, isGroupTask, now = Date.now() }: Asking) {
  const { currentSelectedStatus: status, currentSelectedPriority, currentSelectedFolder, currentKeyword } = options;
  const query = new URLSearchParams({ loop_id: String(loop_id) });
  if (isGroupTask) query.set("done", groupStatuses.includes(status) ? status : "all");
  else if (isOpen(status)) query.set("done", "not started||in progress");
  else if (status !== "all") query.set("done", status);
  if (status === "overdue") query.set("due_date", `[* TO ${latestDue(now)}]`);
  if (currentSelectedPriority !== "all") query.set("priority", currentSelectedPriority);
  if (currentSelectedFolder !== "all") query.set("folder_id_i", currentSelectedFolder);
  query.set("adv_custom_sort", options.currentSelectedSorting);
  const name = typedAssignee(currentKeyword);
  const assignee = name || (options.mineOnly && String(user_id));
  if (assignee) query.set("assigned_to", assignee);
  if (currentKeyword && name === undefined) query.set("q", currentKeyword);
  query.set("offset", "0");
  query.set("limit", String(options.currentTaskLimit));
  return query;
}
