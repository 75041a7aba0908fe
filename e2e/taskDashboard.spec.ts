/*
 * Works through the task dashboard as several members and compares three things: the rows on the
 * screen, the requests the service has logged and the fields it has stored. The small helpers
 * return locators that are looked up anew at each use, so they stay valid when the list is drawn
 * again. saved tells what was sent, fieldsOf what was kept. Tests about slow or failing answers
 * lay their rule before the action that needs it, and release a held answer by its name.
 */
import type { Locator, Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

const board = (page: Page) => page.locator("#wideScreenViewContent");
const rows = (page: Page) => board(page).locator("ul > li");
/**
 * An opened member's row holds a list of its own, whose rows match the selector as well. If the
 * text stands in an inner row, the outer one contains it too, and last picks the inner one because
 * it comes later in the document.
 */
const row = (page: Page, text: string) => rows(page).filter({ hasText: text }).last();
const dialog = (page: Page) => page.getByRole("dialog");
const openTab = (page: Page, name: string) => page.getByRole("tab", { name }).click();
const scrollToEnd = (page: Page) => rows(page).last().scrollIntoViewIfNeeded();

const own = "/members/5/tasks.json";
/**
 * Compared as text, so the order of the parameters counts. Other questions are made from this one
 * by putting their parameters in before "&offset".
 */
const firstQuestion = `${own}?completeness=incomplete&sort=due_date_asc&offset=0&debug=1`;

async function saved(service: TestService): Promise<unknown[]> {
  const requests = (await service.log("/tasks/")).filter(({ method }) => method === "PUT");
  // A PUT without a body makes JSON.parse throw on the empty text, so it fails the test instead of
  // passing as an empty change.
  return requests.map(({ address, body }) => [address, JSON.parse(body ?? "")]);
}

/** The fields of a task as the service has them. */
async function fieldsOf(service: TestService, post: number) {
  // Reads as sue whoever is signed in on the page, so the result does not depend on what that
  // member may see. If the answer has no post, the result is an empty object, and a poll for one
  // of its fields goes on.
  const { answer } = (await service.as("sue", "GET", `/posts/${post}`)) as {
    answer: { posts: { content: { form: Record<string, { value: unknown }> } }[] };
  };
  const fields = Object.entries(answer.posts[0]?.content.form ?? {});
  return Object.fromEntries(fields.map(([name, { value }]) => [name, value]));
}

test("the member's own tasks come page by page", async ({ page, service, signIn }) => {
  await signIn("peter");
  // Holding the first answer keeps the placeholders on the screen long enough to be counted.
  await service.rule({ path: own, hold: "first" });
  await openApp(page, "/tasks");
  await expect(board(page).locator(".placeholderRows > div")).toHaveCount(3);
  await service.release("first");
  await expect(rows(page)).toHaveCount(20);
  expect(await service.asked(own)).toEqual([firstQuestion]);
  await expect(board(page)).toContainText("45 tasks");
  await expectAccessible(page);
  // The list grows by 20 at a time: 20, 40 and then the remaining 5, which makes the 45 of the
  // heading.
  for (const count of [40, 45]) {
    await scrollToEnd(page);
    await expect(rows(page)).toHaveCount(count);
  }
  // At the end of the list one more scroll must not ask again. The offsets below stop at 40.
  await scrollToEnd(page);
  const titles = await rows(page).locator(".openModal").allTextContents();
  // 45 different titles show that no page repeats a task of another, which the number of rows
  // alone would not tell.
  expect(new Set(titles).size).toBe(45);
  const offsets = (await service.asked(own)).map((address) => /offset=(\d+)/.exec(address)?.[1]);
  expect(offsets).toEqual(["0", "20", "40"]);
});

test("a status changes where it stands, and no task is skipped for it", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/tasks");
  const first = row(page, "Task 01");
  await first.getByLabel("Status").selectOption("In Progress");
  // The choice is sent in lower case and along with the assignee, here Peter himself. The poll
  // compares the whole list, so a second save would fail it.
  const body = { edited_timestamp_ignore: 1, assigned_to: ["users-5"], done: "in progress", changeStatusOnly: 1 };
  await expect.poll(() => saved(service)).toEqual([["/tasks/400.json", body]]);
  await openApp(page, "/tasks");
  await expect(first.getByLabel("Status")).toHaveValue("In Progress");
  await expect(first.getByLabel("Priority")).toBeDisabled();
  await expect(first.getByLabel("Due date")).toBeDisabled();

  await first.getByLabel("Status").selectOption("Completed");
  // The service must have the change before the list goes on, or the next page would be asked for
  // while the order is still the old one.
  await expect.poll(async () => (await fieldsOf(service, 400)).done).toBe("completed");
  // The list asks for incomplete tasks. Once Task 01 is completed, 44 are left and the former 21st
  // moves up to the 20th place, so a plain offset of 20 would skip it. Reaching 45 rows, with the
  // completed one still among them, shows that it came along.
  for (const count of [40, 45]) {
    await scrollToEnd(page);
    await expect(rows(page)).toHaveCount(count);
  }
});

