import type { Page } from "app/_components/Lists/Pages";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { requestOrThrow } from "app/_helpers/request";
import type { Post } from "app/types/posts";
import type { TaskListReply, TaskMemberListReply, TaskMemberSummary } from "app/types/tasks";
import type { TabKey } from "../Utils/tabs";
import { cleanTaskData, type DashboardTask } from "../Utils/tasks";

/** Chosen fields of the members' profiles, by name, in the order in which they were chosen. */
export type ProfileAttributes = Record<string, { value: string; label: string }>;

/** The filters of a list of tasks. */
export interface TaskFilters {
  status: string;
  priority: string;
  sort: string;
  q: string;
}

export interface TaskFilterValues extends TaskFilters {
  profileAttributes: ProfileAttributes;
}

/** A full page may not be the last one. */
const pageLength = 20;

export const memberPath = (userId: number) => `/members/${userId}/tasks.json`;

export const pathOf = (tab: Exclude<TabKey, "myTeamsTasksMembers">): string =>
  ({
    assignedToMe: memberPath(ZELTO.userSettingsUtils.userInfo.user_id ?? 0),
    myTeamsTasks: "/myteam/1/tasks.json",
    assignedByMe: "/assignedbyme/1/tasks.json",
  })[tab];

const query = (parameters: Record<string, string | number | undefined>) =>
  Object.entries(parameters)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
    .join("&");

/** The tasks after the first `offset` ones. */
export async function fetchTaskData(
  path: string,
  { status, sort, priority, q }: TaskFilters,
  offset: number,
  signal: AbortSignal,
): Promise<Page<DashboardTask>> {
  const asked = query({
    completeness: status,
    sort,
    priority: priority === "all" ? undefined : priority,
    q: q || undefined,
    offset,
    debug: 1,
  });
  const { tasks, search_total } = await requestOrThrow<TaskListReply>(`${path}?${asked}`, { signal });
  return {
    items: recordsIn<Post>(tasks).map(cleanTaskData),
    hasMore: tasks.length === pageLength,
    total: search_total ?? 0,
  };
}

/** The members of the team after the first `offset` ones. */
export async function fetchTeamMembers(
  { sort, q, profileAttributes }: TaskFilterValues,
  offset: number,
  signal: AbortSignal,
): Promise<Page<TaskMemberSummary>> {
  const asked = query({
    completeness: "all",
    sort,
    q: q || undefined,
    type_of_member: "both",
    ...Object.fromEntries(Object.entries(profileAttributes).map(([name, { value }]) => [name, value])),
    offset,
    debug: 1,
  });
  const address = `/myTeamTasksDashboard/1/tasks.json?${asked}`;
  const { users, search_total } = await requestOrThrow<TaskMemberListReply>(address, { signal });
  return { items: recordsIn<TaskMemberSummary>(users), hasMore: users.length === pageLength, total: search_total ?? 0 };
}
