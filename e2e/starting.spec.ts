/*
 * Follows the client from its first request to a drawn screen: what it asks the service and how
 * often, what shows while something is late, and how a start ends when the service or the session
 * fails. Lateness is made on purpose: holdCode keeps the start script back in the browser, and a
 * rule with hold keeps an answer back until service.release. Both must be in place before the page
 * asks. Where the screen cannot tell, the tests read the browser's storage, the client's state or
 * the list of questions the service received.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, test } from "./harness.ts";
import { inDesktopShell, inPhoneShell, shellCalls } from "./shells.ts";

/**
 * This button stands for being signed out, as #client below stands for being signed in.
 */
const logIn = (page: Page) => page.getByRole("button", { name: "Log In" });
const shell = (page: Page) => page.locator("#client");

/**
 * Returns right after the click, so the caller has to wait for the outcome.
 */
async function fillIn(page: Page, name: string, password: string) {
  await page.getByLabel("Email or Username").fill(name);
  await page.getByLabel("Password").fill(password);
  await logIn(page).click();
}

/**
 * Tells which of the four names are filled in each store, not their values. An empty string counts
 * as absent, and the names keep the order of the list, so results can be compared directly.
 */
const storedKeys = (page: Page) =>
  page.evaluate(() => {
    const names = ["shared_key", "session_key", "_HEADERS", "main_domain"];
    const kept = (store: Storage) => names.filter((name) => store.getItem(name));
    return { device: kept(localStorage), window: kept(sessionStorage) };
  });

/** The client's code is on its way until the function that this gives is called. */
async function holdCode(page: Page) {
  // A promise runs its function at once, so the empty placeholder is replaced before this is
  // returned.
  let letCodeGo = () => {};
  const code = new Promise<void>((resolve) => {
    letCodeGo = resolve;
  });
  // Requests that match wait on the one promise; after its release later ones pass straight
  // through. If the function is never called, the script never arrives.
  await page.route("**/assets/start-*.js", (route) => code.then(() => route.continue()));
  return letCodeGo;
}

test("signing in leads into the app without a page load", async ({ page, service }) => {
  await page.goto("/");
  await expect(logIn(page)).toBeVisible();
  await expect(page).toHaveTitle("Acme");
  // Before signing in there is exactly one question, and it carries no keys.
  const [first, ...others] = await service.questions();
  expect(others).toEqual([]);
  expect(first?.address).toBe("/app_settings.json");
  expect(first?.headers).not.toHaveProperty("x-zelto-shared-key");
  await expectAccessible(page);

  // The mark lives as long as the document. A page load would wipe it, so finding it later proves
  // that signing in happened in place.
  await page.evaluate(() => Object.assign(window, { stillThere: true }));
  await fillIn(page, "peter", "wrong");
  await expect(page.getByRole("alert")).toHaveText("Please enter a valid username/email and password");
  await fillIn(page, "peter", "test");
  await expect(shell(page).getByTitle("Peter Plain").first()).toBeVisible();
  expect(await page.evaluate(() => "stillThere" in window)).toBe(true);

  const settings = await service.log("/app_settings.json");
  // The settings are asked for once without keys and once more with them after signing in.
  expect(settings).toHaveLength(2);
  expect(settings[1]?.headers).toMatchObject({
    "x-zelto-shared-key": expect.any(String),
    "x-zelto-session-key": expect.any(String),
  });
});

test("what a member sees first is asked for before the client's code is there, and once", async ({
  page,
  service,
  signIn,
}) => {
  // A connection that comes late looks for news in the list, which is a question of its own.
  await service.reset({ settings: { realtime_server: null } });
  await signIn("peter");
  const letCodeGo = await holdCode(page);
  const first = [
    ...["/app_settings.json", "/views.json?load_inital_user_information=1"],
    ...["/loops/12", "/loops/12/posts?limit=30&offset=0"],
  ];
  // Sorted, because requests that run side by side arrive in no fixed order.
  const asked = async () => (await service.questions()).map(({ address }) => address).sort();
  // Waiting for the load event could last as long as the script is held, so this goes on once the
  // navigation is committed.
  await page.goto("/loops/12/posts", { waitUntil: "commit" });
  // Nothing but these four may be asked while the code is held. The sort changes the array itself,
  // and the comparison at the end relies on that order.
  await expect.poll(asked).toEqual(first.sort());
  letCodeGo();
  await expect(page.locator("#postListScroll .postListItem").first()).toBeVisible({ timeout: 15_000 });
  // Other questions are dropped here, but repeats are not: an address asked twice would stand
  // twice and break the equality.
  expect((await asked()).filter((address) => first.includes(address))).toEqual(first);
});