test("a new list shows what was changed just before", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/tasks");
  // The save is still under way when another order is chosen. A list read too early would bring
  // back the old status, so the row is checked after the save has been released and the search has
  // run.
  await service.rule({ path: "/tasks/400.json", hold: "save" });
  await row(page, "Task 01").getByLabel("Status").selectOption("In Progress");
  await board(page).getByLabel("Sort by").selectOption("creation_date_desc");
  await service.release("save");
  await board(page).getByRole("searchbox").fill("task 01");
  await expect(rows(page)).toHaveCount(1);
  await expect(row(page, "Task 01").getByLabel("Status")).toHaveValue("In Progress");
});

test.describe("a change that fails", () => {
  test.use({ expectedErrors: [/500/] });

  test("says so, and stays in the row", async ({ page, service, signIn }) => {
    await signIn("peter");
    await openApp(page, "/tasks");
    const status = row(page, "Task 01").getByLabel("Status");
    await service.rule({ path: "/tasks/400.json", status: 500, json: { error: "x" } });
    await status.selectOption("Completed");
    await expect(toast(page)).toHaveText("Failed to save changes");
    // The refused choice is not turned back. The row keeps "Completed" and marks the field as
    // invalid, so the member can see what was not saved.
    await expect(status).toHaveValue("Completed");
    await expect(status).toHaveAttribute("aria-invalid", "true");
    // An answer without the task counts as a failure.
    await service.rule({ path: "/tasks/401.json", json: {} });
    await row(page, "Task 02").getByLabel("Status").selectOption("Completed");
    await expect(row(page, "Task 02").getByLabel("Status")).toHaveAttribute("aria-invalid", "true");
    // The last choice counts, however late the answer to the one before is.
    const other = row(page, "Task 03").getByLabel("Status");
    await service.rule({ path: "/tasks/402.json", hold: "first", status: 500, json: { error: "x" } });
    await other.selectOption("Completed");
    await other.selectOption("In Progress");
    await service.release("first");
    // The held save ends with 500, yet the one after it still goes out and is stored. The field
    // must end up valid, as the failure belongs to a choice that no longer counts.
    await expect.poll(async () => (await fieldsOf(service, 402)).done).toBe("in progress");
    await expect(other).toHaveAttribute("aria-invalid", "false");
  });
});

