/*
 * Takes pictures of four screens at three widths with the app's texts made about half as long
 * again, which shows where a layout has no room for longer words. The settings are fetched once
 * from the preview server and their texts lengthened; each page then gets these in place of the
 * served ones.
 */
import { chromium } from "@playwright/test";
import { preview } from "vite";
import { findChromium } from "./browsers.js";

const server = await preview({ preview: { port: 4391, strictPort: true }, logLevel: "error" });
const browser = await chromium.launch({ executablePath: findChromium() });
const origin = "http://localhost:4391";
const keys = await (
  await fetch(`${origin}/__test/session`, { method: "POST", body: JSON.stringify({ user: "peter" }) })
).json();
const settings = await (await fetch(`${origin}/app_settings.json`, { headers: { yv: "4" } })).json();
/**
 * Appends the first half of each text to itself: "Save post" has 9 characters, so 5 more follow,
 * "Save post Save ". Placeholders such as "%{count}" are cut from the added part, so each is still
 * filled in only where it stood. Values that are not strings stay as they are.
 */
const long = Object.fromEntries(
  Object.entries(settings.language_map).map(([k, v]) => [
    k,
    typeof v === "string"
      ? `${v} ${v
          .replace(/%\{[^}]*\}/g, "")
          .slice(0, Math.ceil(v.length / 2))
          .replace(/[{}%|]/g, "")}`
      : v,
  ]),
);
for (const width of [400, 800, 1300]) {
  const page = await browser.newPage({ viewport: { width, height: 800 } });
  page.on("pageerror", (e) => console.log("ERR", e.message));
  // Must be set before the app loads. Only `language_map` is replaced; the rest of the answer is
  // the server's own.
  await page.route("**/app_settings.json", async (route) => {
    const a = await (await route.fetch()).json();
    await route.fulfill({ json: { ...a, language_map: long } });
  });
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((e) => Object.assign(localStorage, e), keys);
  for (const [name, path] of [
    ["home", "/"],
    ["room", "/loops/12/posts"],
    ["inbox", "/notifications"],
    ["subs", "/notifications/?type=subscribed"],
  ]) {
    await page.goto(origin + path, { waitUntil: "networkidle" });
    await page.waitForTimeout(300);
    if (name === "home") {
      await page.locator("#headerAvatar").click();
      await page.waitForTimeout(200);
    }
    await page.screenshot({ path: `/tmp/long-${name}-${width}.png` });
  }
}
await browser.close();
await server.close();
process.exit(0);
