/*
 * Browser tests for how posts with form fields are written and read: events with their times and
 * attendance, other kinds of fields, and long lists of assignees. Most open a ready-made post by
 * its address and compare the text of its fields with what a reader should see. The event test
 * instead writes its own post, with the clocks of service and browser set to the same moment.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

// Expected times depend on this zone: in early March it is still on winter time, hence EST.
test.use({ timezoneId: "America/New_York" });

const field = (page: Page, name: string) => page.locator(`#editFieldsBox .${name}`);
const post = (page: Page) => page.locator("#postView");

test("an event is written, and reads in the reader's own time", async ({ page, service, signIn }) => {
  test.slow();
  const now = new Date("2026-03-05T12:07:00-05:00");
  // The service counts in seconds, the browser in milliseconds.
  await service.clock({ now: now.getTime() / 1000 });
  await signIn("peter");
  await page.clock.install({ time: now });
  await openApp(page, "/loops/31/posts");
  await page.locator("#headerNewPost").click();
  await expect(field(page, "startDate")).toHaveValue("2026/03/05");
  // 12:07 is rounded up to the next quarter of an hour.
  await expect(field(page, "startTime")).toHaveValue("12:15 PM");
  await expect(field(page, "endDate")).toHaveValue("");
  await expect(field(page, "reminderSelect")).toHaveValue("120");
  await field(page, "startTime").click();
  await page.getByRole("option", { name: "6:00 PM", exact: true }).click();
  await field(page, "endDate").click();
  await page.locator(".vc [data-vc-date='2026-03-05'] button").click();
  // Choosing an end date fills in the end time, half an hour after the start at 6:00 PM.
  await expect(field(page, "endTime")).toHaveValue("6:30 PM");
  await expectAccessible(page);
  await page.locator("#postEditTitle").fill("Night shift meets day shift");
  await page.locator("#postSave").click();
  await expect(post(page).locator(".eventFieldView")).toHaveText(/05 March, 2026 6:00 PM EST\s+TO\s+6:30 PM EST/);

  // Opens the post that was just saved in the editor again.
  await page.evaluate(() => ZELTO.postEditView.loadEditorExisting(ZELTO.postView?.model.id ?? 0));
  await field(page, "allDay").check();
  await expect(field(page, "startTime")).toBeHidden();
  await page.locator("#postSave").click();
  // Anchored at both ends, so no time and no end may be left over from the first version.
  await expect(post(page).locator(".eventFieldView")).toHaveText(/^\s*05 March, 2026\s+All Day\s*$/);
});

test("a full event is closed to others, and stays open to those who attend", async ({ page, signIn }) => {
  test.slow();
  await signIn("peter");
  await openApp(page, "/posts/357");
  await expect(post(page).locator(".viewerRadioInputWrapper")).toHaveText(/This event is full\./);
  await navigate(page, "/posts/358");
  await expect(post(page).locator(".viewerRadioInputWrapper")).toHaveText(/This event has already started\./);

  await signIn("ann");
  await openApp(page, "/posts/357");
  // The name matches by part, so every button whose label contains the word counts. The next
  // check, on the full text, tells which one is selected.
  await expect(post(page).getByRole("button", { name: "Attending" })).toHaveCount(4);
  await expect(post(page).locator(".viewerInputRadioBtn.selected")).toHaveText("Attending");
  await expect(post(page).locator(".addToCalendarLinks")).toHaveText("Google|Outlook|iCal|Yahoo");
  await expectAccessible(page);
  // This request shares the cookies of the page, so the file is fetched as the signed-in member.
  const file = await page.request.get((await page.getByText("iCal").getAttribute("href")) ?? "");
  expect(await file.text()).toContain("SUMMARY:Test drive of the electric van");
});

test("each kind of field reads as what it means", async ({ page, signIn }) => {
  await signIn("rosa");
  await openApp(page, "/posts/354");
  const texts: [number, string][] = [
    [1804, "Pieces -"],
    [1805, "Budget $1,234"],
    [1807, "Checked by hand"],
    [1808, "State In work"],
    [1812, "Suppliers Müller & Co Elbe Chemicals"],
  ];
  // Rendered text is compared, which leaves out hidden parts and spaces the words as the layout
  // does.
  for (const [id, text] of texts)
    await expect(post(page).locator(`.fieldId${id}`)).toHaveText(text, { useInnerText: true });
  // This field is missing altogether, unlike Pieces above, which stays and shows a dash.
  await expect(post(page).locator(".fieldObj", { hasText: "Price" })).toHaveCount(0);
  await expectAccessible(page);
  // A value that cannot be read hides its field, not the post.
  await page.evaluate(() => {
    // Changes only the copy loaded in the page and draws it again; the stored post is untouched.
    const { makers } = ZELTO.postView?.content?.form ?? {};
    if (makers) makers.value = "nobody";
    ZELTO.postView?.render();
  });
  await expect(post(page).locator(".fieldObj", { hasText: "Makers" })).toHaveCount(0);
  await expect(post(page).locator(".fieldId1805")).toHaveText("Budget $1,234", { useInnerText: true });
});

test("a long list of assignees opens and shuts", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/450");
  // A locator is looked up anew at each use, so it can be declared while the list is still shut.
  const hannah = post(page).getByRole("button", { name: "@hannah" });
  await post(page).getByRole("button", { name: "Show 6 Assignees" }).click();
  await expect(hannah).toBeVisible();
  await post(page).getByRole("button", { name: "Hide 6 Assignees" }).click();
  await expect(hannah).toBeHidden();
});
