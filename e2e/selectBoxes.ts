import type { Page } from "@playwright/test";

/** The select box that takes the place of a field of a classic screen: `selectBox(page, "#postEditToLoops")`. */
export const selectBox = (page: Page, field: string) => page.locator(`${field} + .ts-wrapper`);

/** What is chosen in a select box. */
export const chosen = (page: Page, field: string) => selectBox(page, field).locator(".item");

/** What the open select box offers. Its list is at the end of the page. */
export const offers = (page: Page) => page.locator(".ts-dropdown .option").filter({ visible: true });

/** Opens a select box and chooses the first offer with this text. */
export async function choose(page: Page, field: string, text: string | RegExp): Promise<void> {
  await selectBox(page, field).click();
  await offers(page).filter({ hasText: text }).first().click();
}
