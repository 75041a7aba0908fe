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

/** What is remembered of a refused key: enough to know it again, too little to use it. */
const endOf = (key: string) => key.slice(-8);
const refusedKeys = () => localStore()?.getItem("refused_keys")?.split("\n") ?? [];

/**
 * The service's cookies may belong to a path or a domain that this page cannot reach. Their keys would come back with
 * every new page, so those that the service has refused are passed over from now on.
 */
export const refuseKey = (key: string): void =>
  put(localStore(), "refused_keys", [...refusedKeys(), endOf(key)].slice(-9).join("\n"));

export function pageCookies(): [name: string, value: string][] {
  const cookies: [string, string][] = [];
  const refused = refusedKeys();
  for (const part of document.cookie.split("; ")) {
    if (part === "") break;
    const [name = "", ...value] = part.split("=");
    const cookie: [string, string] = [deCookie(name), deCookie(value.join("="))];
    if (cookie[0] !== "session_key" || !refused.includes(endOf(cookie[1]))) cookies.push(cookie);
  }
  return cookies;
}

/** This host and the domains above it. */
const ownDomains = () => location.hostname.split(".").map((_part, i, parts) => parts.slice(i).join("."));

/** Deletes a cookie, whoever set it: those of the service may belong to this host alone or to a domain above it. */
export function expireCookie(name: string, domains = ownDomains()): void {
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
