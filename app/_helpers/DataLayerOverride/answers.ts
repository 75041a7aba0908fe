import { Collection } from "backbone";

/** Records as answers carry them: a list, or a map whose keys do not matter. */
export function recordsIn<Kind = Record<string, unknown>>(value: unknown): Kind[] {
  const entries = typeof value === "object" && value !== null ? Object.values(value) : [];
  return entries.filter((entry) => typeof entry === "object" && entry !== null);
}

/**
 * One answer may carry several kinds of records. Those named like a global collection go into it; all others, such as
 * totals and paging keys, are the caller's. `own` is the kind that the caller stores.
 */
export function shareAnswer(answer: unknown, options: object, own?: string): void {
  for (const [name, records] of Object.entries(answer ?? {})) {
    const collection = (ZELTO as unknown as Record<string, unknown>)[name];
    if (name !== own && collection instanceof Collection) collection.apiSet(records, { ...options, parsed: true });
  }
}
