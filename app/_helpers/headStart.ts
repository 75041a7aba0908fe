import type { AuthHeaders } from "./y/session";

declare global {
  interface Window {
    /** What the page's head has asked for before any of the client's code was there; see `index.html`. */
    headStart?: { key: string; answers: Record<string, Promise<Response> | undefined> };
  }
}

/**
 * The answer to a request that the page's head has sent already. Each is given once, and only to the session in whose
 * name it was asked for.
 */
export function takeEarly(address: string, headers: AuthHeaders): Promise<Response> | undefined {
  const { headStart } = window;
  const path = address.replace(location.origin, "");
  const answer = headStart?.answers[path];
  if (!answer || headers["x-zelto-session-key"] !== headStart.key) return undefined;
  delete headStart.answers[path];
  return answer;
}
