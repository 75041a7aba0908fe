import type { PostVersionRecord } from "app/types/posts";

export type Times = Pick<PostVersionRecord, "unix_created_timestamp" | "unix_edited_timestamp" | "created_timestamp">;

/**
 * The time from which a version's readers are listed, and the edit that divides the list into earlier and later
 * readers.
 */
export function viewsPeriod(history: Times[], index: number): { since: number; edit?: number | string } {
  const { unix_created_timestamp: since = 0, unix_edited_timestamp } = history[index] ?? {};
  return { since, edit: unix_edited_timestamp || history[1]?.created_timestamp };
}

/**
 * The time for which a version was in force. For the first one this includes all time before it, and the latest has no
 * end.
 */
export function acceptancePeriod(history: Times[], index: number): Record<"start" | "end", string> | { start: string } {
  const start = String(index === 0 ? 0 : history[index]?.unix_created_timestamp);
  const next = history[index + 1];
  return next ? { start, end: String(next.unix_created_timestamp) } : { start };
}
