/*
 * Checks the inbox, where a row stands for a post and its lines for what happened there. Rows are
 * found by the post's id, and lines are counted only while visible, so folding shows as a smaller
 * count. The tests hold back or fail the request for further updates to see the states in between.
 * Later ones follow a line to its post and look at the list of all updates.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test, zoneAtNoon } from "./harness.ts";

test.use({ timezoneId: zoneAtNoon() });

const row = (page: Page, post: number | string) => page.locator(`#p${post}`);
/**
 * The pseudo-class :visible belongs to Playwright. It leaves out folded lines even if they are
 * still in the document.
 */
const lines = (page: Page, post: number) => row(page, post).locator(".nLDetail:visible");
const updates = "/posts/345/notifications/5";

test("a row of the inbox unfolds what else has happened, and folds again", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/notifications/?type=priority");
  const report = row(page, 345);
  const more = report.getByRole("button", { name: "2 more unread" });
  const less = report.getByRole("button", { name: "All updates" });
  await expect(report).toContainText("Sales <North> » Discussions");
  // One line is shown and the button promises 2 more, so unfolding has to give 3. Row 346 goes
  // from 1 to 2 in the same way, and row 349 has nothing to unfold.
  await expect(lines(page, 345)).toHaveCount(1);
  await expect(row(page, 346).getByRole("button")).toHaveText(/1 more$/);
  await expect(row(page, 349).getByRole("button")).toHaveCount(0);

  // Held back so that the loading text can be seen, and so that another row can be unfolded in the
  // meantime: one waiting row must not block the next.
  await service.rule({ path: updates, hold: "updates" });
  await more.click();
  await expect(report).toContainText("Loading...");
  await expect(more).toBeHidden();
  await row(page, 346).getByRole("button").click();
  await expect(lines(page, 346)).toHaveCount(2);
  await service.release("updates");
  await expect(lines(page, 345)).toHaveCount(3);
  await expect(lines(page, 345).first()).toContainText('"I have checked the freight: it fits."');
  // Waits until the last line is fully opaque, so that the accessibility check sees the row in its
  // final state.
  await expect(lines(page, 345).last()).toHaveCSS("opacity", "1");
  await expectAccessible(page);

  await less.click();
  await expect(lines(page, 345)).toHaveCount(1);
  await expect(lines(page, 346)).toHaveCount(2);
  await more.press("Enter");
  await expect(lines(page, 345)).toHaveCount(3);
  // The button that was pressed is gone after unfolding, so the focus has to go somewhere useful:
  // to the second line.
  await expect(lines(page, 345).nth(1)).toBeFocused();
  // Two unfoldings, two requests: the lines are fetched anew each time.
  expect(await service.asked(updates)).toHaveLength(2);
});

test("what could not be had can be asked for again in the new list", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/Failed to load resource/);
  await signIn("peter");
  await openApp(page, "/notifications/?type=priority");
  // Set after the list has loaded, so that it strikes the updates alone.
  await service.rule({ path: updates, status: 500, json: {} });
  const more = row(page, 345).getByRole("button", { name: "2 more unread" });
  await more.click();
  await expect(row(page, 345)).toContainText("Loading...");
  // The failed row keeps its loading text and offers no button. Drawing the list again brings the
  // button back, and the same locator then finds the new one.
  await page.evaluate(() => ZELTO.postList.refreshList());
  await more.click();
  await expect(lines(page, 345)).toHaveCount(3);
});

test("a line opens its post at the comment, and counts as read", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/notifications/?type=priority");
  const line = lines(page, 349);
  await expect(line).toHaveClass(/unviewed/);
  await line.click();
  await expect(page).toHaveURL("/posts/349");
  await expect(page.locator("#postView").getByText("do you know the old mill?").first()).toBeInViewport();
  // The line was unread before the click. It has to change in the list that is already there,
  // along with its row.
  await expect(line).not.toHaveClass(/unviewed/);
  await expect(row(page, 349)).toHaveClass(/postListRead/);
  await expect(page.locator(".notifySelected")).toHaveCount(2);
  await expect(page.locator("#postLoading")).toBeHidden();

  // A saved search opens no post, so no post's loader covers the results.
  await navigate(page, "/notifications/?type=detailed");
  await page.locator('[data-href^="/search"] .nLDetail').click();
  await expect(page).toHaveURL("/search?q=a&b=1");
  await expect(page.locator("#postLoading")).toBeHidden();
});

test("all updates stand in full, long messages are cut between words", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/notifications/?type=priority");
  await page.getByRole("button", { name: "All updates", exact: true }).first().click();
  await expect(page).toHaveURL("/notifications/?type=detailed");
  // The text ends in a whole word, "between", followed by the dots and not by a piece of the next
  // word.
  await expect(row(page, 22001).locator(".nlWhat")).toHaveText(
    '"We have talked to both team leaders. From April on you may swap between..."',
  );
  // Here an update has a row of its own, so the post that unfolded to three lines before shows one
  // per row.
  await expect(row(page, 345).locator(".nLDetail")).toHaveCount(1);
  // An update without a reason has no row.
  await expect(row(page, 77)).toHaveCount(0);
  await expectAccessible(page);
});
