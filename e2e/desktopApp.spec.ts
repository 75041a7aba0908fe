/*
 * Browser tests for the client running inside the desktop shell: taking over a session, telling
 * download progress and installing an update. The hook puts the shell in place and serves the apps
 * ahead of each test body. From then on a test plays the shell's part with shellSends and reads
 * what the client asked of the shell through heard. Whether a session was really taken over is
 * read back from the page by stored, not judged from the screen alone.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, test } from "./harness.ts";
import { inDesktopShell, serveApps, shellCalls, shellSends } from "./shells.ts";

/**
 * Values come back in the order of the names, and a name without a value gives false, which the
 * test of incomplete addresses relies on.
 */
const stored = (page: Page) =>
  page.evaluate(() => ["shared_key", "session_key", "main_domain"].map((name) => ZELTO.y.getCookie(name)));

/**
 * Entries keep their channel name, so expected lists repeat it. A reload begins the record anew:
 * the second reload below expects no call although the first one made one.
 */
const heard = async (page: Page, channel: string) => (await shellCalls(page)).filter(([name]) => name === channel);

// This has to come before the first goto, so that the client meets the shell from its first load.
test.beforeEach(async ({ page, address }) => {
  await inDesktopShell(page);
  await serveApps(page, address);
});

test("the shell brings a session back, and the member is in", async ({ page, service }) => {
  const { shared_key, session_key } = await service.session("peter");
  const handBack = `?${new URLSearchParams({ shared_key, session_key, zelMainUrl: "acme.test" })}`;
  await page.goto(`/${handBack}`);
  await expect(page.locator("#headerAvatar").getByTitle("Peter Plain")).toBeVisible();
  expect(await stored(page)).toEqual([shared_key, session_key, "https://acme.test"]);
  // The keys must not stay in the address once they are stored.
  expect(new URL(page.url()).search).toBe("");
});

test("a session that waits in the storage is taken once, and handed on for the reload", async ({ page }) => {
  await page.goto("/");
  await expect(page.getByRole("button", { name: "Log In" })).toBeVisible();
  await page.evaluate(() => {
    // The shared key is encoded twice: a%252Bb becomes a%2Bb, then a+b. The values handed to the
    // shell below are still the raw ones.
    localStorage.reloadnative = "?shared_key=a%252Bb&session_key=c%3D&zelMainUrl=acme.test&next=%2Floops";
    localStorage.tmpnativebackloadurl = "reloaddesktop";
  });
  // The real service does not know these keys, and would end the session at once.
  await page.route("https://acme.test/**", (route) => route.fulfill({ json: { app_settings: {} } }));
  await page.reload();
  await expect(page.locator("#client")).toBeVisible();
  expect(await stored(page)).toEqual(["a+b", "c=", "https://acme.test"]);
  const params = { shared_key: "a%252Bb", session_key: "c%3D", zelMainUrl: "acme.test", next: "%2Floops" };
  expect(await heard(page, "refresh-app")).toEqual([["refresh-app", { params }]]);
  // Both waiting entries are gone, so another reload cannot take the same session again.
  expect(await page.evaluate(() => Object.keys(localStorage).sort())).toEqual([
    "main_domain",
    "session_key",
    "shared_key",
  ]);

  // A page's address under this name belongs to a sign-in that is still under way.
  await page.evaluate(() => {
    localStorage.tmpnativebackloadurl = location.href;
  });
  await page.reload();
  await expect(page.locator("#client")).toBeVisible();
  expect(await heard(page, "refresh-app")).toEqual([]);
});

test("an address without a complete session does not keep the app from starting", async ({ page }) => {
  // In turn: a name without a value, a value with a second equals sign, a percent sign that cannot
  // be decoded, and a session that lacks its domain.
  for (const query of ["foo", "a=b=c", "shared_key=%&session_key=c&zelMainUrl=a.test", "shared_key=a&session_key=c"]) {
    await page.goto(`/?${query}`);
    await expect(page).toHaveTitle("Brevanta");
    expect(await stored(page)).toEqual([false, false, false]);
  }
});

test("downloads tell how far they are", async ({ page }) => {
  // Installed before the page loads, so that the timers of the toasts run on this clock.
  await page.clock.install();
  await page.goto("/");
  await expect(page).toHaveTitle("Brevanta");
  // Progress is a fraction: 0 shows no percentage, 0.5 reads 50.00%, and 1 means complete.
  const load = (progress: number, filename = "Report.pdf") =>
    shellSends(page, "download-progress", { progress, filename });

  await load(1, "Older.pdf");
  await expect(toast(page)).toHaveText("Download Complete [Older.pdf]");
  await load(0);
  await expect(toast(page)).toHaveText("Downloading [Report.pdf]");
  // By then the toast of the older file has ended.
  await page.clock.runFor(11_000);
  await load(0.5);
  await expect(toast(page)).toHaveText("Downloading [Report.pdf] [50.00%]");
  // The toast of a running download outlasts a whole minute, while that of a finished one is gone
  // after 11 seconds.
  await page.clock.runFor(60_000);
  await expect(toast(page)).toBeVisible();
  // Tags in a file name have to show as typed characters.
  await load(1, "<b>Report</b>.pdf");
  await expect(toast(page)).toHaveText("Download Complete [<b>Report</b>.pdf]");
  await page.clock.runFor(11_000);
  await expect(toast(page)).toBeHidden();
});

test("a new version is installed only when the member says so", async ({ page }) => {
  await page.goto("/");
  await expect(page).toHaveTitle("Brevanta");
  const dialog = page.getByRole("dialog");
  await shellSends(page, "desktop-updater-message", { status: "checking-for-update" });
  await shellSends(page, "desktop-updater-message", { status: "update-downloaded" });
  await expect(dialog).toContainText("Update ready");
  await dialog.getByRole("button", { name: "Close" }).click();
  await expect(dialog).toHaveCount(0);
  // Closing the dialog is no consent, so the shell has been told nothing.
  expect(await heard(page, "consent-to-quit-and-install")).toEqual([]);

  // The same message opens the dialog again after it was closed.
  await shellSends(page, "desktop-updater-message", { status: "update-downloaded" });
  await dialog.getByRole("button", { name: "Restart now" }).click();
  await expect(dialog).toHaveCount(0);
  expect(await heard(page, "consent-to-quit-and-install")).toEqual([["consent-to-quit-and-install", {}]]);
});
