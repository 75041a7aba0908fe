/*
 * The settings pane is checked on two sides: what it shows, and what it sends, which the helper
 * sent reads from the service's log. Turning off a whole way of notifying passes through a warning
 * first, while a single tick is sent at once. Reloads show what the service has kept, and the
 * refusals at the end show the pane going back to its former state.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const inbox = "/notifications/?type=priority";
/**
 * Changes are PUT to this path. The last test adds "/0" to it, both for the page's address and for
 * the request that is refused.
 */
const settings = "/notifications/1/member_settings";

const pane = (page: Page) => page.locator("#notificationSettings");
const warning = (page: Page) => page.locator("#notificationsModal");
/**
 * The name is built from the way: "Push" finds the switch "Push notifications".
 */
const all = (page: Page, way: "Email" | "Push") => pane(page).getByRole("switch", { name: `${way} notifications` });
const tick = (page: Page, name: string) => pane(page).getByRole("checkbox", { name });
/** The settings that were sent, one a request. */
const sent = async (service: { log(path: string): Promise<{ method: string; body?: string }[]> }) =>
  (await service.log(settings)).filter(({ method }) => method === "PUT").map(({ body }) => body);

test("all messages of a way go off after a warning", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, inbox);
  const email = all(page, "Email");
  await email.click();
  await expect(warning(page)).toContainText("If you turn off Email notifications, Acme cannot tell you");
  await expectAccessible(page);
  await warning(page).getByRole("button", { name: "Close" }).click();
  await expect(warning(page)).toBeHidden();
  await expect(email).toBeChecked();
  // Closing the warning is the same as never having clicked: the switch is still on and nothing
  // was sent.
  expect(await sent(service)).toEqual([]);

  await email.click();
  await warning(page).getByRole("button", { name: "Turn off anyway" }).click();
  await expect(email).not.toBeChecked();
  // The tick keeps its own value and is only marked as overruled. The mark is a class, since the
  // tick can still be clicked, as the next test does.
  await expect(tick(page, "Likes: Email")).toHaveClass(/checked disabled/);
  await expect(tick(page, "Likes: Push")).not.toHaveClass(/disabled/);
  // The switch may change before the request is in the log, so the log is asked repeatedly.
  await expect.poll(() => sent(service)).toEqual(["global_email=0"]);

  await page.reload();
  await expect(email).not.toBeChecked();
});

test("a tick that is overruled is kept for later", async ({ page, service, signIn }) => {
  // Done before the app opens, so that the pane is drawn with emails off from the beginning.
  await service.as("peter", "PUT", settings, { global_email: 0 });
  await signIn("peter");
  await openApp(page, inbox);
  const email = all(page, "Email");
  await expect(email).not.toBeChecked();
  // The click changes the stored value from on to off even though no emails go out now; the toast
  // explains why nothing else happens.
  await tick(page, "Likes: Email").click();
  await expect(toast(page)).toContainText(
    "All email notifications are currently off. Turn them on to receive emails for this action.",
  );
  await expect(tick(page, "Likes: Email")).not.toBeChecked();
  await pane(page).getByLabel("Notify me about unread chat messages").selectOption("After 15 minutes");
  // Only the last two bodies count, which leaves out the PUT that prepared the test. "After 15
  // minutes" is sent as the number 15.
  await expect.poll(async () => (await sent(service)).slice(-2)).toEqual(["likes_email=0", "inactiveChatMsg=15"]);

  // Turning the emails on again needs no warning.
  await email.click();
  await expect(tick(page, "Mentions: Email")).not.toHaveClass(/disabled/);
  await page.reload();
  await expect(email).toBeChecked();
  // The change made while emails were off has outlived both the switch and the reload.
  await expect(tick(page, "Likes: Email")).not.toBeChecked();
  await expect(pane(page).getByLabel("Notify me about unread chat messages")).toHaveValue("15");
});

