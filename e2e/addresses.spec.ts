import type { Page } from "@playwright/test";
import { expect, started, test } from "./harness.ts";
import { inDesktopShell } from "./shells.ts";

/** Opens an address and writes down every route that runs from then on. */
async function open(page: Page, address: string) {
  await page.goto(address);
  await started(page);
  await page.evaluate(() => {
    const seen: string[] = [];
    Object.assign(window, { seen });
    window.Backbone.history.route(/.*/, (fragment) => seen.push(fragment));
  });
}

const seen = (page: Page) => page.evaluate(() => (window as unknown as { seen: string[] }).seen);
const navigate = (page: Page, path: string, options = { trigger: true }) =>
  page.evaluate(([to, how]) => ZELTO.appRouter.navigate(to, how), [path, options] as const);

test("screens have addresses of their own, and come back with them", async ({ page, signIn }) => {
  await signIn("peter");
  await open(page, "/search?q=100%");
  await navigate(page, "/loops/12/posts");
  await expect(page).toHaveURL("/loops/12/posts");
  await navigate(page, "/loops/12/posts");
  await navigate(page, "/posts/345", { trigger: false });
  await expect(page).toHaveURL("/posts/345");
  expect(await seen(page)).toEqual(["loops/12/posts", "loops/12/posts"]);
  await page.goBack();
  await expect.poll(() => seen(page)).toHaveLength(3);
  await page.goBack();
  await expect(page).toHaveURL("/search?q=100%");
});

test("in a shell the address stands behind the #", async ({ page, signIn }) => {
  await signIn("peter");
  await inDesktopShell(page);
  await open(page, "/");
  const hash = () => page.evaluate(() => location.hash);
  await navigate(page, '/search?q=a "b"');
  expect(await hash()).toBe("#search?q=a%20%22b%22");
  await navigate(page, "#posts/345");
  expect(await hash()).toBe("#posts/345");
  await page.waitForTimeout(200);
  expect(await seen(page)).toEqual(['search?q=a "b"', "posts/345"]);
});
