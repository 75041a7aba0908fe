/*
 * Drives the training dashboards as a manager, as an administrator and inside one room. A test
 * signs in, opens the app, calls the app's own global object in the page to load a dashboard, and
 * then works with buttons and the search box as a reader would. What is shown is checked against
 * the answers of the test service, and the service's record of requests shows which filters were
 * sent. Rules for special answers have to be in place before the step that asks for them.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

/**
 * A learner's courses sit in a nested list of the same kind. Leaving out the nested list and
 * taking direct children keeps a course from being counted as a learner.
 */
const row = (page: Page, name: string) => page.locator(".s-listing:not(.mini-listing) > li", { hasText: name });
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
/**
 * If the page holds more than one search box, filling them by role alone would fail as ambiguous,
 * so the last one in the document is taken.
 */
const search = (page: Page) => page.getByRole("textbox", { name: "Search" }).last();

const report = (user_id: number, display_user_name: string) => ({
  user_id,
  display_user_name,
  email: `${user_id}@acme.test`,
  percent_courses_done: 50,
  courses_completed: 1,
  courses_total: 2,
});

/**
 * The course has two lessons, so the count follows from the percentage: 50 gives 1 completed
 * lesson and 100 gives 2. The loop_id is the same for both learners, and the first test depends on
 * that.
 */
const course = (percent_lessons_done: number) => ({
  loop_id: 6,
  loop_name: "Fire safety",
  loop_icon: "",
  percent_lessons_done,
  completed_lessons: percent_lessons_done / 50,
  count: 2,
});

test("two who share a course each show their own progress and lessons", async ({ page, service, signIn }) => {
  const reports = "/training/1/direct_reports.json";
  await signIn("max");
  await openApp(page, "/");
  const { user_id, display_user_name } = report(8, "Lena Lind");
  // Lena's figures count lessons where John's count courses. That is why the loop further down
  // opens her row with "Lessons" and his with "Courses".
  const ofLessons = { user_id, display_user_name, percent_lessons_done: 50, lessons_completed: 1, lessons_total: 2 };
  const progress_per_learner = { 7: report(7, "John Doe"), 8: ofLessons };
  const training = { total_learners_in_list: 2, progress_per_learner, completeness_filter: "all", query: "" };
  // This address is asked twice in the test, on loading and again after the search.
  await service.rule({ path: reports, times: 0, json: { training } });
  for (const [id, percent] of [
    [7, 50],
    [8, 100],
  ] as const) {
    const courses = { user_id: id, progress_per_course: [course(percent)] };
    await service.rule({ path: `/courses/${id}/direct_reports.json`, json: { training: courses } });
    const lesson_completion = [{ post_id: 1, title: `Lesson for ${id}`, completed: 1 }];
    await service.rule({ path: `/lessons/${id}/direct_reports.json`, json: { training: { lesson_completion } } });
  }
  await page.evaluate(() => ZELTO.manageesDashboard.fetchInfo());
  for (const [name, id, percent, list] of [
    ["John Doe", 7, 50, "Courses"],
    ["Lena Lind", 8, 100, "Lessons"],
  ] as const) {
    await row(page, name).getByRole("button", { name: list }).click();
    // The search for this button is narrowed to the nested list, because Lena's row also has a
    // "Lessons" button of its own.
    await row(page, name).locator(".mini-listing").getByRole("button", { name: "Lessons" }).click();
    await expect(row(page, name).locator("[data-completed=true]")).toHaveText(`Lesson for ${id}`);
    // The last bar in the row belongs to the course. For Lena the two differ, 50 for herself and
    // 100 for the course, so taking the wrong bar would show.
    await expect(row(page, name).getByRole("progressbar").last()).toHaveAttribute("aria-valuenow", String(percent));
  }
  // Both rows are still open here, with one completed lesson in each. Opening the second must not
  // have closed or redrawn the first.
  await expect(page.locator("[data-completed]")).toHaveCount(2);
  await expectAccessible(page);

  // Teams have no report that could be mailed.
  await button(page, "XLS").click();
  await expect(page.locator("#csv-email-form")).toBeHidden();
  // The spaces and the ampersand show that the text goes out untrimmed and escaped, as
  // %20a%26b%20. The exact list of two addresses also shows that opening rows and pressing XLS did
  // not ask for the reports again.
  await search(page).fill(" a&b ");
  await search(page).press("Enter");
  await expect
    .poll(() => service.asked(reports))
    .toEqual([`${reports}?q=&completeness_filter=all`, `${reports}?q=%20a%26b%20&completeness_filter=all`]);
});

