import type { LookupHit, LookupType, SearchLookupReply } from "app/types/lookup";
import { requestOrThrow } from "./request";

/** As many hits as a page holds; a full one may be followed by another. */
export const pageSize = 30;

interface Question {
  type: LookupType;
  q: string;
  /** From 1. */
  page?: number;
  [parameter: string]: string | number | undefined;
}

/** A page of what the service finds for a typed text. */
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
