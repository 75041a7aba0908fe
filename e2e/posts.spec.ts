/*
 * Drives the page and the dialog of a single post in a browser, against a test service. The tests
 * sign a member in and open the app, and several then steer the service's answers: held back,
 * failed or empty. A rule has to be in place before the step that causes the request, and a held
 * answer needs its release. What the page shows is read by locators that look anew at each use.
 * What it announces is kept in an array on its window, set up by one helper and read by another.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

/**
 * Bound to the page's own container, because the dialog has a `#postTitle` too.
 */
const title = (page: Page) => page.locator("#postView #postTitle");
/**
 * Needs `watch` first, on the same loaded page: without it `drawn` is undefined.
 */
const drawings = (page: Page) => page.evaluate(() => (window as unknown as { drawn: string[] }).drawn);

/** Writes down what the page of a post announces. */
const watch = (page: Page) =>
  page.evaluate(() => {
    // The window and the listener hold the same array, so later names appear in it without another
    // step. A full load of the page would discard both.
    const drawn: string[] = [];
    Object.assign(window, { drawn });
    // The handler for "all" gets the event's name first. The pattern wants ":post" at the very
    // end, so "fetched:post" is written down and a name ending in ":posts" is not.
    ZELTO.hooks.on("all", (name: string) => /:post$/.test(name) && drawn.push(name));
  });

test("a post shows once it is there, and what its row knows when that takes long", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await watch(page);
  // This fetches the code of the page, so that only the next post itself is waited for.
  await navigate(page, "/posts/345");
  await expect(page.locator("#postTopControls")).toBeVisible();
  // The rule must stand before the click, or the answer could arrive before the half-known state
  // is looked at.
  await service.rule({ method: "GET", path: "/posts/346", hold: "post" });
  await page.locator("#p346").click();
  // The answer is still held, so this title can come from nothing but the row in the list.
  await expect(title(page)).toHaveText("Which offers are still open?");
  await expect(page.locator("#loaderContainer")).toBeVisible();
  await expect(page.locator("#postTopControls")).toBeHidden();
  await expect(page.locator(".commentMain")).toHaveCount(0);
  await service.release("post");
  await expect(page.locator(".commentMain")).toHaveCount(1);
  await expect(page.locator("#loaderContainer")).toBeHidden();
  await expect(page.locator("#postTopControls")).toBeVisible();
  // Post 345 left names of its own in the array, so the last two are taken. Their order shows that
  // the first drawing did not wait for the answer.
  expect((await drawings(page)).slice(-2)).toEqual(["render1st:post", "fetched:post"]);
  await expectAccessible(page);
});

test("a post that cannot be had says so, and comes with the next try", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  // Nothing removes this rule, yet the retry below succeeds: it spoils one answer and is then used
  // up.
  await service.rule({ method: "GET", path: "/posts/345", status: 500 });
  await openApp(page, "/posts/345");
  await page.locator("#postView .loadFailed button").click();
  await expect(title(page)).toHaveText("Quarterly report");
  await expect(page.locator(".loadFailed")).toHaveCount(0);
});

test("a post that is gone is told of once, and leads back to the list", async ({ page, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 40\d/);
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  // A locator is looked up at each use, so this one also serves after the app is opened again
  // below.
  const back = page.locator("#postView").getByRole("button", { name: "Back" });
  await navigate(page, "/posts/99999");
  await back.click();
  await expect(page).toHaveURL("/loops/12/posts");
  // The failure already stands in the page with its button; a toast on top would tell it twice.
  await expect(toast(page)).toBeHidden();
  // When nothing was open before, the way back leads home.
  await openApp(page, "/posts/99999");
  await back.click();
  await expect(page).toHaveURL("/");
});

test("nothing on the screen acts on a post that is not shown", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of (500|404|405)/);
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await page.locator("#p345").click();
  await expect(title(page)).toHaveText("Quarterly report");

  // Post 349 is in the list, but the service fails.
  await service.rule({ method: "GET", path: "/posts/349", status: 500 });
  await page.locator("#p349").click();
  const failure = page.locator("#postView .loadFailed");
  // A ratio of 1 asks for the whole message on the screen; being somewhere in a scrolled page is
  // not enough.
  await expect(failure).toBeInViewport({ ratio: 1 });
  await expect(title(page)).toHaveText("Where shall we have the summer meeting?");
  // Both elements must exist before their visibility is counted. Otherwise the zero on the next
  // line would also hold if they had gone or changed their ids.
  await expect(page.locator("#postTopControls, #loaderContainer")).toHaveCount(2);
  await expect(page.locator("#postTopControls:visible, #loaderContainer:visible")).toHaveCount(0);
  await failure.getByRole("button").click();
  await expect(page.locator("#postTopControls")).toBeVisible();

  // Post 373 is in no list, and its answer is late.
  const box = page.locator("#postViewContent");
  await service.rule({ method: "GET", path: "/posts/373", hold: "post" });
  // Navigating and looking happen in one call, with no time between them in which the page could
  // catch up. The old title must at once be inside something inert. If there is no title left, the
  // optional chain gives undefined, which is not null and counts as well.
  const isDeaf = await page.evaluate(() => {
    ZELTO.appRouter.navigate("/posts/373", { trigger: true });
    return document.querySelector("#postTitle")?.closest("[inert]") !== null;
  });
  expect(isDeaf).toBe(true);
  await expect(box).toBeEmpty();
  await service.release("post");
  await expect(title(page)).toContainText("ata protection");

  // The answer has no post in it.
  await service.rule({ method: "GET", path: "/posts/354", json: {} });
  await navigate(page, "/posts/354");
  await expect(failure).toBeVisible();
  await expect(page.locator("#postContainer")).toHaveCount(0);

  // The same answer for a post that is in a list: its title shows, but without comments it counts as failed.
  await service.rule({ method: "GET", path: "/posts/346", json: {} });
  await navigate(page, "/posts/346");
  await expect(title(page)).toHaveText("Which offers are still open?");
  // The empty answer was used up, so this try gets the real post with its one main comment.
  await failure.getByRole("button").click();
  await expect(page.locator(".commentMain")).toHaveCount(1);

  const dialog = page.locator("#modalView");
  await page.evaluate(() => ZELTO.modalPostView.start(345));
  await expect(dialog.locator("#postTitle")).toHaveText("Quarterly report");
  // Started while post 345 is still in the dialog: the failure has to replace that post, not stand
  // beside it.
  await page.evaluate(() => ZELTO.modalPostView.start(999_999));
  await expect(dialog.locator(".loadFailed")).toBeVisible();
  await expect(dialog.locator("#postContainer")).toHaveCount(0);
});

