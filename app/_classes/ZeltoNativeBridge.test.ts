// @vitest-environment jsdom
import { flags } from "app/_helpers/y/platform";
import { clearCookies, getCookie, setMainDomain } from "app/_helpers/y/session";
import jQuery from "jquery";
import { beforeEach, describe, expect, it, vi } from "vitest";
import "app/_classes/zelBridge";
import "app/_helpers/DomLibrarySetup/requests";
import { checkAndFixZel2Storage, toggleTabletAndMobile, ZeltoNativeBridge } from "./ZeltoNativeBridge";

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  // The fixtures share one jsdom window, so a domain or key left by one test would change what the
  // next one reads.
  clearCookies(["shared_key", "session_key", "main_domain"]);
  window.phoneShellRuntime = { platform: "ios" };
  window.ZELTO = {} as Zelto;
});

describe("what an older phone app left", () => {
  it("is read once, and unreadable parts stay as they are", () => {
    // `"a+b"` with its marks parses to a+b and is written back. `"broken` has a mark but fails to
    // parse, so the stored text is left alone.
    Object.assign(localStorage, { zelMainUrl: '"acme.test"', shared_key: '"a+b"', session_key: '"broken' });
    checkAndFixZel2Storage();
    expect({ ...localStorage }).toMatchObject({
      main_domain: "https://acme.test",
      zelMainUrl: '"acme.test"',
      shared_key: "a+b",
      session_key: '"broken',
    });
    // The first run noted the old address in zelMainUrlTaken, so the second must leave a domain
    // chosen since then.
    setMainDomain("other.test");
    checkAndFixZel2Storage();
    expect(getCookie("main_domain")).toBe("https://other.test");
  });

  it("is nothing in the newer form, or outside the phone", () => {
    localStorage.zelMainUrl = "acme.test";
    checkAndFixZel2Storage();
    // The address gets its marks only after the shell is gone, so the missing shell alone has to
    // stop the takeover.
    window.phoneShellRuntime = undefined;
    localStorage.zelMainUrl = '"acme.test"';
    checkAndFixZel2Storage();
    expect(getCookie("main_domain")).toBe(false);
  });
});

describe("a request of the DOM library in a shell", () => {
  const open = vi.spyOn(XMLHttpRequest.prototype, "open").mockReturnValue();
  const set = vi.spyOn(XMLHttpRequest.prototype, "setRequestHeader").mockReturnValue();
  vi.spyOn(XMLHttpRequest.prototype, "send").mockReturnValue();
  // Registered once, not before each test: jQuery keeps every prefilter, and a second pass would
  // find the headers of the first and turn Yv from "4" into "3".
  new ZeltoNativeBridge().setupAjaxPrefilter();

  beforeEach(() => {
    vi.clearAllMocks();
    setMainDomain("acme.test");
    Object.assign(localStorage, { shared_key: "s", session_key: "k" });
  });

  const keys = { "x-zelto-shared-key": "s", "x-zelto-session-key": "k" };
  const lastHeaders = () =>
    Object.fromEntries(set.mock.calls.map(([name, value]) => [name.toLowerCase(), String(value)]));

  it.each([
    ["/loops/12", "https://acme.test/loops/12", true],
    ["loops", "https://acme.test/loops", true],
    ["http://elsewhere.test/x", "https://acme.test/http://elsewhere.test/x", true],
    ["https://acme.test/x", "https://acme.test/x", true],
    ["https://elsewhere.test/x", "https://elsewhere.test/x", false],
    ["file:///www/forms.json", "/www/forms.json", true],
  ])("to %s goes to %s, with keys: %s", (url, address, withKeys) => {
    jQuery.ajax({ url });
    expect(open.mock.lastCall?.[1]).toBe(address);
    expect(lastHeaders()).toMatchObject({ "x-brevanta-native": "yes", yv: "4", ...(withKeys && keys) });
    // toMatchObject ignores surplus headers, so the absence of the keys needs its own check.
    expect("x-zelto-shared-key" in lastHeaders()).toBe(withKeys);
  });

  it("says so when it brings a step of its own", () => {
    jQuery.ajax({ url: "/x", beforeSend: () => {} });
    expect(lastHeaders()).toMatchObject({ yv: "3", ...keys });
  });

  it("is not sent while nobody knows the app's address", () => {
    const complete = vi.fn();
    vi.spyOn(window, "location", "get").mockReturnValue({
      protocol: "file:",
      hostname: "",
      origin: "file://",
    } as Location);
    window.phoneShellRuntime = { build: { packageName: "com.brevanta.all", version: "4.0.0" } };
    // Removes the domain that beforeEach has just stored.
    localStorage.clear();
    sessionStorage.clear();
    jQuery.ajax({ url: "/x", complete });
    // The prefilter calls complete itself before it aborts, since jQuery attaches that callback
    // only after the prefilters. Exactly one call shows that the abort adds none.
    expect(complete).toHaveBeenCalledExactlyOnceWith(expect.anything(), "no main domain");
    expect(open).not.toHaveBeenCalled();
  });
});

it.each([
  [800, "MOBILE", "toMobile"],
  [801, "TABLET", "toTablet"],
])("a window of %i px is %s", (width, device, move) => {
  const tweens = { mobileState: false, toMobile: vi.fn(), toTablet: vi.fn() };
  window.innerWidth = width;
  // Without tweens yet, this call must pass without throwing; only the second can reach the mocks.
  toggleTabletAndMobile();
  Object.assign(ZELTO, { tweens });
  toggleTabletAndMobile();
  expect(flags.device).toBe(device);
  // Listing the moves that were called once also proves that the opposite move was not made.
  expect(Object.entries(tweens).filter(([, each]) => vi.isMockFunction(each) && each.mock.calls.length === 1)).toEqual([
    [move, expect.anything()],
  ]);
});
