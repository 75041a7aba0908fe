/** How long members wait on a slow phone: for the first list, a post tapped right after it, a chat and the editor. */
const slowNetwork = { offline: false, latency: 400, downloadThroughput: 200_000, uploadThroughput: 200_000 };

/** Runs in the page: notes when the first row is there. Asking from outside would keep the slow processor busy. */
function noteFirstRow() {
  const look = () => {
    if (document.querySelector(".postListItem")) window.firstRowAt = performance.now();
    else requestAnimationFrame(look);
  };
  look();
}

/** A phone of a member who has not opened the app before. */
async function openPhone(browser, origin, keys) {
  const context = await browser.newContext({ viewport: { width: 400, height: 800 }, hasTouch: true, isMobile: true });
  const page = await context.newPage();
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((entries) => Object.assign(localStorage, entries), keys);
  await page.addInitScript(noteFirstRow);
  const session = await context.newCDPSession(page);
  await session.send("Network.enable");
  await session.send("Network.emulateNetworkConditions", slowNetwork);
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  return page;
}

async function firstRow(page, address) {
  await page.goto(address, { waitUntil: "commit" });
  await page.waitForFunction(() => window.firstRowAt, undefined, { polling: 500, timeout: 60_000 });
  return page.evaluate(() => window.firstRowAt);
}

async function timed(act, page, screen) {
  const start = performance.now();
  await act();
  await page.waitForSelector(screen, { timeout: 60_000 });
  return performance.now() - start;
}

export async function benchPhone(browser, origin, keys, runs = 5) {
  const times = {};
  const note = (title, time) => {
    times[title] ??= [];
    times[title].push(time);
  };
  for (let run = 0; run < runs; run += 1) {
    const page = await openPhone(browser, origin, keys);
    note("first list, nothing cached", await firstRow(page, `${origin}/loops/12/posts`));
    const tap = () => page.locator("#p345").tap();
    note("a post tapped at once", await timed(tap, page, "#postView #replyToPostBox"));
    // By then the files of the other screens have arrived.
    await page.waitForTimeout(8000);
    note("first list, second visit", await firstRow(page, `${origin}/loops/12/posts`));
    await page.context().close();

    const other = await openPhone(browser, origin, keys);
    note("home page, nothing cached", await firstRow(other, origin));
    if (run === 0) {
      const go = (path) => () =>
        other.evaluate((address) => ZELTO.appRouter.navigate(address, { trigger: true }), path).then(() => {});
      note("a chat", await timed(go("/rooms/21/chat"), other, "#wideScreenViewContent [role=log]"));
      const write = () => other.evaluate(() => ZELTO.postEditView.loadEditorNew());
      note("the editor", await timed(write, other, "#postEditTitle"));
    }
    await other.context().close();
  }
  const seconds = (milliseconds) => (milliseconds / 1000).toFixed(1);
  for (const [title, all] of Object.entries(times)) {
    const sorted = all.sort((one, two) => one - two);
    const range = sorted.length > 1 ? ` (${seconds(sorted[0])} to ${seconds(sorted.at(-1))})` : "";
    console.log(`Slow phone, ${title}: ${seconds(sorted[sorted.length >> 1])} s${range}`);
  }
}
