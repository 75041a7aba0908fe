// @vitest-environment jsdom
import { ServiceError } from "app/_helpers/ServiceError";
import { beforeEach, describe, expect, it, vi } from "vitest";
import {
  authHandler,
  clearCookies,
  dropHeaderCache,
  getAuthHeaders,
  getCookie,
  isLoggedIn,
  setCookie,
  setMainDomain,
  syncCookiesToLocalStorage,
} from "./session";

/**
 * Returns the phrase key itself, so the test of 405 and 429 can look for the key in the thrown
 * message.
 */
const t = vi.fn((key: string) => key);

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  clearCookies(["shared_key", "session_key", "from_service"]);
  // A fresh object without `appSettings` undoes the preference that a test may have set, so local
  // storage is allowed again.
  window.ZELTO = { ___: { t, locale: () => "en" } } as unknown as Zelto;
});

describe("where a value lives", () => {
  it("is kept on the device, unless the app prefers the window", () => {
    setCookie("shared_key", "a+b%=");
    expect([localStorage.shared_key, sessionStorage.shared_key]).toEqual(["a+b%=", "a+b%="]);
    // From here `allowedLocalStore()` gives null, so the next `setCookie` leaves the device's copy
    // at its former value.
    ZELTO.appSettings = { prefer_session_storage: 1 };
    setCookie("shared_key", "new");
    expect([localStorage.shared_key, sessionStorage.shared_key]).toEqual(["a+b%=", "new"]);
  });

  it("finds what an earlier visit left on the device, after everything else", () => {
    ZELTO.appSettings = { prefer_session_storage: 1 };
    localStorage.shared_key = "old";
    expect(getCookie("shared_key")).toBe("old");
    // biome-ignore lint/suspicious/noDocumentCookie: plays the service
    document.cookie = "shared_key=from%2Bservice";
    // The page's cookies are searched before the local storage that the app no longer prefers, so
    // the decoded cookie wins over "old".
    expect(getCookie("shared_key")).toBe("from+service");
  });

  it("survives cookies with a broken escape", () => {
    // biome-ignore lint/suspicious/noDocumentCookie: plays another program on the same host
    document.cookie = "from_service=100%";
    expect(getCookie("from_service")).toBe("100%");
  });

  it("counts a storage that throws as missing", () => {
    const broken = vi.spyOn(window, "localStorage", "get").mockImplementation(() => {
      throw new Error("blocked");
    });
    // The throwing getter counts as null, and the key still reaches session storage.
    setCookie("session_key", "k");
    expect(getCookie("session_key")).toBe("k");
    broken.mockRestore();
  });
});

describe("session headers", () => {
  it("carry both keys or none, and follow a new key at once", () => {
    expect(getAuthHeaders()).toEqual({ yv: "4" });
    setCookie("session_key", "k");
    // One key alone adds no header. This call also caches its result, which the next `setCookie`
    // must drop for the last expectation to hold.
    expect(getAuthHeaders()).toEqual({ yv: "4" });
    setCookie("shared_key", "s");
    expect(getAuthHeaders()).toEqual({ yv: "4", "x-zelto-shared-key": "s", "x-zelto-session-key": "k" });
  });
});

describe("the answer's status", () => {
  const response = (status: number) => new Response("{}", { status });

  it("ends the session on 401, and leaves everything else that is stored", () => {
    setMainDomain("acme.test");
    setCookie("session_key", "k");
    setCookie("shared_key", "s");
    expect(() => authHandler(response(401))).toThrow(ServiceError);
    expect(isLoggedIn()).toBe(false);
    expect(localStorage.main_domain).toBe("https://acme.test");
  });

  it("keeps the keys of a newer session from another tab", () => {
    for (const name of ["session_key", "shared_key"]) {
      setCookie(name, "old");
      // Written directly, because `setCookie` would also replace this window's own "old" in
      // session storage.
      localStorage.setItem(name, "new");
    }
    expect(() => authHandler(response(401))).toThrow(ServiceError);
    // The first 401 removed only this window's keys, so the lookup now reaches the device's. The
    // second finds "new" in both roles and clears everything.
    expect([getCookie("session_key"), getCookie("shared_key")]).toEqual(["new", "new"]);
    expect(() => authHandler(response(401))).toThrow(ServiceError);
    expect(isLoggedIn()).toBe(false);
  });

  it("never takes a refused key from a cookie again, though the cookie cannot be deleted", () => {
    // With the getter fixed, expiring a cookie does not change what the page reads.
    const cookies = vi.spyOn(document, "cookie", "get");
    // Plays a newly opened page: no cached headers, and the cookies copied to storage before
    // anything is read.
    const start = (key: string) => {
      cookies.mockReturnValue(`shared_key=s; session_key=${key}`);
      dropHeaderCache();
      syncCookiesToLocalStorage();
      return isLoggedIn();
    };
    for (const key of ["first+key%2B1", "second+key%2B2"]) {
      expect(start(key)).toBe(true);
      expect(() => authHandler(response(401))).toThrow(ServiceError);
      expect(start(key)).toBe(false);
    }
    // Refusing the second key must not forget the first: the list holds the ends of up to nine
    // keys.
    expect(start("first+key%2B1")).toBe(false);
    // Only the last eight characters are remembered, here "st key+1" of the decoded "first key+1".
    expect(Object.values(localStorage).join()).not.toContain("first key+1");
    cookies.mockRestore();
  });

  it.each([
    [405, "err_removed"],
    [429, "requests_throttled"],
  ])("%i tells the member and fails", (status, phrase) => {
    expect(() => authHandler(response(status))).toThrow(phrase);
    expect(t).toHaveBeenLastCalledWith(phrase);
  });

  it.each([200, 400, 404, 500])("%i is the caller's business", (status) => {
    const answer = response(status);
    // The very same object comes back, with its body still unread for the caller.
    expect(authHandler(answer)).toBe(answer);
  });
});
