/*
 * Checks how the wide pane, the pane over the whole window and the information pane open, follow
 * one another and close. Small made-up plug-in pages stand in for real ones. They write the
 * messages they receive into a list in the window around them, so a test can tell what a plug-in
 * was told before it went. Timing matters in several tests: some sample the pane while it fades,
 * others wait until a late closing would have done its harm.
 */
import type { Page } from "@playwright/test";
import { expect, navigate, openApp, test } from "./harness.ts";

const wide = (page: Page) => page.locator("#widePluginView");

/** Adds plug-ins at "/one/0/plugins/0", "/two/0/plugins/0" and, over the whole window, "/full/0/plugins/0". */
async function openWithPlugins(page: Page, address: string): Promise<void> {
  // The answer is set up before the app opens. The heading is the last part of the address, so
  // "/plug-in/one" shows "one", and a message "x" to that page is noted as "one x".
  await page.route("**/plug-in/*", (route) =>
    route.fulfill({
      contentType: "text/html",
      body: `<h1>${route.request().url().split("/").pop()}</h1>
        <script>addEventListener("message", ({ data }) => parent.heard.push(document.body.innerText.trim() + " " + data))</script>`,
    }),
  );
  await openApp(page, address);
  await page.evaluate(() => {
    const { wideScreenView, fullScreenView, plugins } = ZELTO;
    // The list has to exist before a plug-in page gets its first message. It lives in the window,
    // so loading the page anew would lose it.
    Object.assign(window, { heard: [] });
    Object.assign(plugins ?? {}, {
      one: { load: () => wideScreenView.openView("/plug-in/one") },
      two: { load: () => wideScreenView.openView("/plug-in/two") },
      full: { load: (rest: string) => fullScreenView.openView("/plug-in/full", rest === "bare") },
    });
  });
}

const heard = (page: Page) => page.evaluate(() => Reflect.get(window, "heard"));

test("the wide pane stays from one chat to the next, and goes with the chats", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/rooms/4/chat");
  await expect(wide(page)).toHaveCSS("opacity", "1");
  // Not awaited here, but a few lines below. The opacity is read in each animation frame for 600
  // ms and reduced to its distinct values, so a single "1" means that the pane did not fade even
  // for a moment.
  const seen = page.evaluate(async () => {
    const pane = document.getElementById("widePluginView") as HTMLElement;
    const opacities: string[] = [];
    ZELTO.appRouter.navigate("/rooms/9/chat", { trigger: true });
    for (const end = performance.now() + 600; performance.now() < end; await new Promise(requestAnimationFrame))
      opacities.push(getComputedStyle(pane).opacity);
    return [...new Set(opacities)];
  });
  expect(await seen).toEqual(["1"]);
  await expect(wide(page)).toHaveCSS("z-index", "100");

  // Half a second by a timer and an animation of the page: a busy machine delays them as it does those of the pane.
  const isGone = await page.evaluate(async () => {
    ZELTO.appRouter.navigate("/loops/12/posts", { trigger: true });
    await new Promise((resolve) => setTimeout(resolve, 300));
    // With the 300 ms before it, this animation of 200 ms makes up the half second.
    const fading = document.body.animate({ opacity: [0.99, 1] }, 200);
    await new Promise((resolve) => fading.addEventListener("finish", resolve));
    // A pane that was removed from the page counts as gone too, since a missing element gives
    // undefined.
    return !document.getElementById("widePluginView")?.checkVisibility();
  });
  expect(isGone).toBe(true);
  // Waits past the end of the fade, so that a late timer which brought the pane back would be
  // noticed.
  await page.waitForTimeout(600);
  await expect(wide(page)).toBeHidden();
  await expect(page.locator("#wideScreenViewContent")).toBeEmpty();
});

