/*
 * Checks that screens and addresses stay together when a member follows a link, moves within the
 * app, goes back or works in a shell. Two tests put a recorder in the place of all screens and
 * look at the routing alone; the others let the screens open and judge by title, content and
 * address. The recorder notes only what is opened after it was set up, so it comes after the start
 * of the app and before the first move.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, test } from "./harness.ts";
import { inDesktopShell } from "./shells.ts";

/** Writes down every address that the member opens from now on, and shows none of them. */
async function record(page: Page) {
  await page.evaluate(() => {
    const seen: string[] = [];
    Object.assign(window, { seen });
    // Backbone asks the route added last first and stops at the first match. This pattern fits
    // everything, so the app's own routes get no turn.
    window.Backbone.history.route(/.*/, (fragment) => seen.push(fragment));
  });
}

const seen = (page: Page) => page.evaluate(() => (window as unknown as { seen: string[] }).seen);

test("screens have addresses of their own, and come back with them", async ({ page, signIn }) => {
  await signIn("peter");
  // A lone % is no valid encoding, and strict decoding would throw on it. The last step of the
  // test returns to this address.
  await openApp(page, "/search?q=100%");
  await record(page);
  await navigate(page, "/loops/12/posts");
  await expect(page).toHaveURL("/loops/12/posts");
  // Backbone's own `navigate` ignores an address that is already current, but here the screen must
  // open again, hence the two equal entries below.
  await navigate(page, "/loops/12/posts");
  // This changes the address alone, and opens no screen.
  await page.evaluate(() => ZELTO.appRouter.navigate("/posts/345"));
  await expect(page).toHaveURL("/posts/345");
  expect(await seen(page)).toEqual(["loops/12/posts", "loops/12/posts"]);
  await page.goBack();
  await expect.poll(() => seen(page)).toHaveLength(3);
  // The second step back already reaches the search, so the repeated visit added no entry to the
  // browser's history.
  await page.goBack();
  await expect(page).toHaveURL("/search?q=100%");
});

test("in a shell the address stands behind the #", async ({ page, signIn }) => {
  await signIn("peter");
  await inDesktopShell(page);
  await openApp(page, "/");
  await record(page);
  const hash = () => page.evaluate(() => location.hash);
  await navigate(page, '/search?q=a "b"');
  expect(await hash()).toBe("#search?q=a%20%22b%22");
  await navigate(page, "#posts/345");
  expect(await hash()).toBe("#posts/345");
  // A fixed wait, because a second opening of the same screen would come late and lengthen the
  // list.
  await page.waitForTimeout(200);
  expect(await seen(page)).toEqual(['search?q=a "b"', "posts/345"]);
});

test("a link leads to its screen, whatever follows the number", async ({ page, signIn }) => {
  await signIn("peter");
  // An empty `row` matches any list, so those links are judged by title and address alone.
  for (const [address, title, row] of [
    ["/loops/12-sales/posts", "Sales <North>", "Nordkap Ferries asks for a second quote"],
    ["/loops/27/posts", "Q&A", ""],
    ["/loops/5/posts/123", "First steps", ""],
    ["/posts/345-quarterly-report", "Quarterly report", ""],
  ] as const) {
    await page.goto(address);
    await expect(page).toHaveTitle(`${title} - Acme`);
    await expect(page.locator("#postListView")).toContainText(row);
    await expect(page).toHaveURL(address);
  }
});

test("a bad address shows the home list, and back leads past it", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/13/posts");
  await navigate(page, "/loops/12/posts");
  await expect(page).toHaveTitle("Sales <North> - Acme");
  await navigate(page, "/nothing/here");
  await expect(page).toHaveTitle("Home - Acme");
  await expect(page).toHaveURL("/");
  // One step back reaches room 12, so the bad address was replaced by "/" and left no entry of its
  // own.
  await page.goBack();
  await expect(page).toHaveTitle("Sales <North> - Acme");
  await page.goBack();
  await expect(page).toHaveTitle("Marketing - Acme");
});

test("a search keeps its words, also a lone %", async ({ page, signIn }) => {
  await signIn("peter");
  // In the first query "+" stands for a blank and %26 for an "&" inside the words, while `x` is
  // ignored: the field shows "a b&c".
  for (const [query, words, row] of [
    ["?q=a+b%26c&x=1", "a b&c", ""],
    ["?q=100%", "100%", ""],
    ["?q=quarterly+report", "quarterly report", "Quarterly report"],
  ] as const) {
    await page.goto(`/search${query}`);
    await expect(page).toHaveTitle("Search results - Acme");
    await expect(page.locator("#searchInput")).toHaveValue(words);
    await expect(page.locator("#postListView")).toContainText(row);
  }
});

test.describe("with a room that cannot be had", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("the frame stays as it was", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, "/loops/12/posts");
    await expect(page).toHaveTitle("Sales <North> - Acme");
    await navigate(page, "/loops/99/posts");
    await expect(toast(page)).toContainText("no longer available");
    await expect(page).toHaveTitle("Sales <North> - Acme");
    expect(await page.evaluate(() => ZELTO.appRouter.currentLoop)).toBe("12");

    // A room that comes after the member went elsewhere changes nothing.
    await service.rule({ path: "/loops/13", hold: "room" });
    await navigate(page, "/loops/13/posts");
    await navigate(page, "/tasks");
    await service.release("room");
    // Nothing should happen now, so there is nothing to wait for; without the pause the title
    // would be checked before the late room could change it.
    await page.waitForTimeout(200);
    await expect(page).toHaveTitle("Tasks Dashboard - Acme");
  });
});
