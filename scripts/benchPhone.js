/** How long members wait on a slow phone, from a cold start to a post, a chat and the editor. */
const slowNetwork = { offline: false, latency: 400, downloadThroughput: 200_000, uploadThroughput: 200_000 };

const seconds = (milliseconds) => `${(milliseconds / 1000).toFixed(1)} s`;

export async function benchPhone(browser, origin, keys) {
  const context = await browser.newContext({ viewport: { width: 400, height: 800 }, hasTouch: true, isMobile: true });
  const page = await context.newPage();
  await page.goto(`${origin}/__test/outbox`);
  await page.evaluate((entries) => Object.assign(localStorage, entries), keys);
  const session = await context.newCDPSession(page);
  await session.send("Network.enable");
  await session.send("Network.emulateNetworkConditions", slowNetwork);
  await session.send("Emulation.setCPUThrottlingRate", { rate: 4 });

  const timed = async (title, act, screen) => {
    const start = performance.now();
    await act();
    await page.waitForSelector(screen, { timeout: 60_000 });
    console.log(`Slow phone, ${title}: ${seconds(performance.now() - start)}`);
  };
  const go = (path) => () =>
    page.evaluate((address) => ZELTO.appRouter.navigate(address, { trigger: true }), path).then(() => {});
  await timed("first list", () => page.goto(`${origin}/loops/12/posts`, { waitUntil: "commit" }), ".postListItem");
  await timed("a post tapped at once", () => page.locator("#p345").tap(), "#postView #replyToPostBox");
  await timed("a chat", go("/rooms/21/chat"), "#wideScreenViewContent [role=log]");
  await timed("the editor", () => page.evaluate(() => ZELTO.postEditView.loadEditorNew()), "#postEditTitle");
  await context.close();
}