test("the search follows the typing, and forgets it with the tab", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/tasks");
  await expect(rows(page)).toHaveCount(20);
  const box = board(page).getByRole("searchbox");
  await box.pressSequentially("abc & #d");
  await expect(board(page)).toContainText("No results");
  // Typed and cleared in one go: the text must not come back.
  await box.evaluate((field: HTMLInputElement) => {
    // All three steps run in one call, so no timer of the page can fire between typing and
    // clearing.
    field.focus();
    document.execCommand("insertText", false, "e");
    field.parentElement?.querySelector("button")?.click();
  });
  await expect(rows(page)).toHaveCount(20);
  // Gives a delayed search for the cleared text time to go out. If it did, the list of requests
  // below would have one entry too many.
  await page.waitForTimeout(600);
  const question = (q: string) => firstQuestion.replace("&offset", `${q}&offset`);
  // The whole text was typed key by key but asked for once. "&" and "#" must be encoded as %26 and
  // %23, or they would end the value of q early.
  expect(await service.asked(own)).toEqual([firstQuestion, question("&q=abc%20%26%20%23d"), firstQuestion]);

  // The rows have a field named "Priority" too. The first one in the document is the filter above
  // them.
  await board(page).getByLabel("Priority").first().selectOption("High");
  await expect.poll(async () => (await service.asked(own)).at(-1)).toBe(question("&priority=High"));
  await openTab(page, "Assigned by me");
  await openTab(page, "Assigned to me");
  await expect.poll(async () => (await service.asked(own)).at(-1)).toBe(firstQuestion);
  await expect(board(page).getByLabel("Priority").first()).toHaveValue("all");
});

test("managers see how far their team is", async ({ page, service, signIn }) => {
  await signIn("max");
  await openApp(page, "/tasks");
  await openTab(page, "My team's members");
  await expect(board(page)).toContainText("70 members");
  await board(page).getByRole("searchbox").fill("jo");
  const john = row(page, "John Doe");
  // Two of three tasks are done, and 2 / 3 is shown as 66.67%, rounded to two places.
  await expect(john).toContainText("66.67%");
  await expect(john).toContainText("2/3 Tasks");
  await john.getByRole("button", { name: "Show Tasks" }).click();
  await expect(john.locator("li")).toHaveCount(3);
  const answer = john.getByLabel("User's Status");
  await expect(answer).toHaveValue("Completed");
  await expect(answer).toBeDisabled();

  await page.getByTitle("User Attributes").click();
  // Confirming without an attribute must leave the dialog open.
  await dialog(page).getByRole("button", { name: "Confirm" }).click();
  await expect(dialog(page)).toBeVisible();
  await dialog(page).getByLabel("Select Attribute").selectOption("Department");
  await dialog(page).getByLabel("Enter Value").fill("Sales");
  await page.keyboard.press("Enter");
  await expect(dialog(page)).toHaveCount(0);
  const chip = page.getByTitle("Click to remove");
  await expect(chip).toHaveText("Department = Sales");
  const lastQuestion = async () => (await service.asked("/myTeamTasksDashboard")).at(-1);
  await expect.poll(lastQuestion).toContain("&q=jo&type_of_member=both&department=Sales&offset=0");
  await chip.click();
  // The chip disappears with the click that removes it, so the focus has to move to the button or
  // the keyboard would lose its place.
  await expect(page.getByTitle("User Attributes")).toBeFocused();
  await openTab(page, "My team's tasks");
  await openTab(page, "My team's members");
  // The sort order is directly followed by type_of_member. With "jo" still in the search, "&q=jo"
  // would stand between them, as it did above.
  await expect.poll(lastQuestion).toContain("sort=due_date_asc&type_of_member=both&offset=0");
  await expect(chip).toHaveCount(0);
  await expect(board(page).getByRole("searchbox")).toHaveValue("");
});

test("one member's tasks are open at a time", async ({ page, signIn }) => {
  await signIn("sue");
  await openApp(page, "/tasks");
  await openTab(page, "My team's members");
  await rows(page).filter({ hasText: "Ann Lee" }).getByRole("button", { name: "Show Tasks" }).click();
  await expect(rows(page).filter({ hasText: "Ann Lee" }).locator("li")).toHaveCount(10);
  await rows(page).filter({ hasText: "Hannah Cole" }).getByRole("button", { name: "Show Tasks" }).click();
  await expect(rows(page).filter({ hasText: "Hannah Cole" }).locator("li")).toHaveCount(7);
  // Opening the second member's tasks has closed the first one's: a single button to hide tasks is
  // left.
  await expect(page.getByRole("button", { name: "Hide Tasks" })).toHaveCount(1);
});

