/** Ends with the member's stay at the present address. The event bus says when they go on. */
let visit = new AbortController();

/**
 * A signal that ends when the member goes to another address. Pass it to every request whose answer only the present
 * screen needs: `request(path, { signal: whileHere() })`, `record.fetch({ signal: whileHere() })`.
 */
export const whileHere = (): AbortSignal => visit.signal;

/**
 * Calls `close` when the member goes elsewhere, unless the returned function was called before. It begins to listen a
 * moment later, because the navigation that opened the dialog may still be going on.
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
