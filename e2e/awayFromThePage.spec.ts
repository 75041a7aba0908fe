/*
 * Moves the browser's clock forward to see when an idle member is warned and signed out, and that
 * work in one window keeps another signed in. The clock is installed before the app opens, so that
 * the app's timers run on it, and a DELETE in the log of /login.json tells that a session was
 * ended. The last test is about something else: clicking a browser notification opens its address.
 */
import { expect, openApp, test } from "./harness.ts";

test("who is away for half an hour is warned, and then signed out", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  // Requests that are sent while the session ends are refused.
  expectedErrors.push(/status of 401/);
  await service.settings("idle");
  await page.clock.install();
  await signIn("peter");
  await openApp(page, "/");
  const warning = page.getByText("You have been inactive for a while");

  // The half hour begins with the member's first input.
  await page.clock.fastForward("02:00:00");
  await expect(warning).toHaveCount(0);
  await page.mouse.move(600, 300);
  await page.clock.fastForward("29:00");
  await expect(warning).toBeVisible();
  await page.mouse.move(600, 310);
  // The move just before began the half hour anew. Had it not counted, 29:00 + 28:59 would be far
  // past the limit and the log would not be empty.
  await page.clock.fastForward("28:59");
  expect(await service.log("/login.json")).toEqual([]);

  // 28:59 + 0:01 + 1:00 makes exactly thirty minutes since the last move.
  await page.clock.fastForward("00:01");
  await page.clock.fastForward("01:00");
  await expect(page.getByRole("button", { name: "Log In" })).toBeVisible();
  expect(await service.log("/login.json")).toMatchObject([{ method: "DELETE", member: "peter" }]);
});

test("after a night's sleep the first touch signs out, as soon as there is a network, and words wait", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/status of (401|500)/);
  await service.settings("idle");
  await page.clock.install();
  await signIn("peter");
  await openApp(page, "/posts/345");
  const comment = page.locator("#postView .jodit-wysiwyg");
  await comment.click();
  await comment.pressSequentially("Half a sentence");
  // Makes the sign-out fail at first, so the app has to try again.
  await service.rule({ path: "/login.json", status: 500, json: {} });
  await page.clock.fastForward("10:00:00");
  await page.mouse.click(600, 300);
  // Nobody can read or press anything, also while the session could not be ended.
  await expect.poll(() => service.log("/login.json")).toHaveLength(1);
  // The click must fail because something lies over the app; the short timeout keeps the test from
  // waiting long for that.
  await expect(page.locator("#client").click({ timeout: 1000 })).rejects.toThrow(/intercepts pointer events/);
  await page.clock.fastForward("01:00");
  await expect(page.getByRole("button", { name: "Log In" })).toBeVisible();

  await signIn("peter");
  await openApp(page, "/posts/345");
  // The unsent comment has outlived the sign-out and is back in the editor after the next sign-in.
  await expect(comment).toHaveText("Half a sentence");
});

test("who works in one window stays signed in, however long another lies idle", async ({ page, service, signIn }) => {
  await service.settings("idle");
  // A page of the same context shares cookies and storage with the first, as two windows of one
  // browser do.
  const idle = await page.context().newPage();
  await signIn("peter");
  for (const each of [idle, page]) {
    await each.clock.install();
    await openApp(each, "/");
    await each.mouse.move(600, 300);
  }
  // Nine rounds of five minutes, 45 in all, take the idle window well past the half hour, while
  // the other is never left for longer than five.
  for (let minutes = 0; minutes < 45; minutes += 5) {
    // Each page has its own clock, so both must be moved on by the same amount.
    for (const each of [page, idle]) await each.clock.fastForward("05:00");
    await page.mouse.move(600, 310 + minutes);
  }
  await expect(idle.getByText("You have been inactive for a while")).toHaveCount(0);
  expect(await service.log("/login.json")).toEqual([]);

  // From here on nobody works in either.
  await idle.clock.fastForward("29:30");
  await expect(idle.getByText("You have been inactive for a while")).toBeVisible();
});

test("a notification leads to its address", async ({ page, context, signIn }) => {
  await context.grantPermissions(["notifications"]);
  await page.addInitScript(() => {
    const { Notification } = window;
    window.Notification = class extends Notification {
      // Browsers without a window refuse notifications, even if a test grants them.
      static override readonly permission = "granted";
      constructor(title: string, options?: NotificationOptions) {
        super(title, options);
        // Keeps the notification within reach, so that the test can read it and click it through
        // an event.
        Object.assign(window, { shown: this });
      }
    };
  });
  await signIn("peter");
  await openApp(page, "/");
  const said = await page.evaluate(() => {
    const isShown = window.pushNotificationObject?.notifyBrowser?.("", "A new task", "/tasks", "pics/1.png");
    const { shown } = window as unknown as { shown: Notification };
    shown.dispatchEvent(new Event("click"));
    return [isShown, shown.title, shown.body, new URL(shown.icon).pathname];
  });
  expect(said).toEqual([true, "Acme", "A new task", "/cdn/pics/1.png"]);
  await expect(page).toHaveURL("/tasks");
});
