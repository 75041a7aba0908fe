// @vitest-environment jsdom
import { hooks } from "app/_classes/Hooks";
import { Folders } from "app/_collections/Folders";
import { Loops } from "app/_collections/Loops";
import { history } from "app/_helpers/DataLayerOverride";
import { flags } from "app/_helpers/y/platform";
import { getFromTempStore } from "app/_helpers/y/session";
import jQuery from "jquery";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { AppRouter } from ".";

/**
 * Checks how AppRouter turns addresses into route events, names the current route, steps back and
 * moves between places. A test gets a new router and a ZELTO whose screens are recording proxies;
 * what those are asked to do lands in this one array, in order. start() sets the address and then
 * starts the history, which opens the first screen. History, hooks and flags are shared by the
 * whole module, so afterEach puts them back.
 */
const calls: [name: string, ...values: unknown[]][] = [];
/** A screen of the frame that records its calls. */
const screen = (name: string) =>
  new Proxy(
    {},
    {
      // Reading any member yields a function, so a screen needs no list of its methods:
      // postList.newList(0, false, false) is recorded as ["postList.newList", 0, false, false].
      // The result is the array's new length, not anything a screen would answer.
      get:
        (_, member) =>
        (...values: unknown[]) =>
          calls.push([`${name}.${String(member)}`, ...values]),
    },
  );

let router: AppRouter;

/** Starts the client at an address. */
function start(address: string, pushState = true): void {
  // The address has to be in place first, because starting the history already opens the route
  // found there.
  window.history.replaceState(null, "", address);
  history.start({ root: "", pushState });
}

beforeEach(() => {
  document.body.innerHTML = "";
  vi.spyOn(jQuery, "ajax").mockReturnValue({ abort: () => {} } as JQuery.jqXHR);
  window.ZELTO = {
    ___: { t: (key: string) => `«${key}»` },
    appSettings: { app_name: "Acme" },
    store: { dispatch() {} },
    loops: new Loops(),
    folders: new Folders(),
    ...Object.fromEntries(
      ["subHeader", "routeTweens", "tweens", "postList", "postListView", "searchView", "homeView"].map((name) => [
        name,
        screen(name),
      ]),
    ),
  } as unknown as Zelto;
  router = new AppRouter();
  ZELTO.appRouter = router;
  // Emptied in place, since the proxies hold this same array. It comes after the router is built,
  // so calls made during construction don't count.
  calls.length = 0;
});

afterEach(() => {
  history.stop();
  // The list belongs to the shared history, so routes of an earlier test's router would otherwise
  // still be in it for the next one.
  history.handlers.length = 0;
  router.off();
  hooks.off();
  hooks.lastRoute = "";
  flags.isNative = false;
  vi.useRealTimers();
});

describe("an address", () => {
  // Rows hold an address, its route and the values passed. The first matching pattern wins:
  // "loops/5/posts/123" fits "loops/:loopId/posts*queryString" before the pattern with a post id,
  // so it gives tabView with "/123". A number drops the text after it ("12-sales-team" gives
  // "12"), an empty value becomes null, and the last value stays encoded.
  it.each([
    ["", "home", []],
    ["summary", "home", ["mmary"]],
    ["error?retry=2", "home", ["?retry=2"]],
    ["loops/12-sales-team", "loopDetailsView", ["12"]],
    ["loops/12-sales-team/posts", "loopListView", ["12"]],
    ["loops/5/posts/123", "tabView", ["5", "/123"]],
    ["loops/5/posts?tab=a%20b", "tabView", ["5", "?tab=a%20b"]],
    ["loops/abc/posts", "loops", ["/abc/posts"]],
    ["loops/5/members?q=", "membersList", ["5", "?q="]],
    ["posts/345-quarterly-report", "viewPost", ["345"]],
    ["posts/abc", "drafts", ["/abc"]],
    ["archived/5", "archivedList", ["5", null]],
    ["search", "searchResults", [null]],
    ["search?q=100%", "searchResults", ["?q=100%"]],
    ["searchSplash", "searchSplash", []],
    ["searchSplash?tab=1", "searchResults", ["Splash?tab=1"]],
    ["users/0/search", "usersSearch", [null]],
    ["membermanagement", "memberManagementView", []],
    ["membermanagement?x=1", "memberManagementView", ["?x=1"]],
    ["tasks?x=1", "error404", ["tasks?x=1"]],
    ["rooms/4/chat", "chatPage", ["4"]],
    ["rooms/abc/chat", "roomCreator", ["/abc/chat"]],
    ["routeLink7/0/plugins/0", "plugins", ["routeLink7", "0", "0", null]],
    ["100%/0/plugins/", "plugins", ["100%", "0", null, null]],
    ["nothing/here", "error404", ["nothing/here"]],
  ])("%j is the route %s", (address, route, values) => {
    // Another address than those in the table, so that navigating is a real change even for "".
    // The listener is added afterwards and misses this first route.
    start("/calendar");
    const heard = vi.fn();
    router.on("route", heard);
    router.navigate(address, { trigger: true });
    expect(heard).toHaveBeenCalledWith(route, values);
  });

  it("is announced in one order, and a screen that a handler opens is complete before the handler goes on", () => {
    start("/");
    const heard: string[] = [];
    hooks.on("all", (name) => heard.push(name));
    router.on("route:error404", () => {
      router.navigate("/", { trigger: true, replace: true });
      heard.push("error404 goes on");
    });
    router.on("all", (name) => heard.push(`all ${name}`));
    router.on("route", (name) => heard.push(`route ${name}`));
    router.navigate("/nothing", { trigger: true });
    // The handler of route:error404 navigates while its own event is still running, so everything
    // about home stands before "error404 goes on". For one event, handlers of its name run before
    // those of "all": hence "route home" before "all route".
    expect(heard).toEqual([
      "leave:home",
      "enter:error404",
      "leave:error404",
      "enter:home",
      "all route:home",
      "route home",
      "all route",
      "error404 goes on",
      "all route:error404",
      "route error404",
      "all route",
    ]);
  });
});

