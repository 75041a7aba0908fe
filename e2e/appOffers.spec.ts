/*
 * Checks when visitors are offered the phone app and the desktop app, and how long a dismissal
 * lasts. The offers are switched on in the service before each test. Both tests dismiss an offer,
 * reload the tab and then open a second tab in the same browser context. The offer stays away in
 * the first tab and comes back in the second, so a dismissal holds for one tab only.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, started, test } from "./harness.ts";

const iPhone =
  "Mozilla/5.0 (iPhone; CPU iPhone OS 17_2 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.2 Mobile/15E148 Safari/604.1";

const phoneOffer = (page: Page) => page.locator("#fullScreenDownload");
const signInView = (page: Page) => page.getByRole("button", { name: "Log In" });

test.beforeEach(({ service }) => service.settings("offers"));

test.describe("in a phone's browser", () => {
  test.use({ userAgent: iPhone, viewport: { width: 390, height: 664 }, hasTouch: true });

  test("the phone app is offered until the member has seen enough", async ({ page, context }) => {
    await page.goto("/");
    await expect(phoneOffer(page)).toContainText("Open the app");
    await expect(page.getByAltText("Get it on Apple App Store")).toBeVisible();
    await expectAccessible(page);

    // The wait for the new tab starts before the click, or the tab could open unnoticed. The route
    // is set on the context because the tab is a page of its own, and it answers in place of the
    // real store.
    const store = context.waitForEvent("page");
    await context.route("https://apps.apple.com/**", (route) => route.fulfill({ body: "The store" }));
    await page.getByAltText("Get it on Apple App Store").click();
    await expect(await store).toHaveURL("https://apps.apple.com/app/acme");

    await page.getByRole("button", { name: "Dismiss" }).click();
    await expect(phoneOffer(page)).toHaveCount(0);
    await page.reload();
    // Waits until the page is drawn. An offer that is merely not there yet would also count as
    // zero.
    await expect(signInView(page)).toBeVisible();
    await expect(phoneOffer(page)).toHaveCount(0);

    const otherTab = await context.newPage();
    await otherTab.goto("/");
    await expect(phoneOffer(otherTab)).toBeVisible();
  });
});

test("the desktop app waits in the header until its offer is dismissed", async ({ page, context, signIn }) => {
  await signIn("peter");
  await page.goto("/");
  const icon = page.getByRole("button", { name: "Get the desktop app" });
  const dialog = page.getByRole("dialog", { name: "Try the desktop app" });
  await icon.click();
  await expect(dialog.getByAltText("Get it on Mac Store")).toHaveAttribute("src", /\/utils\/images\/dt\/win\.svg$/);
  // Closing the dialog keeps the icon in the header, so it can be opened again. Only "Dismiss"
  // takes the icon away.
  await dialog.getByRole("button", { name: "Close" }).click();
  await expect(dialog).toHaveCount(0);

  await icon.click();
  await dialog.getByRole("button", { name: "Dismiss" }).click();
  await expect(icon).toHaveCount(0);
  await page.reload();
  // The icon's absence means something only after the app has started.
  await started(page);
  await expect(icon).toHaveCount(0);

  const otherTab = await context.newPage();
  await otherTab.goto("/");
  await expect(otherTab.getByRole("button", { name: "Get the desktop app" })).toBeVisible();
});
