/** What the page still holds after many visits of the heaviest screens: it grows if they are not let go. */
const addresses = [
  ...["/posts/345", "/loops/12/posts", "/rooms/21/chat", "/tasks", "/loops/5/posts?tab=training"],
  ...["/loops/15/posts?tab=ticketing", "/engagementanalytics", "/training", "/calendar", "/rooms/12/edit"],
];

/**
 * Signs in by storage, then opens each address `visits` times in one page, with the bookmarks
 * between, and prints how far the counts rose from a first reading to a second.
 */
export async function benchVisits(browser, origin, keys, visits = 50) {
  const page = await browser.newPage({ viewport: { width: 1300, height: 800 } });
  // Storage belongs to an origin, so a page of that origin must be open before the keys can be
  // written; the app then starts with them.
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((entries) => Object.assign(localStorage, entries), keys);
  await page.goto(origin);
  await page.waitForSelector(".postListItem");
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable");
  // Navigates inside the running app: a reload would drop the very memory that is to be measured.
  const go = async (path) => {
    await page.evaluate((address) => ZELTO.appRouter.navigate(address, { trigger: true }), path);
    await page.waitForTimeout(250);
  };
  // Both readings are taken on the same screen and after a garbage collection, so their difference
  // leaves out the visited screen itself and what was merely waiting to be collected.
  const held = async () => {
    await go("/bookmarks/0/posts");
    await page.waitForTimeout(1000);
    await session.send("HeapProfiler.collectGarbage");
    const { metrics } = await session.send("Performance.getMetrics");
    const read = (name) => metrics.find((metric) => metric.name === name).value;
    return { nodes: read("Nodes"), listeners: read("JSEventListeners"), megabytes: read("JSHeapUsedSize") / 1e6 };
  };
  for (const address of addresses) {
    // The first visits fetch code and fill what is kept.
    for (let visit = 0; visit < 3; visit += 1) await go(address).then(() => go("/bookmarks/0/posts"));
    const before = await held();
    for (let visit = 0; visit < visits; visit += 1) await go(address).then(() => go("/bookmarks/0/posts"));
    const after = await held();
    // Keeps one decimal: from 40.12 to 42.47 MB gives 2.3.
    const more = (name) => Math.round((after[name] - before[name]) * 10) / 10;
    console.log(
      `${visits} visits of ${address}: ${more("nodes")} nodes, ${more("listeners")} listeners, ${more("megabytes")} MB more`,
    );
  }
  await page.close();
}
