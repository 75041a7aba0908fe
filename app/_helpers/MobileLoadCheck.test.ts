// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from "vitest";
import "./MobileLoadCheck";
import { getURLParameter } from "./MobileLoadCheck";
import { clearCookies, getCookie, setCookie, setMainDomain } from "./y/session";

const dispatch = vi.fn();
const navigate = vi.fn();
const open = vi.fn();
const keys = "session_key=k1&shared_key=s1&zelMainUrl=acme.test";

beforeEach(() => {
  // The link handler and the hand-off both wait on timers, so the clock must be fake before any
  // link is followed.
  vi.useFakeTimers();
  localStorage.clear();
  sessionStorage.clear();
  clearCookies(["shared_key", "session_key", "tmp-sso-redirect", "main_domain"]);
  vi.clearAllMocks();
  // The package name without its dots is the scheme that the handler accepts, so it has to match
  // the start of the links below.
  window.phoneShellRuntime = { build: { packageName: "com.brevanta.all", version: "4.0.0" }, browser: { open } };
  window.ZELTO = {
    ___: { t: (key: string) => key, locale: () => "en" },
    store: { dispatch },
    appRouter: { navigate },
  } as unknown as Zelto;
  window.openingUrlCache = undefined;
});

/**
 * The handler waits 10 ms, and a hand-off set up inside it waits another 10; advancing by 500 runs
 * both before the test looks at the result.
 */
function follow(link: string): void {
  window.handleOpenURL(link);
  vi.advanceTimersByTime(500);
}

/**
 * Same host as in `keys` but other keys (k0 and s0 against k1 and s1), so a link with `keys`
 * counts as another session.
 */
function signedIn(): void {
  setCookie("session_key", "k0");
  setCookie("shared_key", "s0");
  setMainDomain("acme.test");
}

const stored = () => [getCookie("session_key"), getCookie("shared_key"), getCookie("main_domain")];

describe("a link of the app's scheme", () => {
  it("signs in with its keys and keeps its path", () => {
    // Cutting "combrevantaall:/" leaves one of the two slashes, which makes the rest a path:
    // "/loops/5/posts?…".
    follow(`combrevantaall://loops/5/posts?${keys}`);
    expect(stored()).toEqual(["k1", "s1", "https://acme.test"]);
    expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({ type: "LOGIN_SUCCESS", loggedIn: true }));
    expect(window.openingUrlCache).toBe(`/loops/5/posts?${keys}`);
  });

  it("moves a running shell when it has no keys of its own", () => {
    signedIn();
    follow("combrevantaall://posts/12");
    expect(navigate).toHaveBeenCalledWith("/posts/12", { trigger: true });
  });

  it("never fills up half a session from what is stored", () => {
    signedIn();
    // One key is enough to make the link's session the one in use. Its shared key is missing, so
    // nothing is stored, and the error text is reported with "+" read as a space.
    follow("combrevantaall://x?session_key=k1&error_msg=Not+today");
    expect(stored()).toEqual(["k0", "s0", "https://acme.test"]);
    expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({ type: "LOGIN_ERROR", errorMsg: "Not today" }));
  });

  it("asks before it puts somebody else in the member's place", () => {
    document.body.innerHTML = `<div id="confirmModal"></div><div id="confirmMsg"><input id="confirmInput"><button id="confirmYes"></button><button id="confirmNo"></button></div>`;
    signedIn();
    follow(`combrevantaall://x?${keys}`);
    // Nothing may change while the question is still open.
    expect(stored()).toEqual(["k0", "s0", "https://acme.test"]);
    document.getElementById("confirmNo")?.click();
    expect(stored()).toEqual(["k0", "s0", "https://acme.test"]);
    // A refusal stores nothing, so the same link still differs from the stored session and asks
    // again.
    follow(`combrevantaall://x?${keys}`);
    document.getElementById("confirmYes")?.click();
    expect(stored()).toEqual(["k1", "s1", "https://acme.test"]);
  });

  it("is ignored when the scheme is another app's", () => {
    follow(`comother://x?${keys}`);
    expect([...stored(), window.openingUrlCache]).toEqual([false, false, false, undefined]);
  });
});

describe("a single sign-on hand-off", () => {
  // The first address has the host of the stored main domain and gets the member's key appended.
  // The others fail on another host, on plain http while the main domain is https, and on a scheme
  // that is neither.
  it.each([
    ["https://acme.test/sso?a=1", "https://acme.test/sso?a=1&shared_key=s0"],
    ["https://evil.test/sso", undefined],
    ["http://acme.test/sso", undefined],
    ["javascript:alert(1)", undefined],
  ])("to %s opens %s", (address, opened) => {
    signedIn();
    follow(`combrevantaall://x?tmpSsoRedirect=${encodeURIComponent(address)}`);
    // Without a call the optional chain yields undefined, which is how the table marks an address
    // that must not open.
    expect(open.mock.calls[0]?.[0]).toBe(opened);
  });

  it("does not lead to a host that the link itself names while other keys are used", () => {
    signedIn();
    // A main address without a key does not make this a session of the link, so the target is
    // compared with the stored acme.test.
    follow("combrevantaall://x?zelMainUrl=evil.test&tmpSsoRedirect=https%3A%2F%2Fevil.test%2F");
    expect(open).not.toHaveBeenCalled();
  });
});

it.each([
  ["a?x=1;y", "x", "1"],
  ["a?x=&x=2", "x", "2"],
  ["a?xx=1&x=b%20c+d#z", "x", "b c d"],
  ["a?x=", "x", null],
])("getURLParameter(%s, %s) is %j", (url, name, value) => expect(getURLParameter(url, name)).toBe(value));