test("the team's tasks come as a table by mail", async ({ page, service, signIn }) => {
  await signIn("max");
  await openApp(page, "/tasks");
  await openTab(page, "My team's members");
  const confirm = dialog(page).getByRole("button", { name: "Confirm" });
  await page.getByTitle("Click to download").click();
  // Confirming without an address just closes the dialog. The log at the end holds one request, so
  // this one sent nothing.
  await confirm.click();
  await expect(dialog(page)).toHaveCount(0);
  await page.getByTitle("Click to download").click();
  await dialog(page).getByLabel("Email address").fill("max+1@acme.test");
  await page.keyboard.press("Enter");
  await expect(toast(page)).toHaveText("Processing... You will receive an email shortly");
  // The plus sign is sent as %2B, because a bare "+" in a query is commonly read as a space.
  expect(await service.asked("/xls")).toEqual(["/xls/1/tasks.json?email_address=max%2B1%40acme.test"]);
});

test.describe("assignees", () => {
  const assignees = (page: Page) => row(page, "Tidy up").getByRole("button", { name: "Assigned To" });

  test("are changed together, once the service has it", async ({ page, service, signIn }) => {
    await signIn("sue");
    await openApp(page, "/tasks");
    await openTab(page, "Assigned by me");
    await expect(assignees(page)).toHaveText("6 people");
    await assignees(page).click();
    const list = dialog(page).locator(".taskDashboardAssignedToList");
    for (const name of ["Ann Lee", "Anna Berg"])
      await list.getByRole("listitem").filter({ hasText: name }).getByRole("button").click();
    await expect(list.getByText("Marked For Removal")).toHaveCount(2);
    await dialog(page).getByPlaceholder("search for user").fill("peter");
    await page.getByRole("option", { name: "Peter Plain" }).click();
    await service.rule({ path: "/tasks/450.json", hold: "save" });
    const confirm = dialog(page).getByRole("button", { name: "Confirm" });
    // Two quick clicks must lead to one save, which is counted further down.
    await confirm.dblclick();
    await expect(confirm).toHaveAttribute("aria-busy", "true");
    // The row keeps the old number while the save is held. After the release it is 6 - 2 + 1 = 5.
    await expect(assignees(page)).toHaveText("6 people");
    await service.release("save");
    await expect(dialog(page)).toHaveCount(0);
    await expect(assignees(page)).toHaveText("5 people");
    expect(await saved(service)).toHaveLength(1);
    // Peter, who was added, comes first, and the group counts as one of the five. toMatchObject
    // ignores further fields of an entry but not further entries.
    const ids = [{ user_id: 5 }, { user_id: 22 }, { user_id: 40 }, { user_id: 18 }, { group_id: 2 }];
    expect((await fieldsOf(service, 450)).assigned_to).toMatchObject(ids);
  });

  test("stay as others have chosen them, in the dashboard and in a room's list", async ({
    page,
    service,
    signIn,
    elsewhere,
  }) => {
    await signIn("sue");
    await openApp(page, "/tasks");
    await openTab(page, "Assigned by me");
    const coffee = row(page, "Find a new coffee");
    await expect(coffee.getByRole("button", { name: "Assigned To: jdoe" })).toBeVisible();
    const room = await elsewhere("alan");
    await openApp(room, "/loops/19/posts");
    const box = room.locator("#tasksCol #taskCells452");
    const namesIn = async () => {
      const entries = (await fieldsOf(service, 452)).assigned_to as { user_id?: number }[];
      // Compares as numbers. The default sort compares as text and would put 12 before 5 and 7.
      return entries.map(({ user_id }) => user_id).toSorted((one = 0, other = 0) => one - other);
    };
    const addThere = async (name: string) => {
      await box.getByRole("combobox", { name: "Search for a member" }).fill(name);
      await room.getByRole("option", { name }).first().click();
      await expect(room.locator("#modalBlackout")).toBeHidden();
    };
    const addHere = async (name: string) => {
      await coffee.getByRole("button", { name: "Assigned To" }).click();
      await dialog(page).getByPlaceholder("search for user").fill(name);
      await page.getByRole("option", { name }).first().click();
      await dialog(page).getByRole("button", { name: "Confirm" }).click();
      await expect(dialog(page)).toHaveCount(0);
    };

    await addThere("Peter Plain");
    // The dashboard was loaded when John (7) was the only assignee and has not been told about
    // Peter (5). Saving just what it knows plus Ann (12) would drop Peter, so the change must be
    // joined with what the service has now.
    await addHere("Ann Lee");
    await expect(coffee.getByRole("button", { name: "Assigned To: 3 people" })).toBeVisible();
    expect(await namesIn()).toEqual([5, 7, 12]);

    // Ann is not in the room's window yet, and somebody else has given the task another title and status.
    await service.as("sue", "PUT", "/posts/452", { status: "visible", title: "Tea", done: "in progress" });
    // Months count from 0 in Date.UTC, so 1 is February. The service keeps seconds, hence the
    // division by 1000.
    await service.as("sue", "PUT", "/tasks/452", { due_date: Date.UTC(2027, 1, 10) / 1000 });
    // The room's window still knows just John and Peter. Taking John out there must leave Ann in
    // place, although that window has not shown her yet.
    await box.locator(".item", { hasText: "John" }).locator(".remove").click();
    await expect(box).toContainText("Ann Lee");
    await expect(box).toContainText("Peter Plain");
    await expect(room.locator("#modalBlackout")).toBeHidden();
    expect(await namesIn()).toEqual([5, 12]);

    // Changing the priority brings the row up to date with what others have done: status, date and
    // assignees. The dashboard still counted John among its three people, and this save must not
    // bring him back.
    await coffee.getByLabel("Priority").selectOption("High");
    await expect(coffee.getByLabel("Status")).toHaveValue("In Progress");
    await expect(coffee.getByLabel("Due date")).toHaveValue("Feb 10, 2027");
    await expect(coffee.getByRole("button", { name: "Assigned To: 2 people" })).toBeVisible();
    expect(await namesIn()).toEqual([5, 12]);
  });

  test("stay when further changes of the task follow on a slow line, one of them refused", async ({
    page,
    service,
    signIn,
    expectedErrors,
  }) => {
    expectedErrors.push(/500/);
    await signIn("sue");
    await openApp(page, "/tasks");
    await openTab(page, "Assigned by me");
    const coffee = row(page, "Find a new coffee");
    await coffee.getByRole("button", { name: "Assigned To" }).click();
    await dialog(page).getByPlaceholder("search for user").fill("Ann Lee");
    await page.getByRole("option", { name: "Ann Lee" }).first().click();
    // The present assignees cannot be had in time, and the change itself is late.
    await service.rule({ path: "/tasks.json", delay: 3000, times: 0 });
    // Three saves go to this path: the assignees, the priority and the status. One is held and one
    // is refused, and the last status must be stored all the same.
    await service.rule({ path: "/tasks/452.json", hold: "save" });
    await service.rule({ path: "/tasks/452.json", status: 500 });
    await dialog(page).getByRole("button", { name: "Confirm" }).click();
    // Leaves the dialog while its save is still under way, so that the row can be worked on before
    // the answer comes.
    await page.keyboard.press("Escape");
    await coffee.getByLabel("Priority").selectOption("High");
    await coffee.getByLabel("Status").selectOption("In Progress");
    await service.release("save");
    // Reading the present assignees takes 3 seconds a time here, so the usual time for a poll
    // could run out.
    await expect.poll(async () => (await fieldsOf(service, 452)).done, { timeout: 20_000 }).toBe("in progress");
    // Ann must still be stored beside John. A later save that carried the old list of assignees
    // would have removed her.
    expect((await fieldsOf(service, 452)).assigned_to).toMatchObject([{ user_id: 12 }, { user_id: 7 }]);
  });

  test("are chosen by keyboard, however quick the typing", async ({ page, service, signIn }) => {
    await signIn("sue");
    await openApp(page, "/tasks");
    await openTab(page, "Assigned by me");
    // "as const" makes each pair a tuple, so that title is typed as text and post as a number
    // instead of either.
    for (const [title, post] of [
      ["Find a new coffee", 452],
      ["Read the new safety", 460],
    ] as const) {
      await row(page, title).getByRole("button", { name: "Assigned To" }).click();
      const field = dialog(page).getByRole("combobox");
      await field.pressSequentially("nobody");
      await field.press("Enter");
      await expect(page.getByText("No results")).toBeVisible();
      // With no result to choose, Enter must neither save nor close the dialog. The steps that
      // follow still need the field.
      await field.press("Enter");
      // Holds the answer for "peter" alone and is laid anew in each round, since the release below
      // uses it up.
      await service.rule({ path: "/search.json", query: "q=peter", hold: "peter" });
      await field.fill("peter");
      await field.press("Enter");
      // Confirmed before Peter was found: nothing is saved without him.
      await field.press("Tab");
      await page.keyboard.press("Enter");
      await expect(toast(page)).toContainText("peter");
      await service.release("peter");
      // The refused confirmation leads back to the field, where Peter can now be chosen. The first
      // Enter takes him and empties the field; the next one, in the empty field, confirms.
      await expect(field).toBeFocused();
      await field.press("Enter");
      await expect(dialog(page).getByRole("button", { name: "Remove" })).toHaveCount(1);
      await expect(field).toHaveValue("");
      await field.press("Enter");
      await expect(dialog(page)).toHaveCount(0);
      expect((await fieldsOf(service, post)).assigned_to).toContainEqual(expect.objectContaining({ user_id: 5 }));
    }
  });

  test("stay when somebody is quicker than their names", async ({ page, service, signIn }) => {
    await signIn("sue");
    await openApp(page, "/tasks");
    await openTab(page, "Assigned by me");
    const before = (await fieldsOf(service, 450)).assigned_to;
    // The dialog knows who is assigned before it knows what they are called. With the names held
    // back it shows placeholders, yet it can already be confirmed.
    await service.rule({ path: "/info/1/members.json", hold: "names" });
    await assignees(page).click();
    await expect(dialog(page).locator(".placeholderRows > div")).toHaveCount(3);
    await dialog(page).getByRole("button", { name: "Confirm" }).click();
    await expect(dialog(page)).toHaveCount(0);
    await service.release("names");
    expect(await saved(service)).toHaveLength(1);
    // A save made without the names must not lose anybody. toEqual compares complete entries, so a
    // changed field would be noticed as well.
    expect((await fieldsOf(service, 450)).assigned_to).toEqual(before);
  });

  test("are only shown to those who are not in charge", async ({ page, signIn }) => {
    await signIn("max");
    await openApp(page, "/tasks");
    await openTab(page, "My team's tasks");
    await row(page, "Find a new coffee").getByRole("button", { name: "Assigned To: jdoe" }).click();
    await expect(dialog(page)).toContainText("John Doe");
    // The list can be read and closed, but there is no button to remove somebody and no field to
    // add one.
    await expect(dialog(page).getByRole("button")).toHaveCount(1);
    await expect(dialog(page).getByRole("combobox")).toHaveCount(0);
  });
});

