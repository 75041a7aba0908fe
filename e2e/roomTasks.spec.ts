/*
 * Checks the list of tasks in a room's column: its pages, filters and search, the changes made
 * within a row, comments, group tasks and refusals. Most locators start at #tasksCol, because a
 * task's status can also be shown in its post, outside the column. What the page displays is
 * compared with the request behind it, which sent decodes from the last logged change that is not
 * a GET. The checks on the page often double as the wait for that request, so they come before the
 * log is read.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

const tab = (page: Page) => page.locator("#tasksCol");
const rows = (page: Page) => tab(page).locator(".taskRow");
const row = (page: Page, id: number) => tab(page).locator(`#taskCells${id}`);
const progress = (page: Page) => tab(page).locator(".t-p-info");
const search = (page: Page) => tab(page).locator("#searchTasksInput");
const more = (page: Page) => tab(page).getByRole("button", { name: "View more" });
const cover = (page: Page) => page.locator("#modalBlackout");

/** The values of the last change that was sent to an address. */
const sent = async (service: TestService, path: string) =>
  Object.fromEntries(new URLSearchParams((await service.log(path)).findLast(({ method }) => method !== "GET")?.body));

test("a long list comes in pages", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/18/posts");
  await expect(progress(page)).toHaveText("0/45 (0%) tasks completed");
  await expect(rows(page)).toHaveCount(20);
  await more(page).click();
  await expect(rows(page)).toHaveCount(40);
  await more(page).click();
  await expect(rows(page)).toHaveCount(45);
  await expect(more(page)).toBeHidden();
  // The third page is not asked for from offset 40. The list is requested again from 0 with room
  // for three pages of 20, and since 60 exceeds the 45 tasks, the button goes away.
  expect((await service.asked("/tasks.json")).at(-1)).toContain("offset=0&limit=60");
});

test("a search for an assignee is forgotten in the next room", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/18/posts");
  await tab(page).getByRole("button", { name: "More options" }).click();
  await tab(page).getByRole("button", { name: "Search assignee" }).click();
  await expect(search(page)).toBeFocused();
  await search(page).pressSequentially("Anna");
  await search(page).press("Enter");
  // Waiting for the empty list makes sure that the search has been answered before its request is
  // looked up.
  await expect(tab(page)).toContainText("Nothing to show");
  await expect(search(page)).toHaveValue("Assigned to: Anna");
  const asked = new URLSearchParams((await service.asked("/tasks.json")).at(-1)?.split("?")[1]);
  // The name is sent as the assignee alone; a null for q shows that it is not searched for as a
  // word as well.
  expect([asked.get("assigned_to"), asked.get("q")]).toEqual(["Anna", null]);

  await navigate(page, "/loops/19/posts");
  // 7 of 9 is 77.8 percent, shown rounded as 78. The two rows below are the tasks still
  // unfinished.
  await expect(progress(page)).toHaveText("7/9 (78%) tasks completed");
  await expect(search(page)).toHaveValue("");
  await expect(rows(page)).toHaveCount(2);
  await expectAccessible(page);
});

test("a task is changed in its row", async ({ page, service, signIn }) => {
  await signIn("sue");
  await openApp(page, "/loops/19/posts");
  await expect(row(page, 452)).toContainText("John Doe");
  // Remembered to show at the end that four changes in the row, two of the status, one of the date
  // and one of the assignee, cost a single further request for the list.
  const lists = (await service.asked("/tasks.json")).length;
  const title = page.locator("#loopInfoTaskTitle452");

  // Nothing is refused here: the answer is merely held, so that the cover over the page can be
  // seen while the change is under way.
  await service.rule({ path: "/tasks/452.json", hold: "status" });
  await page.locator("#tasksCol #changeTaskStatus452").selectOption("completed");
  await expect(cover(page)).toContainText("Changing the status");
  await service.release("status");
  await expect(title).toHaveCSS("text-decoration-line", "line-through");
  await expect(progress(page)).toHaveText("8/9 (89%) tasks completed");
  await page.locator("#tasksCol #changeTaskStatus452").selectOption("in progress");
  await expect(title).toHaveCSS("text-decoration-line", "none");

  const dueDate = page.locator("#taskDueDate452");
  await dueDate.fill("03/15/2026");
  // Leaving the field is what sends the date.
  await dueDate.press("Tab");
  await expect(dueDate).toHaveClass(/loopInfoOverdueRed/);
  // Worked out in the page, because midnight depends on the browser's time zone. Month 2 is March,
  // and the division turns milliseconds into the seconds that are sent.
  const midnight = await page.evaluate(() => new Date(2026, 2, 15).getTime() / 1000);
  expect(await sent(service, "/tasks/452.json")).toMatchObject({ due_date: String(midnight) });

  await row(page, 452).locator(".remove").click();
  // Taking the assignee away names nobody in the request. The comparison with toEqual shows that
  // this one value is all that is sent.
  await expect.poll(() => sent(service, "/tasks/452.json")).toEqual({ edited_timestamp_ignore: "1" });
  // Only for the present assignees, which others may have changed.
  expect(await service.asked("/tasks.json")).toHaveLength(lists + 1);
  await openApp(page, "/loops/19/posts");
  // Opened anew, the page shows the date from the service, without the leading zero that was
  // typed.
  await expect(dueDate).toHaveValue("3/15/2026");
  await expect(row(page, 452).locator(".ts-control")).toBeVisible();
  await expect(row(page, 452)).not.toContainText("John Doe");
});

