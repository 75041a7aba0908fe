/**
 * What the first screens cost. Build first: npm run build && npm run bench. With "phone" only the waits on a slow phone
 * are measured: npm run bench phone
 */
import { chromium } from "@playwright/test";
import { preview } from "vite";
import { benchChat } from "./benchChat.js";
import { benchPhone } from "./benchPhone.js";
import { benchVisits } from "./benchVisits.js";
import { findChromium } from "./browsers.js";
import { installSlowShare, percent } from "./frames.js";
import { reportSizes } from "./sizes.js";

const port = Number(process.env.PORT ?? 4301);
const origin = `http://localhost:${port}`;
const server = await preview({ preview: { port, strictPort: true }, logLevel: "error" });
const browser = await chromium.launch({ executablePath: findChromium() });

/** Work until a screen is there, in the main thread's own processor time: another program's load does not count. */
async function measure(title, screen, keys = {}) {
  const page = await browser.newPage({ viewport: { width: 1300, height: 800 } });
  await page.addInitScript(installSlowShare);
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((entries) => Object.assign(localStorage, entries), keys);
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  const work = async () => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === "TaskDuration").value * 1000;
  };
  const before = await work();
  await page.goto(origin);
  await page.waitForSelector(screen);
  await page.waitForLoadState("networkidle");
  console.log(`${title}: ${Math.round((await work()) - before)} ms of the main thread`);
  return page;
}

reportSizes();
const keysOf = async (user) => {
  const answer = await fetch(`${origin}/__test/session`, { method: "POST", body: JSON.stringify({ user }) });
  return answer.json();
};
// Other pages would take the processor's time, so the phone comes first.
await benchPhone(browser, origin, await keysOf("peter"));
if (process.argv[2] === "phone") process.exit();
await measure("Sign-in view", "form button");
const page = await measure("First list after sign-in", ".postListItem", await keysOf("peter"));

/** Room 30 with 2000 posts: its first page again and again, each time under new ids. */
const length = 2000;
await page.route("**/loops/30/posts?*", async (route) => {
  const offset = Number(new URL(route.request().url()).searchParams.get("offset"));
  const first = await (await route.fetch({ url: `${origin}/loops/30/posts?limit=30&offset=0` })).json();
  const posts = first.posts.map((post, i) => ({ ...post, post_id: 100_000 + offset + i }));
  await route.fulfill({ json: { ...first, posts: posts.slice(0, Math.max(0, length - offset)) } });
});
await page.evaluate(() => ZELTO.appRouter.navigate("/loops/30/posts", { trigger: true }));
await page.waitForSelector("#p100000");

/** Share of frames over 32 ms: of 200 in which nothing moves, and of all until the list has come to its end. */
const [idle, scrolling, drawn] = await page.evaluate(async () => {
  const list = document.getElementById("postListScroll");
  const scrollOn = () => {
    list.scrollTop += 80;
    return !ZELTO.postList.allLoaded || list.scrollTop + list.clientHeight < list.scrollHeight - 1;
  };
  const shares = [await slowShare((count) => count < 200), await slowShare(scrollOn)];
  return [...shares, document.querySelectorAll(".postListItem").length];
});
console.log(
  `Scrolling through ${drawn} rows: ${percent(scrolling)} of the frames over 32 ms (at most 5 %; on this machine ${percent(idle)} at rest)`,
);

await benchChat(page);
await benchVisits(browser, origin, await keysOf("alan"));

await browser.close();
await server.close();
