/*
 * Checks the answers that members give to lessons, events and tasks, and what administrators see
 * of them. The tests press the buttons in the post view and then compare the page with what the
 * service has logged, so that an answer which merely looks right is told from one that was sent.
 * Where timing matters, a rule holds the service's reply until the test releases it. Each test
 * signs in as a member whose posts are in the state it needs.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const post = (page: Page) => page.locator("#postView");
/**
 * The match is exact because role names otherwise match by substring: "Attending" would also find
 * "Not Attending", and "Completed" would also find "Mark as Completed".
 */
const answer = (page: Page, name: string) => post(page).getByRole("button", { name, exact: true });
/**
 * Returns a function that takes a log and counts its entries, so the method and path can be fixed
 * before the log is fetched. The path may stand anywhere in the address.
 */
const sent = (method: string, path: string) => (log: { method: string; address: string }[]) =>
  log.filter((request) => request.method === method && request.address.includes(path)).length;

test("the last lesson completes its room, and opens what has waited for it", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/6/posts");
  await page.locator("#p379").click();
  await answer(page, "Mark as Completed").click();
  const message = page.locator("#newModalMsg");
  await expect(message).toContainText("Great job!");
  await expect(message).toContainText("Fire safety");
  await expectAccessible(page);
  await message.getByRole("button").click();
  await expect(answer(page, "Completed")).toBeVisible();
  await expect(page.locator("#p379")).toContainText("Complete");
  // The text match heeds case, so "Incomplete" does not satisfy the check for "Complete" above.
  // This one makes sure that the old label has gone as well.
  await expect(page.locator("#p379")).not.toContainText("Incomplete");
  await expect(page.locator("#headerBarTrainingStatus")).toHaveAttribute("style", /width: 100%/);
  await expect(page.getByText("Great Job! You've unlocked:")).toBeVisible();
  await page.getByRole("link", { name: "Fire drill for helpers" }).click();
  await expect(page).toHaveURL("/posts/360");
  await answer(page, "Attending").click();
  await expect(post(page).locator(".addToCalendarLinks")).toBeVisible();
});

test("a lesson that needs an approval waits for it, also when the page is drawn anew", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/371");
  // Found by its class, since its text is what changes during the test and could not serve to find
  // it again.
  const button = post(page).locator(".viewerInputCheckboxBtn");
  await expect(button).toHaveText("Awaiting approval");
  await button.click();
  await expect(button).toHaveText("Submit for approval");
  // Draws the view again without loading the page. The label must therefore come from the state
  // that the view keeps, not from what the click left in the document.
  await page.evaluate(() => ZELTO.postView?.render());
  await expect(button).toHaveText("Submit for approval");
  await button.click();
  await expect(button).toHaveText("Awaiting approval");
  await expect(page.locator("#newModalMsg")).toBeHidden();
});

test("nobody withdraws from an event on the day before it", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/355");
  await answer(page, "Not Attending").click();
  await expect(page.getByText("you can no longer withdraw")).toBeVisible();
  // Confirming the message only closes it: the member still attends, and the empty log shows that
  // no answer was sent.
  await page.locator("#confirmYes").click();
  await expect(answer(page, "Attending")).toHaveAttribute("aria-pressed", "true");
  expect(await service.log("/posts/355/viewer_input")).toEqual([]);

  // This event still allows a withdrawal, so the same press is accepted. Opening the post a second
  // time shows that the answer has outlasted the view in which it was given.
  await navigate(page, "/posts/356");
  await answer(page, "Not Attending").click();
  await expect(answer(page, "Not Attending")).toHaveAttribute("aria-pressed", "true");
  await openApp(page, "/posts/356");
  await expect(answer(page, "Not Attending")).toHaveAttribute("aria-pressed", "true");
});

test("two quick taps give one answer, and a refused one leaves the former", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 400/);
  await signIn("peter");
  await openApp(page, "/posts/379");
  const path = "/posts/379/viewer_input/*";
  // The reply is held so that the second click of the double click falls while the first answer is
  // on its way. Once released it is a refusal, whose message contains tags that must appear as
  // plain characters.
  await service.rule({ path, hold: "answer", status: 400, json: { errors: [{ message: "<b>Not</b> now" }] } });
  await answer(page, "Mark as Completed").dblclick();
  await expect(post(page).locator(".fetchingOverlay")).toBeVisible();
  await service.release("answer");
  await expect(page.getByText("Error thrown [<b>Not</b> now]")).toBeVisible();
  await expect(post(page).locator(".fetchingOverlay")).toHaveCount(0);
  await expect(answer(page, "Mark as Completed")).not.toHaveClass(/completed/);
  // Two clicks, one PUT: the second click must not have sent anything while the first was waiting.
  expect(sent("PUT", "viewer_input")(await service.log())).toBe(1);
});

test("administrators see all who come, and remind the others", async ({ page, service, signIn }) => {
  await signIn("ann");
  await openApp(page, "/posts/361");
  // The pattern is tied to the start of the name, which keeps "Not Attending" out. It can match
  // both the member's own answer button and the one with the number, and the last of them opens
  // the list.
  await post(page)
    .getByRole("button", { name: /^(70 )?Attending/ })
    .last()
    .click();
  const box = page.locator("#whoViewed");
  await expect(box).toContainText("Attending: 70 members");
  const names = box.getByRole("link");
  // The list grows by 30 names whenever its last one scrolls into view, so 70 members come as 30,
  // 60 and 70.
  await expect(names).toHaveCount(30);
  await expectAccessible(page);
  await names.last().scrollIntoViewIfNeeded();
  await expect(names).toHaveCount(60);
  await names.last().scrollIntoViewIfNeeded();
  await expect(names).toHaveCount(70);
  // Counts different links, since a page of names fetched twice could also bring the total to 70.
  expect(new Set(await names.evaluateAll((all) => all.map((name) => name.getAttribute("href")))).size).toBe(70);

  // Closing the box gives the focus back to the button that opened it, so keyboard users go on
  // where they were.
  await page.keyboard.press("Escape");
  await expect(post(page).getByRole("button", { name: "70 Attending" })).toBeFocused();
  await post(page).getByRole("button", { name: "No response" }).click();
  await box.getByRole("button", { name: "Notify all" }).click();
  await expect(page.getByText("A reminder has been sent.")).toBeVisible();
  await page.locator("#confirmYes").click();
  await post(page).getByRole("button", { name: "XLS" }).click();
  await page.getByRole("textbox", { name: "Where would you like the CSV emailed?" }).fill("boss@acme.test");
  await page.keyboard.press("Enter");
  await expect(page.getByText("boss@acme.test will receive an email shortly.")).toBeVisible();
  // Polls, because the mail may reach the outbox after the page has shown its message.
  await expect
    .poll(async () => (await service.outbox()).at(-1))
    .toMatchObject({ kind: "answers", to: "boss@acme.test", post_id: 361 });
});

test("a shared task shows how far the group is", async ({ page, signIn }) => {
  await signIn("sue");
  await openApp(page, "/posts/460");
  const progress = post(page).locator(".t-p-info");
  // The first number may not start with a zero, so some of the work must be done: "3/12 (25%)
  // tasks completed" passes, "0/12 (0%) tasks completed" does not.
  await expect(progress).toHaveText(/^[1-9]\d*\/\d+ \(\d+%\) tasks completed$/);
});
