import { fileURLToPath } from "node:url";
import { defineConfig, type PlaywrightTestOptions, type PlaywrightWorkerOptions } from "@playwright/test";
import { launchChromium } from "./scripts/browsers.js";

type Browser = Partial<PlaywrightTestOptions & PlaywrightWorkerOptions>;

const chromium: Browser = {
  // Without this, tabs that are opened with Ctrl crash in the browser's shell without a window. It changes the order in
  // which a page ends, so journeys of what is written do without it: see `membersBrowser`.
  launchOptions: launchChromium("--enable-features=RenderDocument:level/crashed-frame"),
};

/** An ordinary Firefox, as members have it. */
const firefox: Browser = {
  browserName: "firefox",
  channel: "moz-firefox",

  launchOptions: {
    executablePath: fileURLToPath(new URL("scripts/firefox.js", import.meta.url)),
    firefoxUserPrefs: {
      // Without a window Firefox finds no mouse.
      "ui.primaryPointerCapabilities": 6,
      "ui.allPointerCapabilities": 6,
      "ui.useOverlayScrollbars": 1,
      // Firefox shows documents in a page of its own, which journeys would search as well.
      "pdfjs.disabled": true,
      // Otherwise Firefox asks the member each time the clipboard is read.
      "dom.events.testing.asyncClipboard": true,
    },
  },
};

const isInFirefox = process.env.BROWSER === "firefox";
// Everything takes longer in Firefox, and where code and answers come late.
const isSlow = Boolean(process.env.LATENESS) || isInFirefox;
// Nobody watches the journeys there, so a slow moment of the machine must not count as a fault.
const isUnwatched = Boolean(process.env.CI);

export default defineConfig({
  testDir: "e2e",
  testMatch: "**/*.spec.ts",
  outputDir: "test-results/journeys",
  fullyParallel: true,
  workers: 4,
  timeout: isSlow || isUnwatched ? 90_000 : 30_000,
  expect: { timeout: isSlow || isUnwatched ? 15_000 : 5_000 },
  forbidOnly: Boolean(process.env.CI),
  // A machine that does much else at the time may be too slow for a journey once.
  retries: isUnwatched || isInFirefox ? 1 : 0,
  use: {
    viewport: { width: 1300, height: 800 },
    screenshot: "only-on-failure",
    trace: "retain-on-failure",
    ...(isInFirefox ? firefox : chromium),
  },
});
