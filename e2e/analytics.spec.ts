/*
 * Opens the analytics page in a browser and checks its figures, its charts and the ways out of it.
 * The service decides when the figures come and whether a request for them fails, and the tests
 * set this up before they open the page. What they wait for is the page's own state attribute,
 * since the page is there, with a note, before it has figures. The last test leaves the page while
 * its figures are still held back.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import { choose } from "./selectBoxes.ts";

/**
 * Matches only when the state attribute says ready, so waiting for it means waiting for the
 * figures and not just for the page's frame.
 */
const ready = (page: Page) => page.locator("#analyticsPage[data-state=ready]");
const counter = (page: Page) => page.locator("[data-figure=active_users]");
const note = (page: Page) => page.getByText("We are compiling your data.");

test("the figures come once they are compiled, and lead to rooms and posts", async ({ page, signIn }) => {
  await signIn("tina");
  await openApp(page, "/engagementanalytics");
  await expect(note(page)).toBeVisible();
  await expect(ready(page)).toBeVisible({ timeout: 10_000 });
  await expect(note(page)).toBeHidden();
  await expect(counter(page)).toHaveText("268");
  await expect(page.locator("#analyticsGraph canvas")).toBeVisible();
  await expectAccessible(page);

  // The click on a private room must leave the address as it is. The next step presses a button on
  // the same page, which would not be found had the click led away.
  const secret = page.getByTitle("This is a Private Room").filter({ hasText: "Secret room" });
  await secret.click();
  await expect(page).toHaveURL(/engagementanalytics/);
  await page.getByRole("button", { name: "Welcome" }).click();
  await expect(page.locator("#modalView")).toBeVisible();
  await page.keyboard.press("Escape");
  await page.locator(".analyticsList").getByRole("link", { name: "#general" }).click();
  await expect(page).toHaveURL(/loops\/1\/posts/);
});

test("a month is shown in pages where a chart has no room", async ({ page, service, signIn, expectedErrors }) => {
  await service.pending(0);
  await page.setViewportSize({ width: 1100, height: 900 });
  await signIn("tina");
  await openApp(page, "/engagementanalytics");
  await expect(ready(page)).toBeVisible();
  const days = page.locator("#analyticsDays tbody tr:visible");
  await expect(days).toHaveCount(7);
  await expect(page.locator(".analyticsPager")).toBeHidden();

  // When the month cannot be fetched, the week stays, and the month can be chosen again.
  expectedErrors.push(/500/);
  // The rule is used up by one request: the first choice of the month gets the 500, and the same
  // choice further down succeeds with 312.
  await service.rule({ path: "/appmetrics.json", status: 500, json: {} });
  await choose(page, "#analyticsTimeFrame", "Last month");
  await expect(page.locator("#newModalMsg")).toContainText("Oops! We've encountered an issue. Please try again.");
  await page.locator("#newModalMsg button").click();
  await expect(counter(page)).toHaveText("268");
  // Another activity is chosen first, so that the check after the month has come shows something:
  // the new time frame puts the activity back to activeUsers.
  await choose(page, "#analyticsActivity", "Content creators");
  await choose(page, "#analyticsTimeFrame", "Last month");
  await expect(counter(page)).toHaveText("312");
  await expect(page.locator("#analyticsActivity")).toHaveValue("activeUsers");

  // A month of 30 days in pages of 7 makes five pages. Four turns pass 28 days and leave 2 rows on
  // the last page, where the button for the next one disappears.
  await expect(page.locator(".analyticsDots i")).toHaveCount(5);
  const [back, on] = [page.locator(".analyticsPrevious"), page.locator(".analyticsNext")];
  await expect(back).toBeHidden();
  for (let turn = 0; turn < 4; turn += 1) await on.click();
  await expect(days).toHaveCount(2);
  await expect(on).toBeHidden();
  await back.click();
  await expect(days).toHaveCount(7);
});

test("figures that come too late draw nothing", async ({ page, service, signIn }) => {
  await service.pending(0);
  // The answer is held until the member has moved on to a room. When it is released, it must
  // neither bring the analytics view back, nor change the title, nor raise an error message.
  await service.rule({ path: "/appmetrics.json", hold: "figures" });
  await signIn("tina");
  await openApp(page, "/engagementanalytics");
  await expect(note(page)).toBeVisible();
  await navigate(page, "/loops/1/posts");
  await service.release("figures");
  await expect(page.locator("#widePluginView")).toBeHidden();
  await expect(page).toHaveTitle("#general - Acme");
  await expect(page.locator("#newModalMsg")).toBeHidden();
});
