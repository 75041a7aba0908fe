/*
 * Exercises the window in which answers to an event, a lesson or a task are listed, filtered,
 * searched and changed. The tests open it through one shared helper and then read the rows, the
 * member count and the status line, which have to agree after a change. Several of them alter an
 * answer or delay a list while more rows are still to come, as a list fetched in pages can lose or
 * mix up members there.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const meeting = "/posts/361";
const lists = "/admin_get_list/31/viewer_input/361.json";
const rows = (page: Page) => page.locator(".mARow");

/**
 * The kind is part of the button's id, so "training" presses #training-admin-manage. Waiting for
 * the first row means that callers start with a filled list.
 */
async function manage(page: Page, post = meeting, kind = "event"): Promise<void> {
  await openApp(page, post);
  await page.locator(`#${kind}-admin-manage`).click();
  await expect(rows(page).first()).toBeVisible();
}

test("all who attend a large meeting are listed once", async ({ page, signIn }) => {
  await signIn("ann");
  await manage(page);
  await expect(page.locator("#mACount")).toHaveText("119 members");
  await expectAccessible(page);
  await page.locator("#mAAttending").click();
  await expect(page.locator("#mACount")).toHaveText("70 members");
  // Further rows come after scrolling, so the scroll is repeated until all 70 are there. The
  // distinct ids below then show that no member came twice.
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded();
    await page.locator("#manageAttendeesBodyList").evaluate((list) => list.scrollTo(0, list.scrollHeight));
    await expect(rows(page)).toHaveCount(70, { timeout: 300 });
  }).toPass();
  const ids = await rows(page).evaluateAll((all) => all.map(({ id }) => id));
  expect(new Set(ids).size).toBe(70);
  await expect(rows(page).filter({ hasText: "Dora Gone" })).toContainText("Disabled");
});

test("a changed answer leaves nobody out of the next pages", async ({ page, signIn }) => {
  await signIn("ann");
  await manage(page);
  await page.locator("#mANoResponse").click();
  const count = page.locator("#mACount");
  await expect(count).toHaveText("40 members");
  await expect(rows(page)).toHaveCount(30);
  // Two of the 40 now have an answer, so the service has 38 left under this filter. Asking at
  // offset 30 would bring 8 more and end at 38 rows; 40 means that nobody was skipped and the two
  // changed rows stayed.
  for (const name of ["Alan Appleby", "Ann Lee"]) {
    await rows(page).filter({ hasText: name }).getByRole("combobox").selectOption("Attending");
    await expect(page.locator("#mAStatus")).toHaveText("Saved");
  }
  await page.locator("#manageAttendeesBodyList").evaluate((list) => list.scrollTo(0, list.scrollHeight));
  await expect(rows(page)).toHaveCount(40);
});

test("the list shows who was searched for last", async ({ page, signIn, service }) => {
  await signIn("ann");
  await manage(page);
  await service.rule({ path: lists, hold: "first" });
  // The letters are typed one by one, so a search for "a" may go out before the one for "an". The
  // held answer is released once the right names show, and must not replace them.
  await page.getByPlaceholder("Search for a member").pressSequentially("an");
  const found = ["Alan Appleby", "Ann Lee", "Anna Berg", "Hannah Cole", "Jane Roe"];
  await expect(page.locator(".mAName")).toHaveText(found);
  await service.release("first");
  await expect(page.locator("#mACount")).toHaveText("5 members");
  await expect(page.locator(".mAName")).toHaveText(found);
});

test("a member is checked in, and a refused answer does not look saved", async ({
  page,
  signIn,
  service,
  expectedErrors,
}) => {
  // The refusal provoked further down makes the browser report a 400, so this test alone adds it
  // to the expected errors.
  expectedErrors.push(/status of 400/);
  await signIn("ann");
  await manage(page);
  const alan = rows(page).filter({ hasText: "Alan Appleby" });
  await alan.getByRole("checkbox").check();
  // Checking somebody in also sets the answer to Attending and locks it. Choosing Not Attending
  // later undoes both, so nobody is checked in and absent at once.
  await expect(alan.getByRole("combobox")).toHaveValue("Attending");
  await expect(alan.locator(".mALock")).toBeVisible();
  await expect(page.locator("#mAStatus")).toHaveText("Saved");
  await alan.getByRole("checkbox").uncheck();
  await expect(alan.locator(".mALock")).toBeHidden();
  // The keyboard reaches the answer below the lock.
  await alan.getByRole("checkbox").check();
  await alan.getByRole("combobox").selectOption("Not Attending");
  await expect(alan.getByRole("checkbox")).not.toBeChecked();
  await expect(alan.locator(".mALock")).toBeHidden();

  await service.rule({
    path: "/manage_attendees_update_status/*",
    status: 400,
    json: { errors: [{ message: "Too late" }] },
  });
  const ann = rows(page).filter({ hasText: "Ann Lee" });
  await ann.getByRole("combobox").selectOption("Attending");
  await expect(page.getByText("Too late")).toBeVisible();
  // The choice falls back to the value before the refused change. The status line must be empty
  // too, as "Saved" from the earlier change would read like success.
  await expect(ann.getByRole("combobox")).toHaveValue("No Response");
  await expect(page.locator("#mAStatus")).toBeEmpty();

  await page.keyboard.press("Escape");
  await expect(alan).toBeHidden();
});

test("narrow screens choose the filter from a list", async ({ page, signIn, service }) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("ann");
  await manage(page);
  await page.locator(".mADropFilter").selectOption("mANotAttending");
  await expect(page.locator("#mACount")).toHaveText("10 members");
  // Opening the window has already asked for a list, so the last request is the one made by the
  // filter. The plus sign is a space in form encoding; the display name is sent with an underscore
  // instead.
  const last = (await service.asked(lists)).at(-1);
  expect(last).toContain("value_looking_for=not+attending");
  expect(last).toContain("for_display_name=not_attending");
});

test("a lesson is approved, and a task's assignee is set to another status", async ({ page, signIn, elsewhere }) => {
  // The learner's page is opened before the approval and not loaded again, so it still shows the
  // old state when the button is pressed.
  const learner = await elsewhere("peter");
  await openApp(learner, "/posts/371");
  const answer = learner.locator("#postView .viewerInputCheckboxBtn");
  await expect(answer).toHaveText("Awaiting approval");
  await signIn("sue");
  await manage(page, "/posts/371", "training");
  const peter = rows(page).filter({ hasText: "Peter Plain" }).getByRole("combobox");
  await expect(peter).toHaveValue("pending");
  await peter.selectOption("1");
  await expect(page.locator("#mAStatus")).toHaveText("Saved");
  // His page does not know of it yet. A press there shows it, and withdraws nothing.
  await answer.click();
  await expect(answer).not.toHaveText("Awaiting approval");
  await expect(answer).toHaveClass(/completed/);
  // Opening the window again reads the answer from the service. The locator is resolved at each
  // use, so it finds the new row, and the value 1 shows that the learner's press changed nothing.
  await manage(page, "/posts/371", "training");
  await expect(peter).toHaveValue("1");

  await manage(page, "/posts/460", "task");
  const kim = rows(page).filter({ hasText: "Kim Forty" }).getByRole("combobox");
  await expect(kim).toHaveValue("In Progress");
  await kim.selectOption("Completed");
  await expect(page.locator("#mAStatus")).toHaveText("Saved");
  await page.locator("#mAClose").click();
  // The count on the post behind the window has to include the new status once the window is
  // closed.
  await expect(page.locator("#adminArea")).toContainText("3/4");
});
