import type { Person } from "./people.ts";
import type { Post } from "./posts.ts";

/** A member with the number of their tasks, for a manager. */
export interface TaskMemberSummary
  extends Pick<Person, "user_id" | "display_user_name" | "alias" | "first_name" | "last_name" | "user_avatar_src"> {
  total_tasks: number;
  total_completed_tasks: number;
  percent_tasks_completed: number;
}

/** A page of tasks, with the number of all matching tasks. */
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

/** One change of a task. Without any of the optional fields it changes the assignees. */
export interface DashboardTaskUpdate {
  /** Tells the service not to mark the post as edited. */
  edited_timestamp_ignore: 1;
  /** All assignees, whatever changes. */
  assigned_to: AssigneeRef[];
  /** The member's own answer to a group task. */
  viewer_input?: string;
  form_id?: number;
  is_group_task?: true;
  /** The status of a task that is no group task. */
  done?: string;
  changeStatusOnly?: 1;
  /** Unix seconds; null removes the date. */
  due_date?: number | null;
  priority?: string;
}

export interface TaskUpdateReply {
  /** Missing if the change was not saved. */
  updated_post?: Post;
}
