import { desktopShell } from "app/_helpers/desktopShell";
import { phoneShell } from "app/_helpers/phoneShell";
import { reasonFor, ServiceError } from "app/_helpers/ServiceError";
import { settings } from "app/settings";
import { errorMsg } from "./feedback";
import { flags, isDesktopApp, isGenericNativeApp } from "./platform";
import {
  allowedLocalStore,
  deCookie,
  expireCookie,
  localStore,
  pageCookies,
  put,
  refuseKey,
  sessionStore,
  supportsLocalStorage,
  supportsSessionStorage,
  writeCookie,
} from "./storage";

export { deCookie, supportsLocalStorage, supportsSessionStorage };

declare global {
  interface Window {
    /** The temporary store's copy for web views without session storage. */
    ystore?: Record<string, unknown>;
  }
}

const HEADERS = "_HEADERS";

export type AuthHeaders = Record<string, string>;

export const dropHeaderCache = () => sessionStore()?.removeItem(HEADERS);

/** Looks for a value in the storage of this window, then in that of this device, then in the page's cookies. */
export function findStored(name: string): string | false {
  const stored = sessionStore()?.getItem(name) || allowedLocalStore()?.getItem(name);
  return stored || pageCookies().find(([cookie]) => cookie === name)?.[1] || false;
}

/** The same, but also finds a value in local storage from a time before the app preferred session storage. */
export const getCookie = (name: string): string | false => findStored(name) || localStore()?.getItem(name) || false;

export function setCookie(name: string, value: string): void {
  dropHeaderCache();
  put(allowedLocalStore(), name, value);
  put(sessionStore(), name, value);
  writeCookie(name, value);
}

export function clearCookies(names: string[]): void {
  dropHeaderCache();
  for (const name of names) {
    localStore()?.removeItem(name);
    sessionStore()?.removeItem(name);
    expireCookie(name);
  }
}

export function delCookie(name: string, domain = settings.cookieDomain): void {
  dropHeaderCache();
  const local = localStore();
  if (local?.getItem(name)) {
    local.removeItem(name);
    return;
  }
  expireCookie(name, [domain]);
}

export function syncCookiesToLocalStorage(): void {
  const store = allowedLocalStore() ?? sessionStore();
  for (const [name, value] of pageCookies()) put(store, name, value);
}

export const isLoggedIn = () => getCookie("shared_key") !== false && getCookie("session_key") !== false;

export function setMainDomain(address: string): void {
  const domain = /^https?:\/\//.test(address) ? address : `https://${address}`;
  put(allowedLocalStore(), "main_domain", domain);
  put(sessionStore(), "main_domain", domain);
}

export function clearMainDomain(): void {
  if (!isGenericNativeApp() && !isDesktopApp()) return;
  allowedLocalStore()?.removeItem("main_domain");
  sessionStore()?.removeItem("main_domain");
}

export const storedMainDomain = () =>
  allowedLocalStore()?.getItem("main_domain") || sessionStore()?.getItem("main_domain") || false;

/** Pages from a shell's own files have no origin that could be the app's address. */
export const isShellPage = () => ["local://", "file://"].includes(location.origin) || location.protocol === "file:";

/** The address of an app that was built for one organisation is its bundle identifier read backwards. */
export function addressOfBundle(): string {
  const bundleId = phoneShell.bundleId() ?? "";
  return settings.fixedAppAddresses[bundleId] ?? `https://${bundleId.split(".").reverse().join(".")}`;
}

export function rememberMainDomain(address: string): string {
  setMainDomain(address);
  return address;
}

export function getMainDomain(): string | false {
  const stored = storedMainDomain();
  if (stored) return stored;
  if (!isShellPage()) return rememberMainDomain(location.origin);
  return isDesktopApp() || isGenericNativeApp() ? false : rememberMainDomain(addressOfBundle());
}

/** The headers that carry the session, kept until a stored value changes. */
export function authHeaders(isNative: boolean, read: (name: string) => string | false): AuthHeaders {
  const cached = sessionStore()?.getItem(HEADERS);
  if (cached) return JSON.parse(cached);
  const headers: AuthHeaders = { yv: "4" };
  if (isNative) headers["x-brevanta-native"] = "yes";
  const sharedKey = read("shared_key");
  const sessionKey = read("session_key");
  if (sharedKey && sessionKey) {
    headers["x-zelto-shared-key"] = sharedKey;
    headers["x-zelto-session-key"] = sessionKey;
  }
  put(sessionStore(), HEADERS, JSON.stringify(headers));
  return headers;
}

