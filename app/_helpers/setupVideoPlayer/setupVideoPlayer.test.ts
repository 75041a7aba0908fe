// @vitest-environment jsdom
import { flags } from "app/_helpers/y/platform";
import jQuery from "jquery";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { setupVideoPlayer } from ".";
import { startPlayer } from "./player";

// Vitest moves this call above the imports, so the real player is not loaded and its starts can be
// counted.
vi.mock("./player", () => ({ startPlayer: vi.fn() }));

const open = vi.fn();

// The element must be empty, because a place that has content is passed over.
beforeEach(() => {
  vi.stubGlobal("ZELTO", { appSettings: { cdn_url: "https://cdn.test", domain_name: "acme.test" } });
  document.body.innerHTML = '<div id="vid7"></div>';
});

// The flag and the phone's runtime are shared by all tests here, so a phone set up in one would
// otherwise still be there in the next.
afterEach(() => {
  flags.isNative = false;
  window.phoneShellRuntime = undefined;
  vi.clearAllMocks();
});

/**
 * Without a version the whole build entry is left out, and the code falls back to "1.0.0", which
 * counts as too old.
 */
function inPhone(platform: string, version?: string): void {
  const device = { platform, version: "17", uuid: "1", model: "1" };
  const build = version === undefined ? {} : { build: { packageName: "a", version } };
  window.phoneShellRuntime = { device, ...build, browser: { open } };
  flags.isNative = true;
}

const setup = () => setupVideoPlayer(7, "pics/a.jpg", "/a.mp4", undefined, {});

// "10.0.0" shows that versions are compared as numbers: as text it would come before "4.0.0".
// "3.9-beta" does not count as older, so it gets the player.
it.each([
  ["iOS", "3.9.2", true],
  ["iOS", undefined, true],
  ["iOS", "4.0.0", false],
  ["iOS", "10.0.0", false],
  ["iOS", "3.9-beta", false],
  ["Android", "3.9.2", false],
])("opens films outside where the app is too old to play them: %s %s", (platform, version, isOutside) => {
  inPhone(platform, version);
  setup();
  jQuery("#vid7anker").trigger("tap");
  expect(open).toHaveBeenCalledTimes(isOutside ? 1 : 0);
  if (isOutside) expect(open.mock.lastCall?.[0]).toBe("https://acme.test/views?mobile_video=7");
  expect(document.querySelectorAll("video")).toHaveLength(isOutside ? 0 : 1);
});

// The first call fills the place, so the second finds no empty one. The player starts only after
// an import, hence the wait.
it("puts one player into each place, and none where the post is gone", async () => {
  setup();
  setup();
  await vi.waitFor(() => expect(startPlayer).toHaveBeenCalledTimes(1));
  expect(document.querySelectorAll("video")).toHaveLength(1);
  document.body.innerHTML = "";
  setup();
  expect(document.querySelectorAll("video")).toHaveLength(0);
});
