/*
 * Tests the training lists: courses and learners for an administrator, the learners of one room,
 * and a member's own training. Small locators at the top find rows, buttons and the dialog, and
 * most tests start from them after signing in and opening a page. Actions such as filtering,
 * searching and scrolling are checked twice, by the rows shown and by the exact addresses that the
 * service was asked for. Rules given to the service refuse, hold or replace an answer, and have to
 * be set before the action that sends the request.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import { chosen } from "./selectBoxes.ts";
import type { TestService } from "./service.ts";

const rows = (page: Page) => page.locator(".s-listing:not(.mini-listing) > li");
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });
/**
 * The name must match exactly, because a loose match ignores case and accepts parts: "Complete"
 * would also find "Incomplete".
 */
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const search = (page: Page) => page.locator(".training-filter-input input");
const dialog = (page: Page) => page.getByRole("dialog");
/**
 * The browser limits scrollTop to the greatest possible value, so the full height always leads to
 * the end. If the area is there already, nothing moves and no scroll event follows.
 */
const scrollToEnd = (page: Page) =>
  page.locator(".training-scroller").evaluate((area) => {
    area.scrollTop = area.scrollHeight;
  });

const courses = "/admin_courses/1/training.json";
const learners = "/admin_learners/1/training.json";
const ofRoom = "/admin_loop_view/1/training.json";

/**
 * Expects a signed-in member who may see the app's training. It returns when the first page of 50
 * learners is drawn, so callers can count requests from a settled state.
 */
async function openLearners(page: Page): Promise<void> {
  await openApp(page, "/training");
  await page.getByRole("tab", { name: "Learners" }).click();
  await expect(rows(page)).toHaveCount(50);
}

/**
 * Fills in the value only and leaves the field at the one that the dialog has preselected. The
 * wait at the end keeps the next step from meeting a dialog that is still open.
 */
async function addFilter(page: Page, value: string): Promise<void> {
  await button(page, "Add a filter").click();
  await dialog(page).getByRole("textbox").fill(value);
  await dialog(page).getByRole("button", { name: "Add new" }).click();
  await expect(dialog(page)).toBeHidden();
}

test("an administrator sees all courses, page by page", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/training");
  await expect(rows(page)).toHaveCount(50);
  await expect(page.locator(".training-count")).toHaveText([/60\s*Courses/, /Lessons/, /Learners/]);
  await expect(rows(page).first()).toContainText("First steps");
  await expectAccessible(page);
  // Words change no list until they are searched for.
  await search(page).fill("fire");
  await scrollToEnd(page);
  await expect(rows(page)).toHaveCount(60);
  // "fire" stood in the search field when the second page was asked for, yet its query is empty.
  // The second request starts at offset 50 and does without the totals, which came with the first.
  expect(await service.asked(courses)).toEqual([
    `${courses}?query=&filter=&limit=50&offset=0&totals=1`,
    `${courses}?query=&&filter=all&limit=50&offset=50&nototals=1`,
  ]);
  await row(page, "Fire safety").getByRole("button", { name: "View room" }).click();
  await expect(page).toHaveURL("/loops/6/posts");
});

/**
 * Cuts the path and the paging of a first page off the last request:
 * "query=&&filter=all&limit=50&offset=0" becomes "query=&&filter=all". A later page keeps its
 * limit and offset and so fails a comparison. Without any request the result is undefined.
 */
const latestQuery = async (service: TestService) => {
  const address = (await service.asked(learners)).at(-1);
  return address?.replace(`${learners}?`, "").replace("&limit=50&offset=0", "");
};

test("learners are found by how far they are and by text", async ({ page, service, signIn }) => {
  const latest = () => latestQuery(service);
  await signIn("alan");
  await openLearners(page);
  expect(await latest()).toBe("query=&&filter=all");

  await button(page, "Incomplete").click();
  await expect(rows(page)).toHaveCount(50);
  // The count is taken before typing, to show that words alone send nothing until Enter is
  // pressed.
  const asked = (await service.asked(learners)).length;
  await search(page).fill("R&D #1");
  expect(await service.asked(learners)).toHaveLength(asked);
  await search(page).press("Enter");
  // Unless encoded, the ampersand would end the parameter and the hash sign would cut off the rest
  // of the address.
  await expect.poll(latest).toBe("query=R%26D%20%231&&filter=incomplete");
  await expect(rows(page)).toHaveCount(0);
  // Emptying the field brings the list back without Enter, and the chosen completeness stays.
  await search(page).fill("");
  await expect(rows(page)).toHaveCount(50);
  await expect(button(page, "Incomplete")).toHaveAttribute("aria-pressed", "true");
  await expect(page.locator(".training-count").last()).toContainText("253");

  // The answer to "nobody" is held back while Complete is clicked and the field is emptied. After
  // the release, 50 rows under Incomplete are expected: neither the late, empty result nor the
  // click made during the wait may win.
  await service.rule({ path: learners, hold: "search" });
  await search(page).fill("nobody");
  await search(page).press("Enter");
  await button(page, "Complete").click();
  await search(page).fill("");
  await service.release("search");
  await expect(rows(page)).toHaveCount(50);
  await expect(button(page, "Incomplete")).toHaveAttribute("aria-pressed", "true");
});

