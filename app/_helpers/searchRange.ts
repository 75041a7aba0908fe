import { niceDate } from "app/_helpers/y/format";

/** The bounds of a range such as "[5 TO *]". An open bound is empty; a text that is no range has two empty ones. */
export function parseRange(value: unknown): [min: string, max: string] {
  const [, min = "", max = ""] = /\[(\S+) TO ([^\]]+)\]/.exec(String(value ?? "")) ?? [];
  return [min === "*" ? "" : min, max === "*" ? "" : max];
}

/** A range of numbers or days for the address of a search. Empty where both ends are open. */
export function makeRangeFieldValue(min: string, max: string, type = ""): string {
  const bounds = [min, max].map((bound) => (type === "date" ? niceDate(bound) : bound) || "*");
  return bounds.every((bound) => bound === "*") ? "" : `[${bounds.join(" TO ")}]`;
}
