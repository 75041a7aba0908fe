import type { Person } from "./people.ts";
import type { Post } from "./posts.ts";

/** A member as a manager's list of tasks counts him. */
export interface TaskMemberSummary
  extends Pick<Person, "user_id" | "display_user_name" | "alias" | "first_name" | "last_name" | "user_avatar_src"> {
  total_tasks: number;
  total_completed_tasks: number;
  percent_tasks_completed: number;
}

/** A page of tasks, with the number of all that fit. */
export interface TaskListReply {
  tasks: Post[];
  search_total: number;
}

export interface TaskMemberListReply {
  users: TaskMemberSummary[];
  search_total: number;
}

/** "users-5" or "groups-2". */
export type AssigneeRef = `users-${number}` | `groups-${number}`;

/** One change of a task. Without any further member it is a change of the assignees. */
export interface DashboardTaskUpdate {
  /** The post does not count as edited. */
  edited_timestamp_ignore: 1;
  /** All of them, whatever changes. */
  assigned_to: AssigneeRef[];
  /** The member's own answer to a group task. */
  viewer_input?: string;
  form_id?: number;
  is_group_task?: true;
  /** The one status of a single task. */
  done?: string;
  changeStatusOnly?: 1;
  /** Unix seconds; null takes it away. */
  due_date?: number | null;
  priority?: string;
}

export interface TaskUpdateReply {
  /** Missing: the change was not kept. */
  updated_post?: Post;
}