test.describe("a due date", () => {
  // New York is behind UTC, so a date stored as midnight UTC falls on the evening before there.
  // Read in local time, December 20 would be shown as December 19.
  test.use({ timezoneId: "America/New_York" });

  test("is the day that all lists show, and keeps its second until another one is chosen", async ({
    page,
    service,
    signIn,
  }) => {
    await service.reset({ now: Date.UTC(2026, 11, 20, 16) / 1000 });
    const before = Date.UTC(2026, 11, 20) / 1000;
    const change = { edited_timestamp_ignore: 1, assigned_to: ["users-7"], due_date: before };
    await service.as("sue", "PUT", "/tasks/452", change);
    await signIn("sue");
    await openApp(page, "/tasks");
    await openTab(page, "Assigned by me");
    const field = row(page, "Find a new coffee").getByLabel("Due date");
    await expect(field).toHaveValue("Dec 20, 2026");
    await field.click();
    const calendar = page.locator(".vc:not([data-vc-calendar-hidden])");
    await expect(calendar).toContainText("January");
    await page.keyboard.press("Escape");
    await expect(calendar).toHaveCount(0);
    // Opening and leaving the calendar must not write the date again. Midnight of December 20 in
    // New York is 5:00 UTC, so a rewritten value would be 18000 seconds later.
    expect((await fieldsOf(service, 452)).due_date).toBe(before);

    await field.click();
    await calendar.locator("[data-vc-arrow=next]").click();
    await calendar.locator('[data-vc-date="2027-02-10"] button').first().click();
    await expect(field).toHaveValue("Feb 10, 2027");
    // Worked out in the page, because the time zone set above holds for the browser and not for
    // the process that runs the test. A chosen day is stored as local midnight.
    const chosen = await page.evaluate(() => new Date(2027, 1, 10).getTime() / 1000);
    await expect.poll(async () => (await fieldsOf(service, 452)).due_date).toBe(chosen);
  });
});

