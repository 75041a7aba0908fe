/*
 * Checks that dates hold across time zones and across midnight. Both the service and the browser
 * get a fixed time, which must agree, and the browser's clock is then moved by hand. The first
 * test picks a due date in Berlin, and reads and edits the post in New York. The second leaves one
 * window open from Wednesday to Sunday and looks at day markers, tasks and chat, while focus,
 * scroll position and half-typed text must stay.
 */
import type { Page } from "@playwright/test";
import { expect, navigate, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";

test.use({ timezoneId: "Europe/Berlin" });

const red = "rgb(216, 42, 38)";

const row = (page: Page, id: number) => page.locator(`#p${id}`);
const dueDate = (page: Page) => page.locator("#editFieldsBox .fieldEditDate");
const edit = (page: Page, id: number) => page.evaluate((post) => ZELTO.postEditView.loadEditorExisting(post), id);

/** Reads the due date on the post, in both lists of its room, and in the editor, which stays open. */
async function expectLastOfMarch(page: Page, id: number): Promise<void> {
  await openApp(page, `/posts/${id}`);
  await expect(page.locator("#postView .fieldType-date")).toContainText("Mar 31, 2026");
  await navigate(page, "/loops/19/posts");
  // The room opens with the member's own tasks.
  await page.locator("#curLoopFolder").selectOption("0");
  await expect(row(page, id)).toContainText("Due Mar 31");
  await expect(page.locator(`#taskDueDate${id}`)).toHaveValue("3/31/2026");
  await edit(page, id);
  // The exact day matters: midnight on March 31 in Berlin is 18:00 on March 30 in New York, so a
  // date kept as a moment would show the day before there.
  await expect(dueDate(page)).toHaveValue("31 March, 2026");
}

test("a day that was picked in Berlin is the same one in New York, also after an edit there", async ({
  page,
  elsewhere,
  service,
  signIn,
}) => {
  test.slow();
  // Clocks change between this day and the picked one, and on another day in each city.
  const now = Date.UTC(2026, 2, 5, 12);
  // The service counts in seconds and the browser in milliseconds, hence the division.
  await service.reset({ now: now / 1000 });
  await page.clock.install({ time: now });
  await signIn("sue");
  await openApp(page, "/loops/19/posts");
  await startPost(page, "Ask for a quote");
  await dueDate(page).click();
  await page.locator(".vc [data-vc-date='2026-03-31'] button").click();
  await expect(dueDate(page)).toHaveValue("31 March, 2026");
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  // The new post's id is the last part of its address: /posts/77 would give 77.
  const id = Number(page.url().split("/").at(-1));
  await expectLastOfMarch(page, id);

  const inNewYork = await elsewhere("sue", { timezoneId: "America/New_York" });
  // The second browser has a clock of its own, which must be set to the same moment.
  await inNewYork.clock.install({ time: now });
  await expectLastOfMarch(inNewYork, id);
  // Only the title is changed, but the date is in the same editor and must survive the saving from
  // another time zone.
  await inNewYork.locator("#postEditTitle").fill("Ask for a quote today");
  await inNewYork.locator("#postSave").click();
  await expect(inNewYork.locator("#postEditTrayBox")).toBeHidden();

  await expectLastOfMarch(page, id);
  // The helper leaves the editor open, so the title can be read here.
  await expect(page.locator("#postEditTitle")).toHaveValue("Ask for a quote today");
});

test.describe("over midnight", () => {
  test.use({ timezoneId: "Europe/Berlin" });

  test("a window that stays open says what day it is, and keeps what its member was doing", async ({
    page,
    service,
    signIn,
  }) => {
    test.slow();
    // Wednesday, an hour before midnight in Berlin.
    const now = Date.UTC(2026, 2, 4, 22);
    await service.reset({ now: now / 1000 });
    await page.clock.install({ time: now });
    await signIn("peter");
    const markers = page.locator(".dayMarker");
    const twoHours = () => page.clock.fastForward("02:00:00");

    await openApp(page, "/loops/12/posts");
    await expect(markers).toHaveText([/^Today/, "Tuesday", "Monday", "Before this week"]);
    const rows = page.locator("#postList .postListItem");
    const link = rows.nth(12).locator("a").first();
    await link.focus();
    const place = () => page.locator("#postListScroll").evaluate((list) => list.scrollTop);
    const before = await place();
    // From 23:00 on Wednesday to 01:00 on Thursday: the group that was "Today" becomes
    // "Wednesday".
    await twoHours();
    await expect(markers).toHaveText(["Wednesday", "Tuesday", "Monday", "Before this week"]);
    await expect(link).toBeFocused();
    expect(await place()).toBe(before);

    // Task 07 is due on Friday.
    await navigate(page, "/loops/18/posts");
    await page.locator("#curLoopFolder").selectOption("0");
    const inList = page.locator("#taskDueOrOverdue406");
    const inRoom = page.locator("#taskDueDate406");
    const search = page.locator("#searchTasksInput");
    await expect(inList).toHaveText("Due Mar 6");
    await expect(inRoom).not.toHaveClass(/loopInfoOverdueRed/);
    await search.fill("half a wo");
    // Now it is 01:00 on Friday, March 6. A task counts as overdue from the start of its due day,
    // not from the end.
    await page.clock.fastForward("24:00:00");
    await expect(inList).toHaveText("Overdue Mar 6");
    await expect(inRoom).toHaveClass(/loopInfoOverdueRed/);
    await expect(search).toHaveValue("half a wo");
    await expect(search).toBeFocused();

    await navigate(page, "/tasks");
    const late = page.locator("#wideScreenViewContent li", { hasText: "Task 08" }).getByLabel("Due date");
    await expect(late).toHaveValue("Mar 7, 2026");
    await expect(late).not.toHaveCSS("background-color", red);
    // Saturday, March 7, at 01:00: the same rule turns the date of Task 08 red.
    await page.clock.fastForward("24:00:00");
    await expect(late).toHaveCSS("background-color", red);

    await navigate(page, "/rooms/21/chat");
    const heading = page.locator(".chat-message-group h3").last();
    const composer = page.locator(".jodit-wysiwyg[aria-label=Message]");
    await composer.fill("half a wo");
    // Saturday, after midnight.
    await service.clock({ now: now / 1000 + 50 * 3600 });
    // The page has moved on by 2 + 24 + 24 = 50 hours, and the service was set to the same time,
    // so the message counts as today's.
    await service.as("sue", "POST", "/posts/21/chat.json", { body: "<p>Good night</p>" });
    await expect(heading).toContainText("Today at");
    // On Sunday the heading must change by itself, without a new message and without disturbing
    // the one being written.
    await page.clock.fastForward("24:00:00");
    await expect(heading).toContainText("Yesterday at");
    await expect(composer).toHaveText("half a wo");
    await expect(composer).toBeFocused();
  });
});
