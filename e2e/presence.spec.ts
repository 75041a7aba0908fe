import { expect, test } from "./harness.ts";

test("a member's picture says whether he is online, and leads to his page", async ({ page, workbench }) => {
  await workbench("presence");
  const dots = page.locator(".profilePresenceIndicator");
  await expect(dots.nth(0)).toHaveCSS("background-color", "rgb(39, 197, 39)");
  // Nobody is online under the second id; the third is a text, and the socket's ids are numbers.
  for (const index of [1, 2]) await expect(dots.nth(index)).toHaveCSS("background-color", "rgb(162, 160, 160)");

  await page.evaluate(() => {
    Object.assign(ZELTO, { appRouter: { navigate: (path: string) => Object.assign(window, { path }) } });
  });
  await page.getByRole("button", { name: "Jane Doe" }).click();
  expect(await page.evaluate(() => (window as unknown as { path: string }).path)).toBe("/members/18/profiles");
});
