import { requestOrThrow } from "app/_helpers/request";
import type { LookupHit, LookupType, SearchLookupReply } from "app/types/lookup";
import { isEmpty } from "es-toolkit/compat";

interface Start<Value> {
  defaultValue: Value;
  multiple: boolean;
}

/** The choice that a picker starts with. Numbers and flags are no choice. */
export function getDefaultValue<Value>({ defaultValue, multiple }: Start<Value>): Value | never[] | "" {
  if (!isEmpty(defaultValue)) return defaultValue;
  return multiple ? [] : "";
}

interface Question {
  type: LookupType;
  text: string;
  loopId: number | string;
  /** Also finds the groups that belong to a room. */
  roomGroups?: boolean;
  signal: AbortSignal;
}

/** The service's first hits for a typed text, in its order. Rejects when it fails or the signal ends it. */
export async function lookUp<Hit extends LookupHit>(question: Question): Promise<Hit[]> {
  const { type, text, loopId, roomGroups, signal } = question;
  const extra = roomGroups ? "&room_groups=1" : "";
  const query = `limit=100&offset=0&q=${encodeURIComponent(text)}&auto=1&loop_id=${loopId}&type=${type}${extra}`;
  const { search } = await requestOrThrow<SearchLookupReply<Hit>>(`/search.json?${query}`, { signal });
  signal.throwIfAborted();
  return search.hits;
}