test("a narrow window puts tabs and filters behind buttons", async ({ page, service, signIn }) => {
  await signIn("peter");
  await page.setViewportSize({ width: 1040, height: 800 });
  await openApp(page, "/tasks");
  await expect(page.getByRole("tab")).toHaveCount(4);
  await board(page).getByRole("searchbox").fill("task");
  await expect.poll(async () => (await service.asked(own)).at(-1)).toContain("q=task");
  await expect(rows(page)).toHaveCount(20);
  await scrollToEnd(page);
  await expect(rows(page)).toHaveCount(40);
  // Crosses the limit of 1040 in both directions and ends exactly on it, where the tabs are still
  // shown; 1039 further down is the first width without them.
  for (const width of [900, 1300, 1040]) {
    await page.setViewportSize({ width, height: 800 });
    await expect(page.getByRole("tab")).toHaveCount(width < 1040 ? 0 : 4);
    await expect(board(page).getByRole("searchbox")).toHaveValue("task");
    // More rows may be loaded by the change of layout, but the list must not start again with its
    // first 20.
    expect(await rows(page).count()).toBeGreaterThanOrEqual(40);
  }
  await openTab(page, "Assigned by me");
  await page.setViewportSize({ width: 1039, height: 800 });
  await expect(page.getByRole("tab")).toHaveCount(0);
  await expect(board(page)).toContainText("This tab displays tasks you created");
  const order = board(page).getByLabel("Sort by");
  await expect(order).toBeHidden();
  await page.getByRole("button", { name: "View Filters" }).click();
  await expect(order).toBeVisible();
  await page.getByRole("button", { name: "Hide Filters" }).click();
  await expect(order).toBeHidden();
  await board(page).getByRole("button", { name: "More options" }).click();
  await page.getByRole("menuitem", { name: "Assigned to me" }).click();
  await expect(rows(page)).toHaveCount(20);
});

