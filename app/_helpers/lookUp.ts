import type { LookupHit, LookupType, SearchLookupReply } from "app/types/lookup";
import { requestOrThrow } from "./request";

/** The number of hits on a page. After a full page there may be another one. */
export const pageSize = 30;

interface Question {
  type: LookupType;
  q: string;
  /** The number of the page; the first one is 1. */
  page?: number;
  [parameter: string]: string | number | undefined;
}

/** One page of the service's hits for a typed text. */
export async function lookUpPage<Hit extends LookupHit>(
  { page = 1, ...question }: Question,
  options: { signal?: AbortSignal } = {},
): Promise<{ hits: Hit[]; isFull: boolean }> {
  const paging = { auto: "1", limit: String(pageSize), offset: String(pageSize * (page - 1)) };
  const query = new URLSearchParams({ ...paging, ...(question as Record<string, string>) });
  const { search } = await requestOrThrow<SearchLookupReply<Hit>>(`/search.json?${query}`, options);
  options.signal?.throwIfAborted();
  const hits = search.total ? search.hits : [];
  return { hits, isFull: hits.length === pageSize };
}