test("a comment is written below its task", async ({ page, signIn }) => {
  await signIn("sue");
  await openApp(page, "/loops/19/posts");
  const counter = row(page, 452).locator(".commentsCounter");
  const box = page.locator("#replyTaskTextAreaNew452");
  const save = page.locator("#commentBox452 .commentSave");
  await counter.click();
  await expect(box).toBeFocused();
  // Spaces alone count as no comment, so a notice appears instead of a request being accepted.
  await box.fill("  ");
  await save.click();
  await expect(toast(page)).toHaveText("Please write a comment first.");
  await box.fill("The beans are here.");
  // The comment stays while the list shows other tasks.
  await tab(page).getByRole("button", { name: "Mine" }).click();
  await expect(tab(page)).toContainText("Nothing to show");
  await tab(page).getByRole("button", { name: "All", exact: true }).click();
  // Saved by keyboard this time. The box then closes and the focus returns to the counter, so that
  // a keyboard user keeps their place.
  await save.press("Enter");
  await expect(counter).toHaveText("1");
  await expect(box).toBeHidden();
  await expect(counter).toBeFocused();
  await row(page, 452).getByRole("link").click();
  await expect(page.locator("#modalView")).toContainText("The beans are here.");
});

test("members see to their own group tasks", async ({ page, service, signIn }) => {
  await signIn("ann");
  await openApp(page, "/loops/14/posts");
  await expect(rows(page)).toHaveCount(5);
  await tab(page).getByRole("button", { name: "All", exact: true }).click();
  // For this member "All" still yields her own five tasks, and the heading says so.
  await expect(tab(page).locator("#tasksButtonSectionTitle")).toHaveText("My tasks");
  await expect(rows(page)).toHaveCount(5);
  await expect(row(page, 461)).toContainText("33%");
  await page.locator("#tasksCol #changeTaskStatus461").selectOption("Completed");
  await expect(progress(page)).toHaveText("4/5 (80%) tasks completed");
  // A group task is answered in its post, so the change goes to the post's address together with
  // the room, and not to /tasks as with the ordinary task above.
  expect(await sent(service, "/posts/461/viewer_input")).toMatchObject({ value: "Completed", loop_id: "14" });
  // The select in the post has to follow the one in the column.
  await expect(page.locator("#p461 select")).toHaveValue("Completed");
});

test.describe("what is refused", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("is said, and nothing looks saved or is lost", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, "/loops/18/posts");
    const priority = page.locator("#changeTaskPriority400");
    // No rule is set for this one: the service itself refuses the change. The select then returns
    // to "high", so that nothing looks saved.
    await priority.selectOption("low");
    await expect(toast(page)).toHaveText("Errors: Not available.");
    await expect(cover(page)).toBeHidden();
    await expect(priority).toHaveValue("high");

    // The tags in the message have to be shown as text, and the comment has to stay in its box for
    // another attempt.
    await service.rule({ path: "/posts/400/comments.json", status: 400, json: { error: "Closed <i>here</i>" } });
    await row(page, 400).locator(".commentsCounter").click();
    const box = page.locator("#replyTaskTextAreaNew400");
    await box.fill("Done soon");
    await page.locator("#commentBox400 .commentSave").click();
    await expect(toast(page)).toHaveText("Errors: Closed <i>here</i>");
    await expect(box).toHaveValue("Done soon");

    await service.rule({ path: "/tasks.json", status: 500, json: {} });
    await tab(page).locator("#taskStatusFilter").selectOption("completed");
    // The filter goes back with the list: had it stayed on "completed", it would contradict the 20
    // unfinished rows that are still shown. The unsent comment survives as well.
    await expect(tab(page).locator("#taskStatusFilter")).toHaveValue("incomplete");
    await expect(rows(page)).toHaveCount(20);
    await expect(box).toHaveValue("Done soon");
  });

  test("can be asked for again, with its figures", async ({ page, service, signIn }) => {
    await signIn("peter");
    // The tasks and their figures are separate requests, so both are refused, and the rules have
    // to stand before the room opens. One press on Reload must bring back both.
    for (const path of ["/tasks.json", "/progress/1/tasks.json"]) await service.rule({ path, status: 500, json: {} });
    await openApp(page, "/loops/18/posts");
    await tab(page).getByRole("button", { name: "Reload" }).click();
    await expect(rows(page)).toHaveCount(20);
    await expect(progress(page)).toHaveText("0/45 (0%) tasks completed");
  });

  test("leaves a group task as it was, also without an answer yet", async ({ page, service, signIn }) => {
    await signIn("hannah");
    await openApp(page, "/loops/14/posts");
    const status = page.locator("#tasksCol #changeTaskStatus460");
    // Read from the page and not written down, since the member may not have answered yet.
    // Whatever stood there has to be back after the refusal.
    const before = await status.inputValue();
    await service.rule({ path: "/posts/460/viewer_input/*", status: 500, json: {} });
    await status.selectOption("Completed");
    await expect(toast(page)).toBeVisible();
    await expect(status).toHaveValue(before);
  });
});