test("a plug-in learns that it closes, and leaves no trace in the browser's history", async ({ page, signIn }) => {
  await signIn("peter");
  await openWithPlugins(page, "/tasks");
  await navigate(page, "/one/0/plugins/0");
  const title = page.frameLocator("#wideScreenIFrame").getByRole("heading");
  await expect(title).toHaveText("one");
  await navigate(page, "/two/0/plugins/0");
  await expect(title).toHaveText("two");
  // The first plug-in is told that it closes although another takes its frame at once. The exact
  // list shows that the second has not been told anything yet.
  expect(await heard(page)).toEqual(["one widePluginViewClosing"]);
  await navigate(page, "/loops/12/posts");
  await expect(wide(page)).toBeHidden();
  expect(await heard(page)).toEqual(["one widePluginViewClosing", "two widePluginViewClosing"]);
  await expect(page.locator("#wideScreenIFrame")).not.toHaveAttribute("src");

  // One step back has to lead to one earlier address. If loading the frame had added entries of
  // its own, these three steps would not reach the tasks.
  await page.goBack();
  await expect(title).toHaveText("two");
  await page.goBack();
  await expect(title).toHaveText("one");
  await page.goBack();
  await expect(page).toHaveTitle("Tasks Dashboard - Acme");
  // The dashboard uses the same pane as the plug-ins, so the pane's content is shown again while
  // the frame stays hidden.
  await expect(page.locator("#wideScreenViewContent")).toBeVisible();
  await expect(page.locator("#wideScreenIFrame")).toBeHidden();
});

test("a pane that is left at once never opens", async ({ page, signIn }) => {
  await signIn("peter");
  await openWithPlugins(page, "/");
  // The four addresses follow each other within one call, without a pause in which a pane could
  // finish opening. Only the last may take effect.
  await page.evaluate(() => {
    for (const path of ["/tasks", "/one/0/plugins/0", "/full/0/plugins/0", "/loops/12/posts"])
      ZELTO.appRouter.navigate(path, { trigger: true });
  });
  await expect(page).toHaveTitle("Sales <North> - Acme");
  await expect(wide(page)).toBeHidden();
  await expect(page.locator("#fullscreenView")).toBeHidden();
});

test("search results and the search take a plug-in's place", async ({ page, signIn }) => {
  await signIn("peter");
  await openWithPlugins(page, "/");
  for (const end of ["hooks", "appRouter"] as const) {
    await navigate(page, "/one/0/plugins/0");
    // Waits until the pane is fully open, so that closing is tried on an open pane and not on one
    // still fading in.
    await expect(wide(page)).toHaveCSS("opacity", "1");
    await page.evaluate((by) => {
      if (by === "hooks") ZELTO.hooks.trigger("search", "render");
      else ZELTO.appRouter.trigger("searchOpen");
    }, end);
    await expect(wide(page)).toBeHidden();
  }
});

test("a plug-in over the whole window has a way back, unless it brings its own", async ({ page, signIn }) => {
  await signIn("peter");
  await openWithPlugins(page, "/");
  const header = page.getByRole("button", { name: "Back to Acme" });
  const title = page.frameLocator("#fullScreenIFrame").getByRole("heading", { name: "full" });
  await navigate(page, "/full/0/plugins/0/bare");
  await expect(title).toBeVisible();
  await expect(header).toBeHidden();
  // When one plug-in follows another, the end of the first must not close the second.
  await navigate(page, "/full/0/plugins/0");
  await expect(header).toBeVisible();
  // Gives the closing of the first plug-in time to run out. If it still acted on the shared frame,
  // the second would be gone by now.
  await page.waitForTimeout(400);
  await expect(title).toBeVisible();
  await navigate(page, "/loops/12/posts");
  await expect(title).toBeHidden();
  await navigate(page, "/full/0/plugins/0");
  await header.click();
  await expect(title).toBeHidden();
  await expect(page.locator("#fullScreenIFrame")).not.toHaveAttribute("src");
});

test("a plug-in's page can stand in the information pane, and script addresses nowhere", async ({ page, signIn }) => {
  await signIn("peter");
  await openWithPlugins(page, "/posts/345");
  await page.evaluate(() => {
    const { infoViewIFrame, wideScreenView, fullScreenView } = ZELTO;
    // The apostrophe has to reach the address unchanged, which the heading "it's" shows.
    infoViewIFrame.load("/plug-in/it's");
    // Had the script run, "run" would stand in the list that is read at the end.
    for (const view of [wideScreenView, fullScreenView]) view.openView("javascript:parent.heard.push('run')");
    // Comes after the good address in the same pane, which must go on showing the earlier page.
    infoViewIFrame.load("javascript:parent.heard.push('run')");
  });
  await expect(page.frameLocator("#infoView #infoViewIFrame").getByRole("heading", { name: "it's" })).toBeVisible();
  await expect(page.locator("#infoView")).toHaveCSS("opacity", "1");
  await expect(wide(page)).toBeHidden();
  expect(await heard(page)).toEqual([]);
});
