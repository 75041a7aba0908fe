import { request } from "app/_helpers/request";
import type { LookupHit, LookupType, SearchLookupReply } from "app/types/lookup";
import { isEmpty } from "es-toolkit/compat";

interface Start<Value> {
  defaultValue: Value;
  multiple: boolean;
}

/** What a picker starts with. Numbers and flags say nothing about whom to choose. */
export function getDefaultValue<Value>({ defaultValue, multiple }: Start<Value>): Value | never[] | "" {
  if (!isEmpty(defaultValue)) return defaultValue;
  return multiple ? [] : "";
}

interface Question {
  type: LookupType;
  text: string;
  loopId: number | string;
  signal: AbortSignal;
}

/** The service's first hits for a typed text, in its order. Rejects when it fails or the signal ends it. */
export async function lookUp<Hit extends LookupHit>({ type, text, loopId, signal }: Question): Promise<Hit[]> {
  const query = `limit=100&offset=0&q=${encodeURIComponent(text)}&auto=1&loop_id=${loopId}&type=${type}`;
  const { search } = await request<SearchLookupReply<Hit>>(`/search.json?${query}`, { signal });
  signal.throwIfAborted();
  return search.hits;
}
