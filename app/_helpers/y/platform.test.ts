// @vitest-environment jsdom
import { describe, expect, it } from "vitest";
import { describeBrowser } from "../browserInfo";
import { deviceOfAgent } from "./deviceOfAgent";
import { compareVersionNumbers } from "./platform";

/**
 * The iPhone and iPad strings also contain "Mac OS X", yet have to be told apart from the Mac. Of
 * the two Android strings, just the phone's contains "Mobile".
 */
const agents = {
  iphone:
    "Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 Version/17.4 Mobile/15E148 Safari/604.1",
  ipad: "Mozilla/5.0 (iPad; CPU OS 12_2 like Mac OS X) AppleWebKit/605.1.15 Version/12.1 Mobile/15E148 Safari/604.1",
  pixel: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/124.0.0.0 Mobile Safari/537.36",
  androidTablet: "Mozilla/5.0 (Linux; Android 13; SM-X700) AppleWebKit/537.36 Chrome/124.0.0.0 Safari/537.36",
  mac: "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 Chrome/124.0.0.0 Safari/537.36",
  windows: "Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 Chrome/124.0.0.0 Safari/537.36",
};

describe("what the user agent says", () => {
  // The system names matter beyond this test: platform.ts looks them up in systemTypes, and a name
  // without an entry there, such as "Windows", becomes WINDOWS.
  it.each([
    ["iphone", "MOBILE", "iOS"],
    ["ipad", "TABLET", "iOS"],
    ["pixel", "MOBILE", "Android"],
    ["androidTablet", "TABLET", "Android"],
    ["mac", "DESKTOP", "Mac OS X"],
    ["windows", "DESKTOP", "Windows"],
  ] as const)("%s is a %s with %s", (agent, device, os) => {
    expect([deviceOfAgent(agents[agent]), describeBrowser(agents[agent]).os]).toEqual([device, os]);
  });
});

describe("compareVersionNumbers", () => {
  // Parts are compared as numbers, so 10 is above 9. When all shared parts are equal, the longer
  // version is newer even if the extra part is zero: "4.0" against "4.0.0" gives -1.
  it.each([
    ["4.0.0", "4.0.0", 0],
    ["3.9.9", "4.0.0", -1],
    ["4.0.1", "4.0", 1],
    ["4.0", "4.0.1", -1],
    ["4.0", "4.0.0", -1],
    ["4.10.0", "4.9.0", 1],
    ["10.0.0", "9.0.0", 1],
    ["1.0a", "1.0", Number.NaN],
  ])("%s against %s gives %d", (a, b, result) => {
    // toBe compares with Object.is, so an expected NaN matches NaN, which === would not.
    expect(compareVersionNumbers(a, b)).toBe(result);
  });
});
