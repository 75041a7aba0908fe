/*
 * Tests the two sides of training plans: /managees, where a manager reads the team's progress, and
 * /mytraining, where learners read, search and extend their own plan. Most checks pair what the
 * lists show with the exact addresses that the service was asked for, so a page that is fetched
 * twice or from a wrong offset is noticed even when the rows look right. Held answers and replaced
 * ones bring about the cases that the service would not give by itself.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

/**
 * The courses below a member are a list of the same kind, marked mini-listing. Leaving it out
 * keeps nested entries from being counted as rows.
 */
const rows = (page: Page) => page.locator(".s-listing:not(.mini-listing) > li");
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const search = (page: Page) => page.locator(".training-filter-input input");
const dialog = (page: Page) => page.getByRole("dialog");
/**
 * Scrolls to a distance in pixels from the end; 0 is the very end. With a content of 2000, a
 * visible height of 500 and a distance of 10, scrollTop becomes 1490.
 */
const scrollTo = (page: Page, distanceToEnd: number) =>
  page.locator(".training-scroller").evaluate((area, distance) => {
    area.scrollTop = area.scrollHeight - area.clientHeight - distance;
  }, distanceToEnd);

const reports = "/training/1/direct_reports.json";
const plan = "/mytraining/1/training.json";

test("managers page through their team", async ({ page, service, signIn }) => {
  await signIn("max");
  await openApp(page, "/managees");
  await expect(rows(page)).toHaveCount(50);
  await expectAccessible(page);
  await button(page, "Incomplete").click();
  await expect(rows(page)).toHaveCount(30);
  // Reaching the end fetches the next part, which is added to the 30 rows that are there.
  await scrollTo(page, 0);
  await expect.poll(async () => rows(page).count()).toBeGreaterThan(30);
  // The addresses are compared as text, so the order of the parameters counts as well. Choosing a
  // filter starts again at offset 0, now by 30 instead of 50, and scrolling goes on at offset 30.
  expect(await service.asked(reports)).toEqual([
    `${reports}?q=&completeness_filter=all&limit=50&offset=0`,
    `${reports}?q=&&completeness_filter=incomplete&limit=30&offset=0`,
    `${reports}?offset=30&limit=30&q=&&completeness_filter=incomplete`,
  ]);
});

test("the lessons of two courses come side by side, and both stay", async ({ page, service, signIn }) => {
  await signIn("max");
  await openApp(page, "/managees");
  await rows(page).filter({ hasText: "Lena Lind" }).getByRole("button", { name: "Courses" }).click();
  const courses = page.locator(".mini-listing > li");
  await expect(courses).toHaveCount(45);
  const lessons = "/lessons/8/direct_reports.json";
  // Both courses ask the same path. The rules are used up in the order they were set: the first
  // click gets the hold "first", the second click "second".
  for (const hold of ["first", "second"]) await service.rule({ path: lessons, hold });
  for (const index of [0, 1]) await courses.nth(index).getByRole("button", { name: "Lessons" }).click();
  await expect(courses.locator(".app-loader")).toHaveCount(2);
  // The answers come in reverse order. Each has to land in the course that asked for it, while the
  // other course keeps its loader.
  await service.release("second");
  await expect(courses.nth(1)).toContainText("Using an extinguisher");
  await expect(courses.locator(".app-loader")).toHaveCount(1);
  await service.release("first");
  await expect(courses.nth(0)).toContainText("Your first day");
  await expect(courses.locator(".training-lessons")).toHaveCount(2);
});

