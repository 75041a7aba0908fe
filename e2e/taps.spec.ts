/*
 * Checks which gestures the page reports for mouse, keyboard and finger. openLink lays a link over
 * the app and records the gestures that reach the body, and gestures hands out the record and
 * empties it, so a check sees just what came since the one before. Two tests do without the record
 * and look at a real screen or at a style.
 */
import type { Page } from "@playwright/test";
import { expect, openApp, test } from "./harness.ts";

/** A link in the middle of the page, and a record of every gesture that reaches the body. */
async function openLink(page: Page) {
  await openApp(page, "/");
  await page.evaluate(() => {
    const link = `<a id="link" draggable="false" href="/loops/12/posts" style="position: fixed; z-index: 100; left: 300px; top: 300px; padding: 40px">Go</a>`;
    document.body.insertAdjacentHTML("beforeend", link);
    const gestures: string[] = [];
    // The record hangs on the window because later evaluate calls share no variables with this
    // one. Loading another page would lose it.
    Object.assign(window, { gestures });
    $(document.body).on("tap press pressup panstart panend swipe", (event) => {
      gestures.push(`${event.type} ${event.target.id}`);
    });
  });
  return page.locator("#link");
}

/**
 * splice(0) empties the same array that the listener pushes to. Putting a new array on the window
 * would leave the listener writing to the old one.
 */
const gestures = (page: Page) => page.evaluate(() => (window as unknown as { gestures: string[] }).gestures.splice(0));

test("a tap on a link is the screen's business and loads nothing", async ({ page, signIn }) => {
  await signIn("peter");
  const link = await openLink(page);
  await link.click();
  expect(await gestures(page)).toEqual(["tap link"]);
  await link.press("Enter");
  // Enter counts as one tap as well. The address stays "/" although the link has an href, so the
  // browser's own navigation was held back.
  expect(await gestures(page)).toEqual(["tap link"]);
  await expect(page).toHaveURL("/");
});

test("a drag and a long press are no taps", async ({ page, signIn }) => {
  await signIn("peter");
  const link = await openLink(page);
  await link.hover();
  const { mouse } = page;
  await mouse.down();
  // The gesture still belongs to the link when it ends beside it.
  await mouse.move(700, 320, { steps: 10 });
  await mouse.up();
  // On a busy machine the pointer may have rested for the time of a long press before it moved.
  expect((await gestures(page)).filter((gesture) => gesture !== "press link")).toEqual([
    "panstart link",
    "panend link",
  ]);
  await link.hover();
  await mouse.down();
  await page.waitForTimeout(500);
  await mouse.up();
  expect(await gestures(page)).toEqual(["press link", "pressup link"]);
});

test.describe("with a finger", () => {
  test.use({ hasTouch: true });

  test("a tap is one tap", async ({ page, signIn }) => {
    await signIn("peter");
    await (await openLink(page)).tap();
    // After a touch the browser may still send a click of its own. The wait gives it time to show
    // up as a second tap.
    await page.waitForTimeout(400);
    expect(await gestures(page)).toEqual(["tap link"]);
  });

  test("a post that lacks its title leads there", async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/folders/201/posts");
    await page.locator("#headerNewPost").tap();
    await expect(page.locator("#editFieldsBox .jodit-wysiwyg").first()).toBeVisible({ timeout: 15_000 });
    await page.locator("#postSave").tap();
    await expect(page.locator("#postEditTitle")).toHaveClass(/requiredField/);
    // The browser presses the button after the touch.
    await page.waitForTimeout(400);
    await expect(page.locator("#postEditTitle")).toBeFocused();
  });
});

test("in a phone's browser two fingers zoom, and swipes are the client's", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await expect(page.locator("body")).toHaveCSS("touch-action", "pan-y pinch-zoom");
});

/** The page is at work from just after each press, for longer than a tap may last. */
const workAfterPresses = (page: Page) =>
  page.evaluate(() => {
    // The loop blocks the page for 600 ms. The timeout lets the handlers of the press finish
    // first.
    const work = () => {
      const end = performance.now() + 600;
      while (performance.now() < end);
    };
    document.addEventListener("pointerdown", () => setTimeout(work));
  });

test("a busy page loses no tap, and a long press stays one", async ({ page, signIn }) => {
  await signIn("peter");
  const link = await openLink(page);
  await workAfterPresses(page);
  // The button goes up after 50 ms, but the page cannot handle that before its 600 ms of work are
  // over. This delay must not turn the tap into a long press.
  await link.click({ delay: 50 });
  expect(await gestures(page)).toContain("tap link");
  await link.click({ delay: 700 });
  expect(await gestures(page)).not.toContain("tap link");
});

test("a button that waits for its answer is not tapped again", async ({ page, signIn }) => {
  await signIn("peter");
  const link = await openLink(page);
  await page.evaluate(() => $("#link").replaceWith('<button id="link" disabled><b>Join</b></button>'));
  // The replacement has lost the inline style, so it is placed on top again. The locator looks up
  // "#link" anew and now finds the button.
  await link.evaluate((button) =>
    button.setAttribute("style", "position: fixed; z-index: 100; left: 300px; top: 300px"),
  );
  // force skips Playwright's checks before a click, so the press is carried out although the
  // button is disabled.
  await link.locator("b").click({ force: true });
  expect(await gestures(page)).toEqual([]);
});
