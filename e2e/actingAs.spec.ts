/*
 * Drives the switch from the signed-in member's account into another one and back, by way of the
 * member's menu, the button on a member's page and a button that an organisation adds itself. Each
 * switch makes the page start anew, so the helpers wait for the load and for the start of the app
 * before a test goes on. The session keys lie in localStorage, and several tests copy it first, to
 * compare it after the return or after a switch that failed.
 */
import type { Page } from "@playwright/test";
import { expect, expectSignedIn, openApp, started, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";

/**
 * The spread makes a plain record of the storage, which can leave the browser and be compared as a
 * whole.
 */
const stored = (page: Page) => page.evaluate(() => ({ ...localStorage }));

/** Chooses an entry of the member's menu after which the page starts anew. */
async function choose(page: Page, entry: string): Promise<void> {
  await page.locator("#headerAvatar").click();
  // The wait begins before the click and is awaited after it; begun later, it could miss a quick
  // load and run into its timeout.
  const reloaded = page.waitForEvent("load");
  await page.locator("#userOptionsMenu").getByRole("button", { name: entry }).click();
  await reloaded;
  await started(page);
}

test("a manager acts as a member of the team, and returns", async ({ page, signIn }) => {
  await signIn("max");
  await openApp(page, "/");
  const own = await stored(page);
  await choose(page, "Peter Plain");
  await expectSignedIn(page, "Peter Plain");
  await expect(page.locator("#headerAvatar .userAvatar")).toHaveAttribute("title", "Peter Plain");
  // Only the way back is compared, as the current keys now belong to the other member. The id is
  // text because localStorage holds nothing but strings.
  expect(await stored(page)).toMatchObject({
    original_shared_key: own.shared_key,
    original_session_key: own.session_key,
    original_user_id: "6",
  });
  await choose(page, "Switch back");
  await expectSignedIn(page, "Max Mohr");
  // Compares the whole storage, so an `original_` key that was left behind would fail here.
  expect(await stored(page)).toEqual(own);
});

const switchOnProfile = async (page: Page) => {
  const reloaded = page.waitForEvent("load");
  await page.getByRole("button", { name: "Switch to this member" }).click();
  await reloaded;
  await started(page);
};

test("an administrator acts as the member whose page is open, and returns", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/members/5/profiles");
  const own = await stored(page);
  await switchOnProfile(page);
  await expectSignedIn(page, "Peter Plain");
  await choose(page, "Switch back");
  expect(await stored(page)).toEqual(own);
});

test("an organisation's own button opens the list of members", async ({ page, signIn }) => {
  await signIn("max");
  await openApp(page, "/");
  // The button joins the page after the app has started, so its click must work without a handler
  // bound to it at the start.
  await page.evaluate(() => {
    const button = Object.assign(document.createElement("button"), { id: "suToggle", textContent: "Switch" });
    button.style.cssText = "position: fixed; bottom: 0; right: 0; z-index: 200";
    document.getElementById("client")?.append(button);
  });
  const menu = page.locator("#suMenu");
  await page.locator("#suToggle").click();
  await expect(menu).toContainText("John Doe");
  await page.locator("#suX").click();
  await expect(menu).toBeHidden();
  await page.locator("#suToggle").click();
  const reloaded = page.waitForEvent("load");
  await menu.getByRole("button", { name: "John Doe" }).click();
  await reloaded;
  await started(page);
  await expectSignedIn(page, "John Doe");
  // The text is read without opening the menu again, since this check also accepts hidden
  // elements.
  await expect(menu).toContainText("Return to your account");
});

test.describe("a switch that fails", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("from a member's page", async ({ page, service, signIn }) => {
    await signIn("alan");
    await openApp(page, "/members/5/profiles");
    const own = await stored(page);
    await service.rule({ path: "/su/*", status: 403, json: { error: "Not now" } });
    // The helper waits for a load, so the page has to start anew after a refusal too.
    await switchOnProfile(page);
    expect(await stored(page)).toEqual(own);
    await expectSignedIn(page, "Alan Appleby");
  });

  // Between them the answers are an error with a reason, one without a body, markup in place of
  // JSON, and a `shared_key` without its `session_key`. Half a pair must not replace the stored
  // keys.
  for (const answer of [
    { status: 500, json: { error: "x" } },
    { status: 405 },
    { text: "<p>Please sign in to the hotel's network</p>" },
    { json: { shared_key: "half" } },
  ]) {
    // The answer is part of the title because Playwright wants the titles in a file to differ.
    test(`leaves the same member signed in: ${JSON.stringify(answer)}`, async ({ page, service, signIn }) => {
      await signIn("max");
      await openApp(page, "/");
      const own = await stored(page);
      await service.rule({ path: "/su/*", ...answer });
      await choose(page, "John Doe");
      expect(await stored(page)).toEqual(own);
      await expectSignedIn(page, "Max Mohr");
    });
  }
});

test("what is being written belongs to the member who wrote it", async ({ page, service, signIn }) => {
  await signIn("max");
  await openApp(page, "/loops/12/posts");
  await startPost(page, "Half a thought");
  await choose(page, "John Doe");
  await expectSignedIn(page, "John Doe");
  const saved = (await service.log("/posts")).filter(({ method }) => method === "POST");
  // Exactly one save is allowed, and under the first member: a draft sent after the switch would
  // be logged for the other one.
  expect(saved.map(({ member, body }) => [member, JSON.parse(body).title])).toEqual([["max", "Half a thought"]]);
});