test("a record with gaps does not take the others away", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/loops/6/posts");
  await expect(row(page, "Peter")).toBeVisible();
  // Replaces the answer to the next request, which the click on Incomplete sends. The first record
  // has nothing but an id; opening its lessons must not remove the complete record beside it.
  await service.rule({
    path: ofRoom,
    json: { progress_per_learner: [{ user_id: 2 }, { user_id: 3, display_user_name: "Whole" }] },
  });
  await button(page, "Incomplete").click();
  await expect(rows(page)).toHaveCount(2);
  await rows(page).first().getByRole("button", { name: "Lessons" }).click();
  await expect(row(page, "Whole")).toBeVisible();
});

test("learners are found by what their profiles say, also after another tab", async ({ page, service, signIn }) => {
  const latest = () => latestQuery(service);
  await signIn("alan");
  await openLearners(page);
  await button(page, "Incomplete").click();
  await expect(rows(page)).toHaveCount(50);
  await addFilter(page, " Sales ");
  await expect(page.locator(".training-chip")).toHaveText("Department = Sales");
  // The blanks around the value are gone, and the profile filter fills the place that is empty
  // between the two ampersands in "query=&&filter=all".
  await expect.poll(latest).toBe("query=&department=Sales&filter=incomplete");
  await button(page, "Add a filter").click();
  await expect(dialog(page).getByRole("combobox")).toContainText("City");
  await expect(dialog(page).getByRole("combobox")).not.toContainText("Department");
  // Enter in an empty field closes the dialog and adds no filter, so the single chip remains.
  await dialog(page).getByRole("textbox").press("Enter");
  await expect(dialog(page)).toBeHidden();
  await expect(page.locator(".training-chip")).toHaveCount(1);

  await page.getByRole("tab", { name: "Courses" }).click();
  await expect(row(page, "First steps")).toBeVisible();
  await page.getByRole("tab", { name: "Learners" }).click();
  // A change of tab keeps the profile filter but sets completeness back from incomplete to all.
  await expect.poll(latest).toBe("query=&department=Sales&filter=all");
  await page.getByRole("button", { name: "Clear Department" }).click();
  // The button that was pressed disappears with its chip, so focus has to move to a control that
  // remains.
  await expect(button(page, "Add a filter")).toBeFocused();
  await expect.poll(latest).toBe("query=&&filter=all");
});

test("the courses of several learners stay open, the lessons of one course", async ({ page, signIn }) => {
  await signIn("alan");
  await openLearners(page);
  const [first, second] = [rows(page).nth(0), rows(page).nth(1)];
  const lessons = page.locator(".training-lessons");
  await first.getByRole("button", { name: "Courses" }).click();
  await first.getByRole("button", { name: "Lessons" }).first().click();
  await expect(lessons).toHaveCount(1);
  await second.getByRole("button", { name: "Courses" }).click();
  // Opening another learner's courses closes the lessons that were open.
  await expect(lessons).toHaveCount(0);
  await second.getByRole("button", { name: "Lessons" }).first().click();
  // This button can be clicked only because the first learner's courses stayed open. Lessons then
  // move here from the second learner, whose courses stay open too, as the last line checks.
  await first.getByRole("button", { name: "Lessons" }).last().click();
  await expect(first.locator(".training-lessons")).toHaveCount(1);
  await expect(lessons).toHaveCount(1);
  await expect(second.getByRole("button", { name: "Lessons" }).first()).toBeVisible();
});

test("a report is mailed to a good address only", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openLearners(page);
  // Does not wait for the outcome. The dialog stays open with its message, so it has to be
  // dismissed before the next call.
  const send = async (address: string) => {
    await button(page, "XLS").click();
    await dialog(page).getByRole("textbox").fill(address);
    await dialog(page).getByRole("button", { name: "Confirm" }).click();
  };
  await send("nobody");
  await expect(dialog(page)).toContainText("Could not proccess your request");
  await dialog(page).getByRole("button", { name: "Dismiss" }).click();
  await expect(dialog(page)).toBeHidden();
  // The bad address is turned down before any request for a report is sent.
  expect(await service.asked("/xls/1/training.json")).toEqual([]);

  // The plus sign tests the encoding, since a bare one in form data is read as a space.
  await send("boss+x@acme.example");
  await expect(dialog(page)).toContainText("The report will be sent to boss+x@acme.example shortly.");
  expect(await service.outbox()).toMatchObject([
    { to: "boss+x@acme.example", completeness_filter: "all", loop_id: "" },
  ]);
  await dialog(page).getByRole("button", { name: "Dismiss" }).click();
  await button(page, "XLS").click();
  await expect(dialog(page).getByRole("textbox")).toHaveValue("boss+x@acme.example");
});

