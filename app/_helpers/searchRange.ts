import { niceDate } from "app/_helpers/y/format";

/** The bounds of "[5 TO *]"; an open one is empty, and so are both of a text that is no range. */
export function parseRange(value: unknown): [min: string, max: string] {
  const [, min = "", max = ""] = /\[(\S+) TO ([^\]]+)\]/.exec(String(value ?? "")) ?? [];
  return [min === "*" ? "" : min, max === "*" ? "" : max];
}

/** What the address of a search asks of a number or a day. Empty where both ends are open. */
export function makeRangeFieldValue(min: string, max: string, type = ""): string {
  const bounds = [min, max].map((bound) => (type === "date" ? niceDate(bound) : bound) || "*");
  return bounds.every((bound) => bound === "*") ? "" : `[${bounds.join(" TO ")}]`;
}