test("the warning also leads to the subscriptions, to choose among them", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, inbox);
  await all(page, "Push").click();
  await warning(page).getByRole("button", { name: "Manage subscriptions" }).click();
  await expect(page).toHaveURL("/subscribed");
  await expect(page.locator("#subscribeSettings")).toContainText("Saved searches");
  await page.locator("#subscribeSettings").getByRole("link", { name: "Edit my notification settings" }).click();
  // Leaving the warning by this button is no consent: push notifications are still on.
  await expect(all(page, "Push")).toBeChecked();
});

test("another language comes with the next address", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, inbox);
  // The wait starts before the choice that causes the answer; started afterwards, it could miss a
  // quick one.
  const saved = page.waitForResponse("**/members/0/language*");
  await pane(page).getByLabel("Language").selectOption("Deutsch (de-DE)");
  await saved;
  // The open page keeps its English text. Only a full load brings the new language.
  await expect(pane(page).getByRole("heading")).toHaveText("Notification settings");
  // The move to the next address has to be a real page load, and this wait would run out if the
  // app merely changed its screen.
  const loaded = page.waitForEvent("load");
  await navigate(page, "/subscribed");
  await loaded;
  await expect(page.locator("#subscribeSettings h2")).toHaveText("[de] Subscriptions");
});

test("members without chats, or with only one language, are not asked about them", async ({ page, signIn }) => {
  await signIn("nina");
  await openApp(page, inbox);
  // Waits until the pane is drawn. The check for a missing word below would also pass on an empty
  // pane.
  await expect(tick(page, "Likes: Push")).toBeVisible();
  await expectAccessible(page);
  await expect(pane(page)).not.toContainText("chat");
  await page.evaluate(() => {
    // Cuts the list to one language and draws the pane again. With no chats either, not a single
    // select box may be left.
    ZELTO.availableLanguages = ZELTO.availableLanguages?.slice(0, 1);
    ZELTO.notificationSettingsView.render();
  });
  await expect(pane(page).getByRole("combobox")).toHaveCount(0);
});

test.describe("refusals", () => {
  // The browser itself logs each answer with status 500, which would otherwise count as an
  // unexpected error.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("leave every setting as it was", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, inbox);
    // The answer is held back, which gives the test time to look at the pane between the click and
    // the refusal.
    const refuse = () => service.rule({ path: settings, method: "PUT", status: 500, json: {}, hold: "change" });

    await refuse();
    await tick(page, "Likes: Push").click();
    // The tick changes at once, before the service has answered, and returns to its old state when
    // the refusal arrives.
    await expect(tick(page, "Likes: Push")).not.toBeChecked();
    await service.release("change");
    await expect(tick(page, "Likes: Push")).toBeChecked();
    await expect(toast(page)).toBeVisible();

    await refuse();
    await all(page, "Push").click();
    await warning(page).getByRole("button", { name: "Turn off anyway" }).click();
    await service.release("change");
    await expect(all(page, "Push")).toBeChecked();
    // The look of the switch has to go back along with its state, and the ticks below it must no
    // longer be marked as overruled.
    await expect(all(page, "Push")).toHaveClass(/\bon\b/);
    await expect(tick(page, "Likes: Push")).not.toHaveClass(/disabled/);

    await service.rule({ path: "/members/0/language", status: 500, json: {} });
    const language = pane(page).getByLabel("Language");
    await language.selectOption("de-DE");
    // The box shows the old language again after the refusal, not the one that was picked.
    await expect(language).toHaveValue("en-US");
    await navigate(page, "/subscribed");
    await expect(page.locator("#subscribeSettings")).toBeVisible();
  });

  test("settings that cannot be had can be asked for again", async ({ page, service, signIn }) => {
    await signIn("peter");
    await service.rule({ path: `${settings}/0`, status: 500, json: {} });
    await openApp(page, `${settings}/0`);
    // The rule is not lifted before this click, yet the settings arrive: the refusal holds for the
    // first request only.
    await page.locator("#infoViewContent").getByRole("button", { name: "Reload" }).click();
    await expect(all(page, "Push")).toBeChecked();
  });
});
