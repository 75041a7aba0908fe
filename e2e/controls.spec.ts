/*
 * Shows that the loader component keeps its content out of the page until it is turned off, and
 * then disappears itself.
 */
import { expect, test } from "./harness.ts";

test("the loader stands in for its content", async ({ page, workbench }) => {
  await workbench("loader");
  await expect(page.locator(".app-loader img")).toHaveAttribute("width", "30px");
  await expect(page.getByText("Content")).toHaveCount(0);
  await page.getByRole("button", { name: "Turn" }).click();
  await expect(page.getByText("Content")).toBeVisible();
  await expect(page.locator(".app-loader")).toHaveCount(0);
});