test("a post that somebody publishes while the client's code is on its way is in the list", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  const letCodeGo = await holdCode(page);
  await page.goto("/loops/12/posts", { waitUntil: "commit" });
  const asked = async () => (await service.questions()).some(({ address }) => address.startsWith("/loops/12/posts?"));
  // Publishing comes after the list was asked for, so the answer to that early question may lack
  // the post and the client must still come to show it.
  await expect.poll(asked).toBe(true);
  const news = { loop_id: 12, form_id: 1, folder_id: 1201, title: "Published just now", status: "visible" };
  await service.as("ann", "POST", "/posts", news);
  letCodeGo();
  await expect(page.locator(".postListItem", { hasText: "Published just now" })).toBeVisible({ timeout: 15_000 });
});

test("texts follow the member's language after signing in", async ({ page, service }) => {
  // Set before the visit, but the page cannot know it until Peter has signed in. The label at the
  // end therefore shows that texts already loaded were replaced.
  await service.as("peter", "PUT", "/members/0/language", { language_code: "de-DE" });
  await page.goto("/");
  await fillIn(page, "peter", "test");
  await page.locator("#headerAvatar").click();
  await expect(page.getByRole("button", { name: "[de] Log out" })).toBeVisible();
});

test("the page stays empty until the settings are there", async ({ page, service }) => {
  await service.rule({ path: "/app_settings.json", hold: "settings" });
  await page.goto("/");
  // That nothing appears can only be seen by letting time pass.
  await page.waitForTimeout(500);
  await expect(page.locator("#app")).toHaveText("");
  await service.release("settings");
  await expect(logIn(page)).toBeVisible();
});

test.describe("when the service fails", () => {
  // Set for the whole group, since each of its tests makes requests fail on purpose.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("the texts are asked for three times, and without them the app still starts", async ({
    page,
    service,
    signIn,
  }) => {
    await signIn("peter");
    // The rule covers exactly three requests, so all tries of the start fail, and the one that
    // follows from Reload gets the real texts.
    await service.rule({ path: "/app_settings.json", status: 500, text: "<h1>Oops</h1>", times: 3 });
    await page.goto("/");
    const notice = page.getByRole("dialog").filter({ hasText: "The texts of the app could not be loaded." });
    await expect(notice).toBeVisible({ timeout: 15_000 });
    await expect(shell(page)).toBeVisible();
    await notice.getByRole("button", { name: "Reload" }).click();
    await page.locator("#headerAvatar").click();
    await expect(shell(page).getByRole("button", { name: "Log out" })).toBeVisible();
  });

  test("a session that the service forgot ends, and nothing of it stays stored", async ({ page, service, signIn }) => {
    await signIn("peter");
    await page.goto("/");
    await expect(shell(page)).toBeVisible();
    await service.endSessions("peter");
    // A request of the page itself may be quicker: then the page is on its way already.
    await page.evaluate(() => ZELTO.y.request("/member_settings.json").catch(() => {})).catch(() => {});
    await expect(logIn(page)).toBeVisible();
    // Neither key is left in either store. The line after it makes sure that _HEADERS, which may
    // stay, holds no key either.
    expect(await storedKeys(page)).toEqual({ device: ["main_domain"], window: ["_HEADERS", "main_domain"] });
    expect(await page.evaluate(() => sessionStorage._HEADERS)).toBe('{"yv":"4"}');
  });

  // A cookie is removed only by naming the domain and path it was set with. One case is set for
  // the parent domain, the other for a deeper path, and /posts/345 on this host receives both
  // kinds.
  for (const place of [
    { domain: ".example.localhost", path: "/" },
    { domain: "acme.example.localhost", path: "/posts" },
  ]) {
    test(`an ended session reloads the page once, with cookies of ${place.domain}${place.path}`, async ({
      page,
      context,
      address,
    }) => {
      const keys = { shared_key: "long-ended-shared", session_key: "long-ended-session" };
      await context.addCookies(Object.entries(keys).map(([name, value]) => ({ name, value, ...place })));
      // Counts documents: one for the visit and one for the reload make 2. The pause before the
      // check gives a third the time to show up.
      let loads = 0;
      page.on("domcontentloaded", () => loads++);
      // The reload can interrupt this navigation, which then rejects although the page goes on as
      // it should.
      await page.goto(`${address.replace("localhost", "acme.example.localhost")}/posts/345`).catch(() => {});
      await expect(logIn(page)).toBeVisible();
      await page.waitForTimeout(500);
      expect(loads).toBe(2);
    });
  }

  test("a refused and a throttled request say so, and the screen stays", async ({ page, service, signIn }) => {
    await signIn("peter");
    await page.goto("/");
    await expect(shell(page)).toBeVisible();
    for (const [status, text] of [
      [405, "This is no longer available"],
      [429, "Too many requests"],
    ] as const) {
      await service.rule({ path: "/member_settings.json", status });
      // The rejection is swallowed inside the page, as evaluate would otherwise fail the test. The
      // notice must come from the client's own handling.
      await page.evaluate(() => ZELTO.y.request("/member_settings.json").catch(() => {}));
      await expect(toast(page)).toContainText(text);
    }
    await expect(shell(page)).toBeVisible();
  });
});