export const getAuthHeaders = () => authHeaders(flags.isNative, getCookie);

export function reload(): void {
  if (isDesktopApp()) {
    desktopShell.send("refresh-app", { params: {} });
    return;
  }
  if (flags.isNative) phoneShell.showSplashScreen();
  location.reload();
}

/**
 * Tells the member of a refusal by one of the two statuses that mean the same everywhere. Returns false for any other
 * status.
 */
export function tellRefusal(status: number): boolean {
  const isGeneral = status === 405 || status === 429;
  if (isGeneral) errorMsg(reasonFor(status));
  return isGeneral;
}

const sessionKeys = ["shared_key", "session_key"];

/** The key that this page sends, whatever other tabs have stored or removed since. */
const ownKey = () => getAuthHeaders()["x-zelto-session-key"];

let keyOfPage: string | undefined;

/** Called when the signed-in client starts. Everything that it draws belongs to the member of this session. */
export const rememberSession = (): void => {
  keyOfPage = ownKey();
};

/** Whether requests still go out in the name of the member for whom this page was drawn. */
export const isSameSession = (): boolean => keyOfPage !== undefined && ownKey() === keyOfPage;

/**
 * Whether the browser has given up the session of this page: its member has signed out elsewhere, or somebody else has
 * signed in. Whoever acts as another member keeps their own session beside the new one.
 */
const isGivenUp = () =>
  ["session_key", "original_session_key"].every((name) => localStore()?.getItem(name) !== keyOfPage);

/** A switch to another member removes the stored keys a moment before it stores new ones. */
const switchTime = 100;

/**
 * Calls `leave` when what the page shows belongs to a session that is over: another window has ended it, or the browser
 * brings the page back after the member has signed out. From then on requests go out in the name of whoever is signed
 * in now.
 */
export function onSessionOver(leave: () => void): void {
  const end = () => {
    dropOwnKeys();
    leave();
  };
  window.addEventListener("storage", ({ oldValue }) => {
    if (oldValue === keyOfPage) setTimeout(() => isGivenUp() && end(), switchTime);
  });
  window.addEventListener("pageshow", ({ persisted }) => {
    if (persisted && (!isSameSession() || (allowedLocalStore() && isGivenUp()))) end();
  });
}

/** Whether another tab has signed in anew while this one still has its former keys. */
function hasNewerKeys(): boolean {
  const [own, shared] = [ownKey(), allowedLocalStore()?.getItem("session_key")];
  return Boolean(own && shared && own !== shared);
}

/** Leaves the keys that all windows share. */
function dropOwnKeys(): void {
  dropHeaderCache();
  for (const name of sessionKeys) sessionStore()?.removeItem(name);
}

function endSession(): void {
  const key = ownKey() ?? getCookie("session_key");
  // Without a key there is no session to end, and a signed-out page would reload for ever.
  if (!key) return;
  refuseKey(key);
  if (hasNewerKeys()) dropOwnKeys();
  else clearCookies(sessionKeys);
  reload();
}

/**
 * Every answer of the service passes through here. It throws for the three statuses that mean the same everywhere; all
 * others are left to the caller.
 */
export function authHandler(response: Response): Response {
  if (response.status === 401) endSession();
  else if (!tellRefusal(response.status)) return response;
  throw new ServiceError("", response.status);
}

export const returnJSON = (response: Response) => response.json();

export function tempStore(key: string, value: unknown): void {
  put(sessionStore(), key, String(value));
  window.ystore = { ...window.ystore, [key]: value };
}

export function getFromTempStore(key: string): unknown {
  const store = sessionStore();
  return store ? store.getItem(key) : (window.ystore?.[key] ?? false);
}

export const getSharedKey = () => `shared_key=${encodeURIComponent(getCookie("shared_key"))}`;

export const sharedKey = (text: string) => text.replace("SHARED_KEY", () => String(getCookie("shared_key")));