test("a post starts at its top, whatever the one before was doing", async ({ page, signIn }) => {
  // On a screen this small the post is longer than its box, so that there is something to scroll.
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await page.locator("#p345").click();
  const scroller = page.locator("#postView .scrollablePadB");
  const top = () => scroller.evaluate(({ scrollTop }) => scrollTop);
  // This post scrolls to its first new comment.
  await expect.poll(top).toBeGreaterThan(0);
  await navigate(page, "/posts/350");
  await expect(title(page)).not.toHaveText("Quarterly report");
  // A late scroll can't be polled for, since the poll would pass at the first zero. So the test
  // gives it time and then looks once.
  await page.waitForTimeout(300);
  expect(await top()).toBe(0);
});

test("pasted code shows in a frame that takes its size and has no part of the app", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/348");
  const box = page.locator(".commentBody .fieldViewSafeIFrame");
  const frame = box.locator("iframe").contentFrame();
  await expect(frame.locator("b")).toHaveText("hi");
  // A frame without a size of its own is 150 pixels high, so less than 60 shows that it was fitted
  // to its content. While there is no box yet, the height is undefined and the poll goes on.
  await expect.poll(async () => (await box.boundingBox())?.height).toBeLessThan(60);
  // This runs inside the frame. Reading `localStorage` throws in a document that is denied an
  // origin; with the app's origin a number would come back instead.
  const reached = await frame.locator("b").evaluate(() => {
    try {
      return localStorage.length;
    } catch {
      return "nothing";
    }
  });
  expect(reached).toBe("nothing");
});

test("markup in a comment runs nothing", async ({ page, signIn }) => {
  page.on("dialog", (dialog) => expect.soft(dialog.message()).toBe("no dialog"));
  await signIn("peter");
  await openApp(page, "/posts/347");
  // The text has to be there first, because the count of zero below would also hold for a page not
  // yet drawn.
  await expect(page.locator(".commentBody")).toContainText("title.");
  await expect(page.locator(".commentBody [onerror]")).toHaveCount(0);
});

test("a dialog shows a post over any screen, again and again", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  const dialog = page.locator("#modalView");
  // The function runs in the page and can't see the test's variables, so the id is handed over as
  // an argument.
  const open = (post: number) => page.evaluate((id) => ZELTO.modalPostView.start(id), post);
  const opened = () => page.evaluate(() => ZELTO.modalPostView.open);

  await open(345);
  await expect(dialog.locator("#postTitle")).toHaveText("Quarterly report");
  await expectAccessible(page);
  await dialog.locator("#postTitle").click();
  // The click on the title was inside the dialog and must not have closed it.
  expect(await opened()).toBe(1);
  await dialog.locator("#modalX").click();
  await expect(dialog).toHaveCount(0);

  await open(346);
  await expect(dialog.locator("#postTitle")).toHaveText("Which offers are still open?");
  const mark = dialog.locator("#postBookmarkButton");
  await mark.click();
  await expect(mark).toHaveAttribute("aria-pressed", "true");
  // This point lies outside the dialog, and a click there closes it.
  await page.mouse.click(290, 300);
  await expect(dialog).toHaveCount(0);

  await open(346);
  await expect(mark).toHaveAttribute("aria-pressed", "true");
  // The list of readers opens in the dialog, and a link leads out of it.
  await dialog.locator("#postControls .whoViewBtn").click();
  await expect(dialog.locator("#whoViewed")).toBeVisible();
  // Escape takes away the list of readers but leaves the dialog, whose author link is clicked
  // next.
  await page.keyboard.press("Escape");
  await dialog.locator("#postAuthor").click();
  await expect(dialog).toHaveCount(0);
  await expect(page).toHaveURL(/\/members\/12\/profiles/);

  // `ZELTO.postView` is always the post that is on the screen.
  await open(345);
  await expect(dialog.locator("#postTitle")).toHaveText("Quarterly report");
  await navigate(page, "/posts/350");
  await expect(dialog).toHaveCount(0);
  expect(await page.evaluate(() => ZELTO.postView?.model.id)).toBe(350);
});

test("a document opens below its row and closes again", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/345");
  const preview = page.locator(".pdfViewContainer");
  const row = page.locator(".fileAtomInfo", { hasText: "Quarterly report.pdf" });
  await row.click();
  await expect(preview).toBeVisible();
  await row.click();
  await expect(preview).toHaveCount(0);
  // Waiting for the popup begins before the click; the other way round, the event could pass
  // unheard.
  const [window] = await Promise.all([page.waitForEvent("popup"), page.locator(".atomImages").first().click()]);
  await expect(window).toHaveURL(/\/cdn\/pics\/posts\/345-orders\.jpg/);
});