it("an alias shows another address's screen and comes before all other routes", () => {
  start("/");
  const load = vi.fn();
  router.on("route:plugins", load);
  // The part in parentheses is optional, so the alias also fits without a query. Without the
  // alias, "posts*queryString" would take this address as drafts. The handler gets the values of
  // the target address, while the address bar keeps the alias and its query.
  router.registerAlias("posts/Time-Sheets(?*query)", "/routeLink7/0/plugins/0");
  router.navigate("posts/Time-Sheets?week=3", { trigger: true });
  expect(load).toHaveBeenCalledWith("routeLink7", "0", "0", null);
  expect(location.pathname + location.search).toBe("/posts/Time-Sheets?week=3");
  expect(hooks.lastRoute).toBe("plugins");
});

it("names the current route, whatever plug-ins made of it", () => {
  start("/loops/5/posts?tab=events");
  expect(router.current()).toEqual({
    route: "tabView",
    fragment: "loops/5/posts?tab=events",
    params: ["5", "?tab=events"],
  });
});

describe("a wait for the next change", () => {
  it("ends with another address, not with the same one", () => {
    start("/tasks");
    const moved = vi.fn();
    const anything = vi.fn();
    router.onNextChange(moved);
    router.onNextChange(anything, true);
    router.navigate("/tasks", { trigger: true });
    // Opening the same address again ends only the wait that was registered with true.
    expect([moved, anything].map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
    router.navigate("/calendar", true);
    router.navigate("/tasks", true);
    // Both waits end once: the first at /calendar, and the return to /tasks calls neither again.
    expect([moved, anything].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  });

  it("ends when the search opens", () => {
    start("/tasks");
    const moved = vi.fn();
    router.onNextChange(moved);
    router.trigger("searchOpen");
    expect(moved).toHaveBeenCalledOnce();
  });
});

describe("in a shell", () => {
  // Runs after the outer beforeEach, so the router is built before the flag is set.
  beforeEach(() => {
    flags.isNative = true;
  });

  it("the start page can name the screen to open", () => {
    const heard = vi.fn();
    router.on("route", heard);
    // The text after "?" decodes to /loops/5/posts. Only that screen is announced, not the start
    // page, whose address is stored without the query.
    start("/#index.html?%2Floops%2F5%2Fposts", false);
    expect(heard.mock.calls).toEqual([["loopListView", ["5"]]]);
    expect(location.hash).toBe("#loops/5/posts");
    expect(getFromTempStore("brevantaNativeHome")).toBe(`${location.origin}/#index.html`);
  });

  it("parameters stand behind the #", () => {
    // The q before the "#" is ignored. Values are cut at "&" before decoding, so %26 survives as
    // part of "a b&c"; a missing parameter gives "".
    start("/?q=page#search?q=a+b%26c&x=1", false);
    expect(["q", "x", "form_id_i"].map((name) => router.getParameterByName(name))).toEqual(["a b&c", "1", ""]);
  });
});

// A broken escape such as "100%" comes back unchanged. The name must follow "?" or "&" and match
// in case, so neither xq nor Q counts as q.
it.each([
  ["?q=a+b%26c&x=1", "a b&c"],
  ["?x=1&q=100%", "100%"],
  ["?xq=1&Q=2", ""],
  ["", ""],
])("the parameter q of %j is %j", (query, value) => {
  start(`/search${query}`);
  expect(router.getParameterByName("q")).toBe(value);
});

it("writes the title as text", () => {
  router.setTitle("Q&amp;A <b>");
  expect(document.title).toBe("Q&A <b> - Acme");
  router.setTitle("");
  expect(document.title).toBe("Acme");
});

it("steps back on phones: post, list, menu, out; the header's control never leaves", () => {
  window.zelBridge = screen("zelBridge") as typeof window.zelBridge;
  const store = { getState: () => ({ search: { showTray: false } }) };
  // Plain objects here, because any member of a recording screen reads as a function and so counts
  // as true.
  Object.assign(ZELTO, { postEditView: {}, searchView: {}, store });
  const { device } = flags;
  const step = (level: number, fromHeader: boolean) => {
    router.navLevel = level;
    router.navBackHandler(fromHeader);
  };
  step(2, false);
  flags.device = "MOBILE";
  for (const level of [2, 1, 0]) step(level, false);
  step(0, true);
  // afterEach doesn't reset the device, so it is restored here, before the expectation can fail.
  flags.device = device;
  // The first step, taken before the device is MOBILE, records nothing. Levels 2, 1 and 0 give the
  // next three calls, and the header at level 0 gives the last.
  expect(calls.flat()).toEqual(["tweens.onList", "tweens.onNav", "zelBridge.exitTheApp", "tweens.onList"]);
});

describe("a place", () => {
  const lists = () => calls.filter(([name]) => name === "postList.newList").map(([, ...values]) => values);

  // Rows hold the target, the currentLoop expected afterwards and the values for newList, or
  // undefined if no list is loaded. The router starts at 7, so "profile" shows a place that leaves
  // currentLoop alone.
  it.each<[string | number, string | number, (string | number | false)[] | undefined]>([
    [0, 0, [0, false, false]],
    ["notifications", "notifications", ["notifications", false, false]],
    ["mytraining", "training", ["training", false, false]],
    ["12", "12", ["12", false, false]],
    ["loops", -1, undefined],
    ["profile", 7, undefined],
  ])("%j leaves the frame at %j", (target, current, list) => {
    router.currentLoop = 7;
    router.moveToLoop(target);
    expect([router.currentLoop, lists()]).toEqual([current, list ? [list] : []]);
  });

  it("loads a room once, home and what is forced every time", () => {
    const switched = vi.fn();
    ZELTO.loops.on("switched", switched);
    ZELTO.loops.reset([{ loop_id: 12, name: "Sales", folders: [{ folder_id: 1201, loop_id: 12 }] }]);
    router.moveToLoop(12, 1201);
    expect([router.currentLoopName, router.currentFolder, ZELTO.folders.pluck("folder_id")]).toEqual([
      "Sales",
      1201,
      [1201],
    ]);
    router.moveToLoop("12");
    // 12 and "12" are the same room, so there is no second "switched", yet the folder still goes
    // back to 0.
    expect([switched.mock.calls, router.currentFolder]).toEqual([[[12]], 0]);
    router.moveToLoop("12", false, true);
    router.moveToLoop(0);
    router.moveToLoop(0);
    expect(switched.mock.calls.flat()).toEqual([12, "12", 0, 0]);
    // All five moves load the list, although only four of them announced a switch.
    expect(lists()).toHaveLength(5);
  });

  it("a search keeps its words and is forgotten by the next place", () => {
    document.body.innerHTML = '<input id="searchInput" />';
    start("/search?q=sales&form_id_i=4");
    const heard: unknown[] = [];
    hooks.on("all", (name, ...values) => heard.push([name, ...values]));
    router.moveToLoop("searchResults");
    expect([router.lastSearchQ, router.lastSearchParams]).toEqual(["sales", "?q=sales&form_id_i=4"]);
    expect(jQuery("#searchInput").val()).toBe("sales");
    expect(lists()).toEqual([["searchResults", false, "&q=sales&form_id_i=4"]]);
    router.lastFileHighlights = { 345: {} };
    router.moveToLoop("searchResults");
    router.moveToLoop("drafts");
    router.moveToLoop("bookmarks");
    const set = ["searchQSet:searchResults", "searchResults", "&q=sales&form_id_i=4"];
    const cleared = ["searchQCleared:searchResults", "searchResults"];
    // Opening the search again first clears the old words and then sets them anew. Leaving for
    // drafts clears them once more, and bookmarks has nothing left to clear.
    expect(heard).toEqual([set, cleared, set, cleared]);
    expect(router.lastFileHighlights).toEqual({});
  });

  // 800 is the last width that shows the button.
  it.each([
    [800, "inline"],
    [801, "none"],
  ])("%d px wide, training has its more button: %s", (width, display) => {
    document.body.innerHTML = '<i id="altSubHeaderMore"></i>';
    vi.stubGlobal("innerWidth", width);
    router.moveToLoop("training");
    expect(document.getElementById("altSubHeaderMore")?.style.display).toBe(display);
    vi.unstubAllGlobals();
  });
});
