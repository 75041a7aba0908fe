import { execFileSync, spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { delimiter, join } from "node:path";
import { chromium } from "@playwright/test";

/** The shell comes first: it draws pages only, and journeys take half the time. */
const names = [
  "chromium-headless-shell",
  "chromium",
  "chromium-browser",
  "google-chrome-stable",
  "google-chrome",
  "chrome",
];

const onPath = (names) =>
  (process.env.PATH ?? "")
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find((path) => existsSync(path));

/** The Firefox that FIREFOX names, or one on the PATH. */
export const findFirefox = () => process.env.FIREFOX ?? onPath(["firefox-esr", "firefox"]);

/** The browser to test with: the one that CHROMIUM names, one on the PATH, or Playwright's own. */
export function findChromium() {
  return [process.env.CHROMIUM, onPath(names), chromium.executablePath()].find((path) => path && existsSync(path));
}

/** How Chromium starts for journeys: as members have it, apart from what it would fetch for itself. */
export const launchChromium = (...more) => ({
  executablePath: findChromium(),
  args: ["--disable-background-networking", "--disable-component-update", "--disable-sync", ...more],
});

function succeeds(command, parameters) {
  return spawnSync(command, parameters, { stdio: "inherit" }).status === 0;
}

/** Where there is none, Playwright's installer brings one, else the system's package manager. */
export function ensureChromium() {
  if (findChromium()) return;
  console.log("No Chromium found: installing one.");
  if (succeeds("npx", ["playwright", "install", "chromium"])) return;
  if (process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    execFileSync("apt-get", ["update"], { stdio: "inherit" });
    if (["chromium-headless-shell", "chromium"].some((name) => succeeds("apt-get", ["install", "-y", name]))) return;
  }
  throw new Error("Install Chromium, or name one: CHROMIUM=/path/to/chromium npm test");
}
