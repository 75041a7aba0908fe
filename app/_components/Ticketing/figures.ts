import { decodeURIComponentSafe } from "app/_helpers/y/format";

/** A number of seconds as days, hours and minutes. Days are left out if there are none. */
export function formatTimeToString(time: number | string | undefined): string {
  const minutes = Math.floor((Number.parseInt(String(time), 10) || 0) / 60);
  const days = Math.floor(minutes / 1440);
  return `${days > 0 ? `${days}d, ` : ""}${Math.floor(minutes / 60) % 24}h, ${minutes % 60}m`;
}

export interface NamedCount {
  name: string;
  /** The name that the service uses. */
  originalName: string;
  count: number;
}

/** States and urgencies come with their stored names, which are not readable. */
export const toNamedCounts = (counts?: Record<string, number> | null): NamedCount[] =>
  Object.entries(counts ?? {}).map(([originalName, count]) => ({
    name: decodeURIComponentSafe(originalName).replaceAll("\\", ""),
    originalName,
    count,
  }));
