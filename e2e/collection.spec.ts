/*
 * Runs against a member's collections: entries of the menu at /collection/ addresses, each showing
 * rooms with their folders and links to posts. The service is told beforehand how to answer
 * /looplist (held, with an error, or dropped), then the page is led to the collection and what it
 * shows is compared. Tests that move there inside the open app wait for the menu first, because a
 * collection is found only once the menu has loaded.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import { inPhoneShell } from "./shells.ts";

const screen = (page: Page) => page.locator("#wideScreenViewContent");
const names = (page: Page) => screen(page).getByTitle("Go to room");
const folder = (page: Page, name: string) => screen(page).getByRole("link", { name, exact: true });
const menuIsThere = (page: Page) =>
  expect.poll(() => page.evaluate(() => ZELTO.store.getState().menu.isLoading)).toBe(false);

test("an entry of the menu opens its rooms and links", async ({ page, service, signIn }) => {
  // Holding the folders keeps the loader on the page long enough to be seen; without it the answer
  // could come before the check.
  await service.rule({ path: "/looplist/*", hold: "folders" });
  await signIn("peter");
  await openApp(page, "/");
  await page.locator('#navView [data-key="c1"] a').click();
  await expect(page).toHaveURL(/\/collection\/c1$/);
  await expect(page).toHaveTitle("Collection - Acme");
  await expect(screen(page).locator(".app-loader")).toBeVisible();
  await service.release("folders");
  await expect(names(page)).toHaveText(["Support desk", "Sales <North>", "Handbook"]);
  // One request covers all the rooms. Id 99 is asked for too but adds no name: the list is two
  // rooms and the link "Handbook".
  expect(await service.asked("/looplist")).toEqual(["/looplist/1/folders.json?loop_ids=15,12,99"]);
  await expectAccessible(page);

  const folders = screen(page).getByRole("list").first();
  await expect(folders.getByRole("listitem")).toHaveCount(20);
  // The list is exactly 250 pixels high and its content is higher, so it has to scroll.
  expect(await folders.evaluate(({ clientHeight, scrollHeight }) => [clientHeight, scrollHeight > 250])).toEqual([
    250,
    true,
  ]);

  await folders.locator(".fa-folder").first().click();
  await expect(page).toHaveURL(/\/collection\/c1$/);
  await folder(page, "Customer days").click();
  await expect(page).toHaveURL(/\/folders\/1202\/posts$/);
  await page.goBack();
  await names(page).getByText("Handbook").click();
  await expect(page).toHaveURL(/\/posts\/345$/);
});

test("without its rooms a collection shows its links", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await menuIsThere(page);
  // An error in the answer is passed over silently, unlike the dropped connection further down,
  // which does bring a toast.
  await service.rule({ path: "/looplist/*", json: { error: 1 } });
  await navigate(page, "/collection/c1");
  await expect(names(page)).toHaveText(["Handbook"]);
  await expect(toast(page)).toBeHidden();
});

test("a collection that is not there leads home", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/collection/c1");
  await expect(page).toHaveTitle("Home - Acme");
  expect(new URL(page.url()).pathname).toBe("/");
  await menuIsThere(page);
  await navigate(page, "/loops/12/posts");
  await navigate(page, "/collection/nope");
  await expect(page).toHaveURL(/\/$/);
  expect(await service.asked("/looplist")).toEqual([]);
  // Going back reaches the room, so the unknown address has left no entry in the history that
  // would lead home again.
  await page.goBack();
  await expect(page).toHaveURL(/\/loops\/12\/posts$/);
});

test.describe("without a connection", () => {
  test.use({ expectedErrors: [/ERR_(EMPTY_RESPONSE|CONNECTION|FAILED)/] });

  test("the links are there, and a word about the rooms", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, "/");
    await menuIsThere(page);
    await service.rule({ path: "/looplist/*", drop: true, times: 0 });
    await navigate(page, "/collection/c1");
    await expect(names(page)).toHaveText(["Handbook"]);
    await expect(toast(page)).toBeVisible();
  });
});

test("the phone app shows one column, with closed folders", async ({ page, signIn }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await inPhoneShell(page);
  await signIn("peter");
  await openApp(page, "/");
  await menuIsThere(page);
  await navigate(page, "/collection/c1");
  await expect(names(page)).toHaveCount(3);
  await expect(screen(page).getByRole("list")).toHaveCount(0);
  const bars = screen(page).getByRole("button");
  // Two buttons for three names: the link has no folders to open.
  await expect(bars).toHaveText(["View folders", "View folders"]);
  await bars.first().click();
  await expect(screen(page).getByRole("listitem")).toHaveCount(20);
  await expect(bars).toHaveText(["Hide folders", "View folders"]);
  await bars.first().click();
  await expect(screen(page).getByRole("list")).toHaveCount(0);
});
