import { isInShell } from "./platform";

/** A storage that throws (blocked by the browser, or full) counts as missing. */
function storage(kind: "localStorage" | "sessionStorage"): Storage | null {
  try {
    return window[kind];
  } catch {
    return null;
  }
}

export const sessionStore = () => storage("sessionStorage");
export const localStore = () => storage("localStorage");

export const supportsSessionStorage = () => sessionStore() !== null;

/**
 * Whether the session may live in local storage. False only in a browser, if the app prefers session storage or the
 * global object does not exist yet.
 */
export function supportsLocalStorage(): boolean {
  if (localStore() === null) return false;
  if (isInShell()) return true;
  return window.ZELTO !== undefined && ZELTO.appSettings?.prefer_session_storage !== 1;
}

export const allowedLocalStore = () => (supportsLocalStorage() ? localStore() : null);

/** Writing can fail where reading works: the storage is full, or a private window has no room. */
export function put(store: Storage | null, key: string, value: string): void {
  try {
    store?.setItem(key, value);
  } catch {
    // The value is still in the other places.
  }
}

/** Decodes a cookie that the service wrote. A text with a broken escape is taken as it is. */
export function deCookie(text: string): string {
  const spaced = text.replace(/\+/g, " ");
  try {
    return decodeURIComponent(spaced);
  } catch {
    return spaced;
  }
}

export function pageCookies(): [name: string, value: string][] {
  const cookies: [string, string][] = [];
  for (const part of document.cookie.split("; ")) {
    if (part === "") break;
    const [name = "", ...value] = part.split("=");
    cookies.push([deCookie(name), deCookie(value.join("="))]);
  }
  return cookies;
}

/** Deletes a cookie, whoever set it: those of the service may belong to this host alone, ours to its whole domain. */
export function expireCookie(name: string, domains = [location.hostname, `.${location.hostname}`]): void {
  const longAgo = "expires=Thu, 01 Jan 1970 00:00:01 GMT";
  for (const domain of ["", ...domains.map((each) => `; domain=${each}`)]) {
    // biome-ignore lint/suspicious/noDocumentCookie: the cookie store has no synchronous writing
    document.cookie = `${name}=; path=/${domain}; ${longAgo}`;
  }
}

export function writeCookie(name: string, value: string): void {
  const secure = location.protocol === "https:";
  const domain = secure ? `.${location.hostname}` : location.hostname;
  // biome-ignore lint/suspicious/noDocumentCookie: the cookie store has no synchronous writing
  document.cookie = `${name}=${value}; path=/; domain=${domain}; SameSite=None${secure ? "; Secure" : ""}`;
}