test("an administrator goes from learners to their courses and lessons", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/");
  await page.evaluate(() =>
    ZELTO.trainingOverall.fetch().then(() => ZELTO.trainingOverallView.loadTrainingAnalytics(ZELTO.trainingOverall)),
  );
  await button(page, "Learners").click();
  const peter = row(page, "Peter Plain");
  await peter.getByRole("button", { name: "Courses" }).click();
  await peter.getByRole("button", { name: "Lessons" }).first().click();
  await expect(peter.locator("[data-completed=true]")).toHaveCount(3);

  await search(page).fill("Lena");
  await search(page).press("Enter");
  // The record of requests is read just once below, so the test first waits until the filtered
  // list has replaced the old one.
  await expect(peter).toBeHidden();
  await expectAccessible(page);
  await expect(page.locator("#clear-search-filter")).toBeVisible();
  expect((await service.asked("/search_filter/1/training.json")).at(-1)).toContain(
    "?listType=searching&parent=%2Fsearch_filter%2F1&query=Lena&completeness_filter=all&type=user&admin=1",
  );
  await button(page, "XLS").click();
  await button(page, "Submit").click();
  await expect.poll(() => service.outbox()).toMatchObject([{ to: "alan@acme.test", completeness_filter: "all" }]);
  // The export has to carry the same search as the list on the screen, or the mailed file would
  // hold other learners than those shown. The mail in the outbox proves that this request has
  // already arrived.
  expect((await service.asked("/xls/1/training.json")).at(-1)).toContain(
    "?type=user&all_selected=true&admin=1&loopId=false&listType=searching&parent=%2Fsearch_filter%2F1&query=Lena",
  );
});

test("a room's learners show without the app's figures", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/loops/5/posts?tab=details");
  await expect(page.locator("#infoPageHeader")).toBeVisible();
  await page.evaluate(() => ZELTO.trainingOverallView.loadTrainingAnalyticsForLoop(5));
  // 3 of 8 is 37.5 percent, which is shown rounded up to 38.
  await expect(row(page, "Peter Plain")).toContainText("3 of 8 lessons completed (38%)");
  await button(page, "Incomplete").click();
  await expect(button(page, "Incomplete")).toHaveAttribute("aria-pressed", "true");
  // The room travels as loop_filter=5, and has to stay in the address when the completeness filter
  // changes.
  expect((await service.asked("/search_filter/1/training.json")).at(-1)).toContain(
    "&query=&completeness_filter=incomplete&type=user&loop_filter=5&showLoopDashboard=1",
  );
});

test("a list that comes late does not draw over the next screen", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/");
  await page.evaluate(() =>
    ZELTO.trainingOverall.fetch().then(() => ZELTO.trainingOverallView.loadTrainingAnalytics(ZELTO.trainingOverall)),
  );
  // Set after the dashboard has loaded, so that nothing the loading asks for is held back. The
  // answer then waits until it is released by the name "learners".
  await service.rule({ path: "/overall/1/training.json", hold: "learners" });
  await button(page, "Learners").click();
  await navigate(page, "/members");
  await expect(page.locator("#main-training-content")).toBeHidden();
  // The wait begins before the release, since an answer that came in between would be missed. Once
  // the body is complete, one animation frame gives the app its chance to draw. Without these
  // steps the last check could pass before the late list had arrived.
  const answer = page.waitForResponse(/overall\/1\/training/);
  await service.release("learners");
  await (await answer).finished();
  await page.evaluate(() => new Promise(requestAnimationFrame));
  await expect(page.locator("#main-training-content")).toBeHidden();
});
