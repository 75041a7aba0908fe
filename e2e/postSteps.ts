import { expect, type Page } from "@playwright/test";

/** Opens the post editor by the header's button. */
export async function startPost(page: Page, title = ""): Promise<void> {
  await page.locator("#headerNewPost").click();
  await expect(page.locator("#postEditTitle")).toBeVisible();
  if (title) await page.locator("#postEditTitle").fill(title);
}

/** Chooses an action of the open post that is behind its three dots: "Archive post". */
export async function choosePostAction(page: Page, name: string): Promise<void> {
  await page.locator("#postActionOpen").click();
  await page.getByRole("button", { name }).click();
}
