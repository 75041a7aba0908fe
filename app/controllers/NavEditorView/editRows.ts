import type { NavEntry } from "app/types/menu";

/**
 * The menu as a flat list. Each section is followed by its entries and then by a row that marks its end, so that an
 * entry can be dropped below the section as well as into it.
 */
export interface EditRow extends Omit<Partial<NavEntry>, "type"> {
  uid: string;
  title: string;
  parent: string;
  type: NavEntry["type"] | "sectionEnd";
}

export interface Arrangement {
  extend: Record<string, Omit<EditRow, "uid" | "placed">>;
  order: string[];
  parents: Record<string, string[]>;
}

const endOf = (uid: string) => `${uid}End`;
const find = (rows: EditRow[], uid: string | undefined) => rows.find((row) => row.uid === uid);
const indexIn = (rows: EditRow[], uid: string) => rows.findIndex((row) => row.uid === uid);

export const isFolded = ({ type, expand }: EditRow): boolean => type === "section" && expand === "0";

export const newSection = (uid: string, title: string): EditRow[] => [
  { uid, title, type: "section", parent: "0" },
  { uid: endOf(uid), title: "", type: "sectionEnd", parent: uid },
];

export const flatten = (entries: EditRow[], parent = "0"): EditRow[] =>
  entries
    .filter((entry) => entry.parent === parent)
    .flatMap((entry) =>
      entry.type === "section"
        ? [{ ...entry }, ...flatten(entries, entry.uid), ...newSection(entry.uid, "").slice(1)]
        : [{ ...entry }],
    );

/** A row. For a section, all of its entries and its end are included. */
export function blockOf(rows: EditRow[], uid: string): EditRow[] {
  const start = indexIn(rows, uid);
  const end = indexIn(rows, endOf(uid));
  return start < 0 ? [] : rows.slice(start, Math.max(start, end) + 1);
}

/** The rows within folded sections. */
export const hiddenIn = (rows: EditRow[]): Set<string> =>
  new Set(
    rows
      .filter(isFolded)
      .flatMap(({ uid }) => blockOf(rows, uid).slice(1))
      .map(({ uid }) => uid),
  );

/**
 * Moves a row to a place after another one with the same parent, or to the start. A section cannot be moved into
 * itself.
 */
export function move(rows: EditRow[], uid: string, parent: string, after?: string): EditRow[] {
  const [row, ...content] = blockOf(rows, uid);
  const moved = new Set([row, ...content]);
  if (!row || [row, ...content].some((each) => each.uid === parent || each.uid === after)) return rows;
  const others = rows.filter((each) => !moved.has(each));
  const index = after ? indexIn(others, after) + blockOf(others, after).length : indexIn(others, parent) + 1;
  return others.toSpliced(index, 0, { ...row, parent, placed: 1 }, ...content);
}

/**
 * The place of a row that is dropped below another one: within an open section, or after a section whose end is above.
 */
export function placeBehind(rows: EditRow[], uid: string | undefined): { parent: string; after?: string } {
  const row = find(rows, uid);
  if (!row) return { parent: "0" };
  if (row.type === "section" && !isFolded(row)) return { parent: row.uid };
  const last = row.type === "sectionEnd" ? find(rows, row.parent) : row;
  return last ? { parent: last.parent, after: last.uid } : { parent: "0" };
}

/** Removes a section. Its entries keep their place, one level higher. */
export function removeSection(rows: EditRow[], uid: string): EditRow[] {
  const parent = find(rows, uid)?.parent ?? "0";
  return rows
    .filter((row) => row.uid !== uid && row.uid !== endOf(uid))
    .map((row) => (row.parent === uid ? { ...row, parent } : row));
}

/**
 * The arrangement to store. The order of a parent's entries is stored up to the last one that somebody has moved;
 * entries that are added later are sorted in after it. In the menu for all members, the fixed links of the top level
 * keep their parent.
 */
export function arrangementOf(rows: EditRow[], isForAll: boolean): Arrangement {
  const entries = rows.filter(({ type }) => type !== "sectionEnd");
  const extend: Arrangement["extend"] = {};
  const parents: Arrangement["parents"] = {};
  const lastPlaced = new Map<string, EditRow>();
  for (const row of entries) {
    if (row.placed) lastPlaced.set(row.parent, row);
    if (row.type === "section") {
      const { uid, placed, ...attributes } = row;
      extend[uid] = attributes;
    } else if (!isForAll || row.type !== "link" || row.isLoop || row.parent !== "0") {
      parents[row.parent] = [...(parents[row.parent] ?? []), row.uid];
    }
  }
  const order = [...lastPlaced]
    .sort(([one], [other]) => Number(other === "0") - Number(one === "0"))
    .flatMap(([parent, last]) => {
      const siblings = entries.filter((row) => row.parent === parent);
      return siblings.slice(0, siblings.indexOf(last) + 1).map(({ uid }) => uid);
    });
  return { extend, order, parents };
}
