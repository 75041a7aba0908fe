// @vitest-environment jsdom
import type { PhoneShellRuntime } from "app/_helpers/phoneShell";
import { flags } from "app/_helpers/y/platform";
import { beforeEach, expect, test, vi } from "vitest";
import { PluginNavLink } from "./PluginNavLink";
import { yframe } from "./yframe";

const open = vi.fn();
const openView = vi.fn();
const writeToLocalAndLaunchFile = vi.fn();

/** A phone with a plug-in's page in a frame. */
beforeEach(() => {
  vi.clearAllMocks();
  document.body.innerHTML = "<iframe></iframe>";
  // Requests are answered with an empty JSON object, so no test reaches a network.
  vi.stubGlobal("fetch", async () => new Response("{}"));
  window.phoneShellRuntime = { browser: { open } } as PhoneShellRuntime;
  // `flags` is one object shared by the tests. Two of them change it, so it is set again before
  // each.
  Object.assign(flags, { isNative: true, device: "MOBILE" });
  Object.assign(window, { zelBridge: { writeToLocalAndLaunchFile } });
  const nothing = () => {};
  // Made anew each time, so that a plug-in registered in one test is unknown in the next.
  // `plugins` is left out on purpose: a test below checks that it stays undefined.
  window.ZELTO = {
    appView: { navView: { defaultItems: [], myPlugins: [] } },
    appRouter: { registerAlias: nothing, setTitle: nothing },
    tweens: { navSelectMoveTo: nothing, navCollapse: nothing, onList: nothing },
    wideScreenView: { openView },
    navPlugins: {},
  } as unknown as Zelto;
});

/**
 * Calls the handler directly, so `init` is not needed and an error reaches the test. The default
 * source is looked up at each call, because the setup replaces the frame.
 */
function send(data: unknown, source = document.querySelector("iframe")?.contentWindow): void {
  yframe.handleMessage(new MessageEvent("message", { data, source: source ?? null }));
}

test("a phone shows links in its own browser, and opens files in the app for them", () => {
  send({ action: "openInAppBrowser", href: "https://a.test/" });
  send({ action: "openInAppBrowser", href: "https://b.test/", target: "_blank" });
  // In the app's own window the page would replace the app.
  send({ action: "openInAppBrowser", href: "https://c.test/", target: "_self" });
  // The first message names no target and gets the handler's default, `_system`. `_blank` passes
  // unchanged only because the flags say native.
  expect(open.mock.calls.map(([address, target]) => [address, target])).toEqual([
    ["https://a.test/", "_system"],
    ["https://b.test/", "_blank"],
    ["https://c.test/", flags.blank],
  ]);
  const arraybuffer = new ArrayBuffer(1);
  send({ action: "openSystemFile", arraybuffer, type: "text/html", file_name: "../../hours.html" });
  send({ action: "openSystemFile", arraybuffer, type: "text/html", file_name: "a/.." });
  // Only the last part of a path is kept as the name. "a/.." leaves no usable one, so a name is
  // made up. On a native device the bridge takes the file before its type is looked at, so even a
  // page is not downloaded through a link.
  expect(writeToLocalAndLaunchFile.mock.calls.map(([, type, name]) => [type, name])).toEqual([
    ["text/html", "hours.html"],
    ["text/html", expect.stringMatching(/^file\d+$/)],
  ]);
});

// `null` also has the type "object" and needs its own check. `toString` is inherited by the table
// of actions, so only the test for own members keeps it from being called.
test.each([null, "openInAppBrowser", { action: "toString" }, {}])("%j asks for nothing", (data) => {
  expect(() => send(data)).not.toThrow();
});

test("only the page's own frames are heard", () => {
  send({ action: "openInAppBrowser", href: "https://a.test/" }, window);
  expect(open).not.toHaveBeenCalled();
});

// The last two columns are the addresses given to the phone's browser and to the wide view;
// undefined means not called. Only "system" on a phone leaves the app.
test.each([
  ["MOBILE", "system", "https://a.test/?x=1", undefined],
  ["MOBILE", "", undefined, "https://a.test/?x=1"],
  ["DESKTOP", "system", undefined, "https://a.test/?x=1"],
] as const)("on %s a plug-in of the mobile type %j", (device, mobileType, outside, inside) => {
  flags.device = device;
  new PluginNavLink({ id: "pl7", title: "Hours", url: "https://a.test/?x=1", mobileType });
  const link = ZELTO.plugins?.routeLinkpl7 as { load(rest: string): void } | undefined;
  link?.load("");
  expect([open.mock.calls[0]?.[0], openView.mock.calls[0]?.[0]]).toEqual([outside, inside]);
});

test("a plug-in without a title has no place in the app", () => {
  new PluginNavLink({ id: "pl7" });
  expect([ZELTO.navPlugins, ZELTO.plugins]).toEqual([{}, undefined]);
});

// The link is always made for pl7. A message from pl9 finds no link, and so no permission.
test.each([
  ["pl7", ["changeHash"], 1],
  ["pl7", [], 0],
  ["pl9", ["changeHash"], 0],
])("a page of %s changes the address where its link allows %j", (plugin, bridgeAllowed, times) => {
  // The action does nothing in the shells, so the native phone of the setup is switched off.
  flags.isNative = false;
  const navigate = vi.fn();
  Object.assign(ZELTO.appRouter, { navigate });
  new PluginNavLink({ id: "pl7", title: "Hours", bridgeAllowed });
  send({ action: "changeHash", value: "tab2", plugin });
  expect(navigate).toHaveBeenCalledTimes(times);
});
