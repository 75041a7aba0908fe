import type { MiniApp, MiniAppMetadata } from "app/types/platform";

/** An app as its table shows it. */
export interface MiniAppRow extends Pick<MiniAppMetadata, "mysql_database_info"> {
  id: MiniApp["platform_app_id"];
  name: string;
  type: string;
  status: string;
  /** Only where there is a container image. */
  ecr_url?: string;
  room_count: number;
  group_count: number;
}

const countOf = (entries: object | undefined) => Object.keys(entries ?? {}).length;

export function rowOf({ platform_app_id, app_name, type, status, metadata }: MiniApp): MiniAppRow {
  const { ecr_image_url, mysql_database_info, rooms, groups } = metadata ?? {};
  return {
    id: platform_app_id,
    name: app_name ?? "",
    type,
    status,
    ecr_url: ecr_image_url || undefined,
    mysql_database_info,
    room_count: countOf(rooms),
    group_count: countOf(groups),
  };
}

export interface Sorting {
  by: keyof MiniAppRow;
  isAscending: boolean;
}

/** The text to sort by. Records all have the same text, which only separates rows with a record from those without. */
const textOf = (value: unknown) => String(value ?? "");
const compare = new Intl.Collator(undefined, { numeric: true }).compare;

export function sortRows(rows: MiniAppRow[], sorting: Sorting | undefined): MiniAppRow[] {
  if (!sorting) return rows;
  const { by, isAscending } = sorting;
  const direction = isAscending ? 1 : -1;
  return rows.toSorted((one, other) => direction * compare(textOf(one[by]), textOf(other[by])));
}

/** The first press on a head sorts downwards, the next one upwards. */
export const sortingAfter = (before: Sorting | undefined, by: Sorting["by"]): Sorting => ({
  by,
  isAscending: before?.by === by && !before.isAscending,
});
