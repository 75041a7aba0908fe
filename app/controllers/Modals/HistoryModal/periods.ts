import type { PostVersionRecord } from "app/types/posts";

export type Times = Pick<PostVersionRecord, "unix_created_timestamp" | "unix_edited_timestamp" | "created_timestamp">;

/** From when on readers are listed, and by which edit they are parted. */
export function viewsPeriod(history: Times[], index: number): { since: number; edit?: number | string } {
  const { unix_created_timestamp: since = 0, unix_edited_timestamp } = history[index] ?? {};
  return { since, edit: unix_edited_timestamp || history[1]?.created_timestamp };
}

/** How long a version held: what came before the first one counts for it, and the latest has no end. */
export function acceptancePeriod(history: Times[], index: number): Record<"start" | "end", string> | { start: string } {
  const start = String(index === 0 ? 0 : history[index]?.unix_created_timestamp);
  const next = history[index + 1];
  return next ? { start, end: String(next.unix_created_timestamp) } : { start };
}