test("a room's learners come while one scrolls, and the list stays where it is", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/loops/50/posts");
  await expect(rows(page)).toHaveCount(100);
  expect(await service.asked(ofRoom)).toEqual([`${ofRoom}?loop_id=50&query=&filter=&offset=0&limit=100`]);
  const area = page.locator(".training-scroller");
  const place = () => area.evaluate(({ scrollTop }) => scrollTop);
  // The room has 250 learners in pages of 100, so the third page adds only 50. The position is
  // read after scrolling and again after the new rows, which must not shift it.
  for (const count of [200, 250]) {
    await scrollToEnd(page);
    const before = await place();
    await expect(rows(page)).toHaveCount(count);
    expect(await place()).toBe(before);
  }
  for (const _ of [1, 2, 3]) {
    await scrollToEnd(page);
    // Moves up a little so that the next scroll to the end is a real movement and causes an event.
    await area.evaluate((element) => element.scrollBy(0, -10));
  }
  await expect.poll(async () => (await service.asked(ofRoom)).at(-1)).toContain("offset=300");
  await scrollToEnd(page);
  // The offsets were 0, 100, 200 and 300. The last request brought no rows, and after it further
  // scrolling must not ask again.
  expect(await service.asked(ofRoom)).toHaveLength(4);

  await rows(page).last().getByRole("button", { name: "Lessons" }).click();
  await expect(page.locator(".training-lessons li")).toHaveCount(3);
  await button(page, "XLS").click();
  await expect(dialog(page).getByRole("textbox")).toHaveValue(/^alan@/);
  await page.keyboard.press("Escape");
  await button(page, "Complete").click();
  // Another choice of completeness loads a new list, in which no lessons are open.
  await expect(page.locator(".training-lessons")).toHaveCount(0);
});

test("a learner gets a private post", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/loops/6/posts");
  await expect(row(page, "Peter")).toBeVisible();
  await expectAccessible(page);
  await row(page, "Peter").getByRole("button", { name: "Contact" }).click();
  await expect(chosen(page, "#postPMTo")).toContainText("Peter Plain");
});

test.describe("refusals", () => {
  // The browser reports a refused request in its console with these words. The setting applies to
  // this group only.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("a room's list that could not be had is asked for again", async ({ page, service, signIn }) => {
    await signIn("alan");
    await service.rule({ path: ofRoom, status: 500, json: {} });
    await openApp(page, "/loops/6/posts");
    await expect(button(page, "Reload")).toBeVisible();
    // The failure is shown in place of the list, with a button, and not as a passing message as
    // well.
    await expect(toast(page)).toBeHidden();
    // Choosing a filter asks for the list just as Reload would, and the totals have to come with
    // it.
    await button(page, "Incomplete").click();
    await expect(row(page, "Peter")).toBeVisible();
    await expect(page.locator(".training-count").last()).toContainText("28");
  });

  test("members who may not see the app's training are told so", async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/training");
    await expect(page.locator(".loadFailed")).toContainText("do not have access");
    // Unlike a failed request, missing access offers no second try.
    await expect(page.getByRole("button", { name: "Reload" })).toHaveCount(0);
  });

  test("a refused filter leaves the list, what is marked, and its further pages", async ({ page, service, signIn }) => {
    await signIn("alan");
    await openLearners(page);
    // The query narrows the rule to the click on Complete, so the pages fetched later are answered
    // as usual.
    await service.rule({ path: learners, query: "filter=complete", status: 500, json: {} });
    await search(page).fill("ann");
    await button(page, "Complete").click();
    await expect(toast(page)).toBeVisible();
    await expect(button(page, "All")).toHaveAttribute("aria-pressed", "true");
    await expect(search(page)).toHaveValue("ann");
    await expect(rows(page)).toHaveCount(50);
    await scrollToEnd(page);
    await expect(rows(page)).toHaveCount(100);
    // The next page continues the list on display: it uses neither "ann", which is still in the
    // field, nor the refused filter. The report below follows the same state and is sent for
    // "all".
    expect((await service.asked(learners)).at(-1)).toContain("query=&&filter=all&limit=50&offset=50");
    await button(page, "XLS").click();
    await dialog(page).getByRole("textbox").fill("boss@acme.example");
    await dialog(page).getByRole("button", { name: "Confirm" }).click();
    await expect.poll(() => service.outbox()).toMatchObject([{ completeness_filter: "all" }]);
  });

  test("a tab whose list was refused offers it again", async ({ page, service, signIn }) => {
    await signIn("alan");
    await openApp(page, "/training");
    // Set once the courses are open, so it meets the first request for learners; Reload then gets
    // the real list.
    await service.rule({ path: learners, status: 500, json: {} });
    await page.getByRole("tab", { name: "Learners" }).click();
    await button(page, "Reload").click();
    await expect(rows(page)).toHaveCount(50);
  });
});

test("a very high window is filled", async ({ page, signIn }) => {
  await signIn("lena");
  // In a window this high the first rows may not fill the area, and without overflow there is no
  // scrolling to ask for more. The list has to reach all 45 rows by itself.
  await page.setViewportSize({ width: 1440, height: 4200 });
  await openApp(page, "/mytraining");
  await expect(rows(page)).toHaveCount(45);
});
