import type { Person } from "./people.ts";
import type { Completeness } from "./training.ts";

/** How many of a room's policies a member has accepted. */
export interface PolicyProgress extends Person {
  accepted?: number;
  total: number;
  percentage_complete?: number;
}

export interface PolicyOverview {
  policy_count: number;
  member_count: number;
  /** The number of members who have accepted all policies. */
  total_count_completed: number;
  total_percent_progress: number;
  policy_progress: PolicyProgress[];
  completeness_filter: Completeness;
  query: string | null;
}
