import { decodeURIComponentSafe } from "app/_helpers/y/format";

/** Days only where there are some; what is left of a minute does not count. */
export function formatTimeToString(time: number | string | undefined): string {
  const minutes = Math.floor((Number.parseInt(String(time), 10) || 0) / 60);
  const days = Math.floor(minutes / 1440);
  return `${days > 0 ? `${days}d, ` : ""}${Math.floor(minutes / 60) % 24}h, ${minutes % 60}m`;
}

export interface NamedCount {
  name: string;
  /** As the service knows it. */
  originalName: string;
  count: number;
}

/** States and urgencies come as they are stored. */
export const toNamedCounts = (counts?: Record<string, number> | null): NamedCount[] =>
  Object.entries(counts ?? {}).map(([originalName, count]) => ({
    name: decodeURIComponentSafe(originalName).replaceAll("\\", ""),
    originalName,
    count,
  }));
