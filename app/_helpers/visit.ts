/** What the member is waiting for at the address where he is. The event bus says when he goes on. */
let visit = new AbortController();

/**
 * Ends when the member goes to another address. Whoever waits for an answer on behalf of the screen passes it along:
 * `request(path, { signal: whileHere() })`, `record.fetch({ signal: whileHere() })`.
 */
export const whileHere = (): AbortSignal => visit.signal;

/**
 * What asks for a place goes with it: closes when the member goes elsewhere, unless the returned function has been called.
 * Armed a moment later, for the navigation that opened it may still be going on.
 */
export function onLeaving(close: () => void): () => void {
  const settled = new AbortController();
  setTimeout(() => {
    if (!settled.signal.aborted) visit.signal.addEventListener("abort", close, { once: true, signal: settled.signal });
  });
  return () => settled.abort();
}

/** Called before each route's handler. */
export function endVisit(): void {
  visit.abort();
  visit = new AbortController();
}