/** Presses Tab until a control has the keyboard. */
async function tabTo(page: Page, control: Locator): Promise<void> {
  // Looks before it presses, so a control that already has the focus is not left. After 60 presses
  // the loop gives up, and the check below reports a control that cannot be reached instead of
  // running on.
  for (let step = 0; step < 60; step++) {
    if (await control.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press("Tab");
  }
  await expect(control).toBeFocused();
}

test("the dashboard is worked by keyboard alone, and stays as it was left in a turned window", async ({
  page,
  service,
  signIn,
}) => {
  await service.as("sue", "PUT", "/tasks/452", { edited_timestamp_ignore: 1, assigned_to: ["users-7", "users-12"] });
  await signIn("sue");
  await openApp(page, "/tasks");
  await tabTo(page, page.getByRole("tab", { name: "Assigned to me" }));
  for (const _ of [1, 2, 3]) await page.keyboard.press("ArrowRight");
  await tabTo(page, board(page).getByRole("searchbox"));
  await page.keyboard.type("coffee");
  await expect(rows(page)).toHaveCount(1);

  const assignees = row(page, "coffee").getByRole("button", { name: "Assigned To" });
  await tabTo(page, assignees);
  await page.keyboard.press("Enter");
  await tabTo(page, dialog(page).getByRole("listitem").filter({ hasText: "Ann Lee" }).getByRole("button"));
  await page.keyboard.press("Enter");
  await tabTo(page, dialog(page).getByRole("combobox"));
  await page.keyboard.type("peter");
  // This Enter takes Peter from the suggestions. His "Remove" button is awaited before the next
  // Enter, which then confirms the dialog.
  await page.keyboard.press("Enter");
  await expect(dialog(page).getByRole("button", { name: "Remove", exact: true })).toBeVisible();
  await page.keyboard.press("Enter");
  await expect(dialog(page)).toHaveCount(0);
  // Once the dialog is closed, the keyboard is back on the button that opened it, and tabbing goes
  // on from there.
  await expect(assignees).toBeFocused();

  await tabTo(page, row(page, "coffee").getByLabel("Status"));
  await page.keyboard.press("ArrowDown");
  const dueDate = row(page, "coffee").getByLabel("Due date");
  await tabTo(page, dueDate);
  const before = await dueDate.inputValue();
  for (const key of ["ArrowDown", "ArrowRight", "Enter"]) await page.keyboard.press(key);
  // Which day the keys lead to depends on the date the task has, so the test asks for a different
  // one and remembers it for the checks below.
  await expect(dueDate).not.toHaveValue(before);
  const day = await dueDate.inputValue();

  // The two widths lie on either side of 1040, so the layout changes both ways. Search text,
  // status, date and even the focus must survive it.
  for (const width of [900, 1300]) {
    await page.setViewportSize({ width, height: 800 });
    await expect(page.getByRole("tab")).toHaveCount(width < 1040 ? 0 : 4);
    await expect(rows(page)).toHaveCount(1);
    await expect(board(page).getByRole("searchbox")).toHaveValue("coffee");
    await expect(row(page, "coffee").getByLabel("Status")).toHaveValue("In Progress");
    await expect(dueDate).toHaveValue(day);
    await expect(dueDate).toBeFocused();
  }
  const { assigned_to, done } = await fieldsOf(service, 452);
  // Of John and Ann, Ann was removed and Peter was added, which leaves 5 and 7.
  expect(assigned_to).toMatchObject([{ user_id: 5 }, { user_id: 7 }]);
  expect(done).toBe("in progress");
});

test("a task leads to its post and to its room", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/tasks");
  await row(page, "Task 02").getByText("Task 02").click();
  await expect(page.locator("#modalViewContent")).toContainText("Write down what you found");
  // The post opens above the list, and the address stays that of the dashboard. The title is still
  // a real link to the post, as the check of its href shows.
  await expect(page).toHaveURL("/tasks");
  await page.keyboard.press("Escape");
  await expect(row(page, "Task 02").getByRole("link", { name: "Task 02" })).toHaveAttribute("href", "/posts/401");
  await row(page, "Task 02").getByText("Workshop").click();
  await expect(page).toHaveURL("/loops/18/posts");
});

test("tasks have their place on paper before the browser breaks it into pages", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/tasks");
  await expect(rows(page)).toHaveCount(20);
  const list = board(page).locator("ul").last();
  // The event and the reading belong in one call. The browser lays out the paper as soon as the
  // handlers of beforeprint have returned, so anything the page does later would come too late.
  const atOnce = await list.evaluate((element) => {
    dispatchEvent(new Event("beforeprint"));
    return element.innerHTML;
  });
  // The list in a narrow window, reached the ordinary way, is the measure for the one made at
  // once. Its flag is awaited because the page handles the new size in its own time.
  await page.setViewportSize({ width: 680, height: 900 });
  await page.waitForFunction(() => ZELTO.tweens.mobileState);
  expect(await list.innerHTML()).toBe(atOnce);
});
