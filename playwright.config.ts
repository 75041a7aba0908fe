import { fileURLToPath } from "node:url";
import { defineConfig, type PlaywrightTestOptions, type PlaywrightWorkerOptions } from "@playwright/test";
import { findChromium } from "./scripts/browsers.js";

type Browser = Partial<PlaywrightTestOptions & PlaywrightWorkerOptions>;

const chromium: Browser = {
  launchOptions: {
    executablePath: findChromium(),
    args: [
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
      // Without it a tab that Ctrl opens crashes in the browser's shell without a window.
      "--enable-features=RenderDocument:level/crashed-frame",
    ],
  },
};

/** An ordinary Firefox, as members have it. */
const firefox: Browser = {
  browserName: "firefox",
  channel: "moz-firefox",

  launchOptions: {
    executablePath: fileURLToPath(new URL("scripts/firefox.js", import.meta.url)),
    firefoxUserPrefs: {
      // Without a window it knows of no mouse.
      "ui.primaryPointerCapabilities": 6,
      "ui.allPointerCapabilities": 6,
      "ui.useOverlayScrollbars": 1,
      // Its viewer is a page of its own, which journeys would look at as well.
      "pdfjs.disabled": true,
      // Else it would ask the member at each look into the clipboard.
      "dom.events.testing.asyncClipboard": true,
    },
  },
};

const isInFirefox = process.env.BROWSER === "firefox";
// With code and answers that come late all takes longer, and so it does in Firefox.
const isSlow = Boolean(process.env.LATENESS) || isInFirefox;

export default defineConfig({
  testDir: "e2e",
  testMatch: "**/*.spec.ts",
  outputDir: "test-results/journeys",
  fullyParallel: true,
  workers: 4,
  timeout: isSlow ? 90_000 : 30_000,
  expect: { timeout: isSlow ? 15_000 : 5_000 },
  forbidOnly: Boolean(process.env.CI),
  // A machine that does much else at the time may be too slow for a journey once.
  retries: process.env.CI || isInFirefox ? 1 : 0,
  use: {
    viewport: { width: 1300, height: 800 },
    screenshot: "only-on-failure",
    trace: "retain-on-failure",
    ...(isInFirefox ? firefox : chromium),
  },
});