test("an app may keep its sessions to one window", async ({ page, context, service }) => {
  await service.settings("session-only");
  await page.goto("/");
  await fillIn(page, "peter", "test");
  await expect(shell(page)).toBeVisible();
  expect((await storedKeys(page)).device).not.toContain("shared_key");
  // Session storage survives a reload of its window, while a new tab in the same context starts
  // with an empty one. So the first stays signed in and the second does not.
  await page.reload();
  await expect(shell(page)).toBeVisible();
  const secondTab = await context.newPage();
  await secondTab.goto("/");
  await expect(logIn(secondTab)).toBeVisible();
});

test.describe("in a phone's browser", () => {
  test.use({
    userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/124.0.0.0 Mobile Safari/537.36",
  });

  const offered = (page: Page) => page.evaluate(() => ZELTO.store.getState().modals.modalType);

  test("the phone app is offered, but not to somebody who sets a new password", async ({ page, service }) => {
    await service.settings("offers");
    await page.goto("/");
    await expect(logIn(page)).toBeVisible();
    expect(await offered(page)).toBe("DOWNLOAD_NATIVE");
    await page.goto("/?pw_token=x");
    await expect(page.getByText("Choose a new password")).toBeVisible();
    // Read once the new screen is up, because an earlier null could just mean that the offer had
    // not come yet.
    expect(await offered(page)).toBeNull();
  });
});

test("an app that belongs to no organisation starts without asking anybody", async ({ page, service }) => {
  // The shell has to be in place before the page loads, since the start depends on it.
  await inPhoneShell(page, { bundleId: "com.halvane.hvall" });
  await page.goto("/");
  await expect(page).toHaveTitle("Halvane");
  expect(await page.evaluate(() => ZELTO.store.getState().loginSettings.currentForm)).toBe("native");
  // Not even the settings are asked for, so title and form come from what the app brings along.
  expect(await service.questions()).toEqual([]);
});

test("the desktop app reloads through its shell", async ({ page }) => {
  await inDesktopShell(page);
  await page.goto("/");
  await expect(page).toHaveTitle("Brevanta");
  await page.evaluate(() => ZELTO.y.reload());
  // Reloading is handed to the shell as a call. Others may be recorded beside it, so the list is
  // searched and not compared whole.
  expect(await shellCalls(page)).toContainEqual(["refresh-app", { params: {} }]);
});

/** The names of the elements on the screen whose icon has no picture. */
const emptyIcons = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll("[class*='fa-']")]
      .filter((icon) => icon.checkVisibility() && getComputedStyle(icon, "::before").content === "none")
      .map(({ className }) => className),
  );

test("the first list comes before all that it can do without, and with its icons", async ({
  page,
  service,
  signIn,
}) => {
  const late: string[] = [];
  // These requests are noted and let through, so the page itself behaves as usual.
  await page.route(/\/assets\/(icons-|PostEditor).*/, async (route) => {
    late.push(route.request().url());
    await route.continue();
  });
  const startAnew = async (address: string) => {
    // The page before it may still be fetching.
    await page.goto("about:blank");
    // Emptied in place, because the route above pushes into this same array, and only after the
    // blank page, so that latecomers of the old page are wiped as well.
    late.length = 0;
    await page.goto(address);
  };
  await signIn("alan");
  for (const [address, title] of Object.entries({ "/": "Home", "/bookmarks/0/posts": "Bookmarks" })) {
    await page.goto(address);
    await expect(page.locator("#altSubHeader")).toContainText(title);
    // Without this wait an undrawn screen would have no icons at all and pass as having no empty
    // ones.
    await expect(page.getByRole("link", { name: "Mini apps" })).toBeVisible();
    expect(await emptyIcons(page)).toEqual([]);
  }

  // A room's list begins when the room is there.
  await service.rule({ path: "/loops/12/posts", hold: "list" });
  await startAnew("/loops/12/posts");
  await expect(page.getByRole("heading", { name: "Sales <North>" }).first()).toBeVisible();
  // The room is shown while its list is held. The pause gives early requests the chance to appear
  // before the array is found empty.
  await page.waitForTimeout(300);
  expect(late).toEqual([]);
  await service.release("list");
  await expect.poll(() => late.length).toBeGreaterThan(0);

  // Members who go elsewhere before the room is there get the rest all the same.
  await service.rule({ path: "/loops/12", hold: "room" });
  await startAnew("/loops/12/posts");
  // The client is running but the room is still held, so nothing of the rest may have been fetched
  // yet.
  await page.waitForFunction(() => window.ZELTO?.y.isRun);
  expect(late).toEqual([]);
  // The hold on the room is not released: leaving for another screen must be enough to set the
  // remaining requests going.
  await page.evaluate(() => ZELTO.appRouter.navigate("/tasks", { trigger: true }));
  await expect.poll(() => late.length).toBeGreaterThan(0);
});
