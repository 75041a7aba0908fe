/** What the first screens cost. Build first: npm run build && npm run bench */
import { gzipSync } from "node:zlib";
import { chromium } from "@playwright/test";
import { preview } from "vite";
import { findChromium } from "./chromium.js";

const port = Number(process.env.PORT ?? 4301);
const origin = `http://localhost:${port}`;
const server = await preview({ preview: { port, strictPort: true }, logLevel: "error" });
const browser = await chromium.launch({ executablePath: findChromium() });

async function measure(title, limit, screen, keys = {}) {
  const page = await browser.newPage({ viewport: { width: 1300, height: 800 } });
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((entries) => Object.assign(localStorage, entries), keys);
  const sizes = [];
  page.on("response", async (response) => {
    if (!["script", "stylesheet"].includes(response.request().resourceType())) return;
    sizes.push(response.body().then((body) => gzipSync(body).length));
  });
  const session = await page.context().newCDPSession(page);
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  // The page's own clock: it begins with the navigation, and no test tool stands in between.
  await page.addInitScript((selector) => {
    const look = () => {
      if (document.querySelector(selector)) window.shownAfter = Math.round(performance.now());
      else requestAnimationFrame(look);
    };
    look();
  }, screen);
  await page.goto(origin);
  await page.waitForFunction(() => window.shownAfter);
  const time = await page.evaluate(() => window.shownAfter);
  await page.waitForLoadState("networkidle");
  const size = Math.round((await Promise.all(sizes)).reduce((sum, each) => sum + each, 0) / 1000);
  console.log(
    `${title}: ${size} kB of script and style (gzip, at most ${limit}), ${time} ms with a 4 × slowed processor`,
  );
  return page;
}

const answer = await fetch(`${origin}/__test/session`, { method: "POST", body: JSON.stringify({ user: "peter" }) });
await measure("Sign-in view", 140, "form button");
const page = await measure("First list after sign-in", 350, "#client li", await answer.json());

const frames = await page.evaluate(async () => {
  const list = document.getElementById("postListScroll");
  const times = [];
  let last = performance.now();
  for (let i = 0; i < 120; i++) {
    list.scrollTop += 20;
    await new Promise(requestAnimationFrame);
    times.push(performance.now() - last);
    last = performance.now();
  }
  return times.sort((a, b) => a - b);
});
console.log(
  `Frames while scrolling: half within ${frames[60].toFixed(1)} ms, 95 % within ${frames[114].toFixed(1)} ms`,
);

await browser.close();
await server.close();
