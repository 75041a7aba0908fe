/** Pictures of addresses as a member sees them: npm run shots -- peter / /loops/12/posts */
import { mkdirSync } from "node:fs";
import { chromium } from "@playwright/test";
import { preview } from "vite";
import { findChromium } from "./browsers.js";

const [alias, ...addresses] = process.argv.slice(2);
if (!alias || addresses.length === 0) {
  console.log("npm run shots -- <member, or - for signed out> <address> …");
  process.exit(2);
}

const port = Number(process.env.PORT ?? 4300);
const origin = `http://localhost:${port}`;
/**
 * The origin is fixed beforehand, so a port in use must end the run instead of moving the server
 * to the next one.
 */
const server = await preview({ preview: { port, strictPort: true }, logLevel: "error" });
const browser = await chromium.launch({ executablePath: findChromium() });
mkdirSync("shots", { recursive: true });

/**
 * Stays empty for "-": nothing is then stored, and the pages open signed out.
 */
const keys = {};
if (alias !== "-") {
  const answer = await fetch(`${origin}/__test/session`, { method: "POST", body: JSON.stringify({ user: alias }) });
  if (!answer.ok) throw new Error(await answer.text());
  Object.assign(keys, await answer.json());
}

for (const width of [400, 800, 1300]) {
  // Each page made this way has a browser context of its own with empty storage, so the keys are
  // written again for every width.
  const page = await browser.newPage({ viewport: { width, height: width === 400 ? 800 : 900 } });
  page.on("pageerror", (error) => console.error(error.message));
  page.on("console", (message) => message.type() === "error" && console.error(message.text()));
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((entries) => Object.assign(localStorage, entries), keys);
  for (const address of addresses) {
    await page.goto(origin + address, { waitUntil: "networkidle" });
    await page.waitForTimeout(400);
    // Each run of other characters becomes one hyphen, and those at the ends go: "/loops/12/posts"
    // at 400 gives "loops-12-posts-400.png". Nothing is left of "/", hence "home".
    const name = `${address.replace(/[^\w]+/g, "-").replace(/^-|-$/g, "") || "home"}-${width}.png`;
    // Takes in the viewport only, not what lies below it.
    await page.screenshot({ path: `shots/${name}` });
    console.log(`shots/${name}`);
  }
  await page.close();
}

await browser.close();
await server.close();
