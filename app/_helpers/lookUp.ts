import type { LookupHit, LookupType, SearchLookupReply } from "app/types/lookup";
import { requestOrThrow } from "./request";

/** The number of hits on a page. After a full page there may be another one. */
export const pageSize = 30;

interface PageQuestion {
  /** As typed. */
  q: string;
  /** The number of the page; the first one is 1. */
  page?: number;
  [parameter: string]: string | number | undefined;
}

interface Question extends PageQuestion {
  type: LookupType;
}

function pageQuery({ page = 1, ...question }: PageQuestion): URLSearchParams {
  const paging = { limit: String(pageSize), offset: String(pageSize * (page - 1)) };
  return new URLSearchParams({ ...paging, ...(question as Record<string, string>) });
}

/** The query for one page of names in a classic field. The service expects the text of such a field to be encoded twice. */
export const namesQuery = (question: PageQuestion): URLSearchParams =>
  pageQuery({ ...question, q: encodeURIComponent(question.q) });

async function ask<Hit extends LookupHit>(query: URLSearchParams, signal?: AbortSignal) {
  const { search } = await requestOrThrow<SearchLookupReply<Hit>>(`/search.json?auto=1&${query}`, { signal });
  signal?.throwIfAborted();
  const hits = search.total ? search.hits : [];
  return { hits, isFull: hits.length === pageSize };
}

/** One page of the service's hits for a typed text. */
export const lookUpPage = <Hit extends LookupHit>(question: Question, { signal }: { signal?: AbortSignal } = {}) =>
  ask<Hit>(pageQuery(question), signal);

/** One page of names for a classic field, where members may type "@" before a name and "#" before a hashtag. */
export const lookUpNames = <Hit extends LookupHit>(question: Question) =>
  ask<Hit>(namesQuery({ ...question, q: question.q.replace(question.type === 2 ? /^#/ : /^@/, "") }));
