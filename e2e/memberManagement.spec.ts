/*
 * Checks which tabs the member management screen offers to different members, and that the screen
 * appears and disappears with its address. The tabs load their content into a frame or directly
 * into the page, and pressing one must replace what was there. The navigation test repeats
 * addresses and turns back quickly, because the fading of the screen could otherwise hide one that
 * has just been opened again.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const screen = (page: Page) => page.locator("#memberManagementContainer");
const tabs = (page: Page) => page.locator("#uMTabs").getByRole("button");

for (const [alias, labels] of [
  ["sue", ["Member Details", "Group Mapping", "External Sync", "Inbound Help Desk Blacklist", "Invite"]],
  ["tina", ["Member Details", "Group Mapping", "Inbound Help Desk Blacklist", "Invite"]],
] as const) {
  test(`${alias} finds the tabs that are for her`, async ({ page, signIn }) => {
    await signIn(alias);
    await openApp(page, "/membermanagement");
    await expect(tabs(page)).toHaveText([...labels]);
    await expect(page).toHaveTitle("Member management - Acme");
    // The frame's address has to carry the key that this very session keeps, so it is read from
    // the page and not written down here.
    const key = await page.evaluate(() => localStorage.shared_key);
    const details = page.locator("#uMContent iframe");
    await expect(details).toHaveAttribute("src", new RegExp(`shared_key=${encodeURIComponent(key)}&app_id=4711$`));
    await expect(details.contentFrame().locator("h1")).toHaveText("Members");
    await expectAccessible(page);
    // The second press hits a tab that is already open, and must not add a second frame.
    for (let again = 0; again < 2; again += 1) await tabs(page).filter({ hasText: "Group Mapping" }).click();
    await expect(page.locator("#uMContent iframe")).toHaveCount(1);
    // The locator is resolved afresh on each use, so it now finds the frame of the new tab.
    await expect(details.contentFrame().locator("h1")).toHaveText("Groups");
    await tabs(page).filter({ hasText: "Invite" }).click();
    await expect(page.locator("#uMContent").getByPlaceholder("Email address").first()).toBeVisible();
  });
}

test("the screen goes with its address, and comes back", async ({ page, signIn }) => {
  await signIn("sue");
  await openApp(page, "/membermanagement");
  // The second round opens the screen after it has been left once, and leaves it for another kind
  // of page.
  for (const address of ["/", "/search?q=a"]) {
    await navigate(page, "/membermanagement");
    await expect(screen(page)).toHaveCSS("opacity", "1");
    await expect(page.locator("#infoView")).toBeHidden();
    // Opening the same address again draws the screen again.
    await navigate(page, "/membermanagement");
    // A visible screen would pass at once. The pause gives a fade-out that was started too late
    // the time to hide it.
    await page.waitForTimeout(700);
    await expect(screen(page), address).toBeVisible();
    await navigate(page, address);
    await expect(screen(page), address).toBeHidden();
  }
  // The member comes back before the screen has faded out.
  await navigate(page, "/membermanagement");
  await navigate(page, "/");
  await navigate(page, "/membermanagement");
  await page.waitForTimeout(700);
  await expect(screen(page)).toBeVisible();
  await expect(page.locator("#uMContent iframe")).toHaveCount(1);
  // Opening and closing the search on top of the screen must not keep it from going away with the
  // next address.
  await page.locator("#searchIcon").click();
  await page.locator("#searchClose").click();
  await navigate(page, "/loops/12/posts");
  await expect(screen(page)).toBeHidden();
});

test("members who manage nobody find no tools for it, but a list of their colleagues", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await page.locator("#navView").getByText("Members", { exact: true }).click();
  await expect(page.locator("#postList")).toContainText("ann@acme.test");
  await navigate(page, "/membermanagement");
  await expect(tabs(page)).toHaveText(["Invite"]);
  await expect(page.locator("#uMContent").getByPlaceholder("Email address").first()).toBeVisible();
  await navigate(page, "/managees");
  await expect(page.getByText("Nobody reports to you.")).toBeVisible();
  // Being without anybody to manage is an ordinary state, so no message may pop up for it.
  await expect(toast(page)).toBeHidden();
});
