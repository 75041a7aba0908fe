import { jsParseToJson } from "app/_helpers/y/format";
import type { ActivityFigure, EngagementMetrics, OpenedPlugin } from "app/types/engagement";

/** A figure for each day, the oldest first. */
export interface DailySeries {
  /** Unix times. */
  days: number[];
  counts: number[];
}

export function dailySeries(chart: EngagementMetrics["chart_data"], figure: ActivityFigure): DailySeries {
  const entries = Object.entries(chart[figure] ?? {}).map(([day, count]) => [Number(day), count] as const);
  entries.sort(([one], [other]) => one - other);
  return { days: entries.map(([day]) => day), counts: entries.map(([, count]) => count) };
}

export interface PluginRow {
  title: string;
  iconUrl?: string | undefined;
  url: string;
  count: number;
}

const shownPlugins = 10;

/** The rows of the most opened plug-ins. Those without settings were removed, and are left out. */
export function pluginRows(links: OpenedPlugin[]): PluginRow[] {
  return links.slice(0, shownPlugins).flatMap(({ config, count }) => {
    const settings = jsParseToJson(config ?? "") as Partial<Record<"title" | "iconUrl" | "url", string>> | null;
    if (!settings) return [];
    const { title, iconUrl, url } = settings;
    return [{ title: title || "Untitled", iconUrl, url: url || "not found", count }];
  });
}