test("learners read their plan to its end, and search it", async ({ page, service, signIn }) => {
  await signIn("lena");
  await openApp(page, "/mytraining");
  await expect(rows(page)).toHaveCount(30);
  await expect(page).toHaveTitle("My training - Acme");
  await expectAccessible(page);
  // Two scrolls near the end could each ask for the next part. The addresses below allow one
  // request at offset 30, which brings the rows from 30 to 45.
  await scrollTo(page, 10);
  await scrollTo(page, 0);
  await expect(rows(page)).toHaveCount(45);
  // All 45 rows are there, so scrolling to the end again must not ask for offset 60. The next
  // address in the list below is already that of the search.
  await scrollTo(page, 10);
  await scrollTo(page, 0);
  await search(page).fill("C++ & more");
  await search(page).press("Enter");
  await expect(rows(page)).toHaveCount(0);
  // The count tells the size of the plan, not the number of hits, so it stays at 45 while no row
  // is shown.
  await expect(page.locator(".training-count").first()).toContainText("45");
  expect(await service.asked(plan)).toEqual([
    `${plan}?query=&filter=all&limit=30&offset=0`,
    `${plan}?query=&filter=all&limit=30&offset=30`,
    `${plan}?query=C%2B%2B%20%26%20more&filter=all&limit=30&offset=0`,
  ]);
  // The search has left no rows, so it has to be cleared before a course can be found and opened.
  await button(page, "Clear").click();
  await rows(page).filter({ hasText: "Fire safety" }).getByRole("button", { name: "View room" }).click();
  await expect.poll(() => service.asked("/loops/6")).not.toEqual([]);
});

test("learners add courses to their plan", async ({ page, service, signIn }) => {
  await signIn("lena");
  await openApp(page, "/mytraining");
  // Starts from another filter than All, so that the return to All after adding can be seen.
  await button(page, "Incomplete").click();
  await button(page, "Add courses").click();
  const boxes = dialog(page).getByRole("checkbox");
  await expect(boxes).toHaveCount(2);
  await boxes.nth(0).check();
  // Leaving the dialog with Escape drops the tick, which the next opening checks.
  await page.keyboard.press("Escape");
  await expect(dialog(page)).toBeHidden();

  await button(page, "Add courses").click();
  await expect(boxes.nth(0)).not.toBeChecked();
  for (const index of [0, 1]) await boxes.nth(index).check();
  // A box that is ticked, cleared and ticked again must still count once: the joins below hold one
  // address for each course.
  await boxes.nth(0).uncheck();
  await boxes.nth(0).check();
  // Counted just before adding, so that the check afterwards allows one new request for the plan,
  // not one for each added course.
  const asked = (await service.asked(plan)).length;
  await dialog(page).getByRole("button", { name: "Add to my plan" }).click();
  // The 45 courses of the plan and the two new ones make 47. As both offered courses were taken,
  // the button to add more goes away.
  await expect(page.locator(".training-count").first()).toContainText("47");
  await expect(button(page, "Add courses")).toBeHidden();
  await expect(button(page, "All")).toHaveAttribute("aria-pressed", "true");
  expect(await service.asked(plan)).toHaveLength(asked + 1);
  const joins = (await service.log("/loops/")).filter(({ method }) => method === "PUT");
  // Sorted, so that it does not matter which of the two joins was sent first.
  expect(joins.map(({ address }) => address).sort()).toEqual([
    "/loops/255/members/0.json",
    "/loops/256/members/0.json",
  ]);
});

test("many courses to add leave the button in sight", async ({ page, service, signIn }) => {
  await signIn("lena");
  const loops = Array.from({ length: 300 }, (_, index) => ({ loop_id: index, name: `Course ${index}`, is_member: 0 }));
  // Replaces only the list of courses to join, told apart by its query, with 300 entries, far more
  // than a dialog can show at once.
  await service.rule({ path: "/loops.json", query: "join_training", json: { loops } });
  await openApp(page, "/mytraining");
  await button(page, "Add courses").click();
  await expect(dialog(page).getByRole("checkbox")).toHaveCount(300);
  await expect(dialog(page).getByRole("button", { name: "Add to my plan" })).toBeInViewport({ ratio: 1 });
  // Pictures are only fetched for rows that show.
  expect((await service.asked("/utils/images/grey_30x30")).length).toBeLessThan(100);
});

test("a member without a plan can still begin one", async ({ page, service, signIn }) => {
  await signIn("lena");
  // The answer is an object without any fields: neither a list nor a count. The page has to read
  // that as an empty plan and not as a failure, so no toast may show.
  await service.rule({ path: plan, json: {} });
  await openApp(page, "/mytraining");
  await expect(page.locator(".training-count").first()).toContainText("0");
  await expect(button(page, "Add courses")).toBeVisible();
  await expect(toast(page)).toBeHidden();
});
