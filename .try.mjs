/*
 * Serves the built client and opens it in Chromium, signed in as a chosen user. Importing starts
 * both; a script calls `end` last to stop them.
 */
import { chromium } from "@playwright/test";
import { preview } from "vite";
import { findChromium } from "./scripts/browsers.js";

const origin = "http://localhost:6300";
/**
 * With `strictPort` a taken port is an error; a server on another port would not match `origin`.
 */
const server = await preview({ preview: { port: 6300, strictPort: true }, logLevel: "error" });
export const browser = await chromium.launch({ executablePath: findChromium() });
export async function open(alias, width, address = "/menuEditor") {
  const context = await browser.newContext({ viewport: { width, height: width === 400 ? 800 : 900 } });
  const page = await context.newPage();
  page.on("pageerror", (e) => console.error("PAGEERR", e.message));
  page.on("console", (m) => m.type() === "error" && console.error("CONSOLE", m.text(), m.location().url));
  const keys = await (
    await fetch(`${origin}/__test/session`, { method: "POST", body: JSON.stringify({ user: alias }) })
  ).json();
  // Storage belongs to an origin, so a page of this origin has to be open before the session's
  // keys can be written. The client then finds them when it starts.
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((e) => Object.assign(localStorage, e), keys);
  await page.goto(origin + address);
  await page.waitForFunction(() => window.ZELTO?.y?.isRun, null, { timeout: 60000 });
  return page;
}
export async function end() {
  await browser.close();
  await server.close();
  process.exit(0);
}
