/*
 * Tries out the list, tab, search and dialog components on a workbench page instead of in the
 * whole app. Each test starts signed in as peter with the "lists" bench open, and scrolls,
 * switches or saves while the service fails or holds its answers. The requests are then counted,
 * because a repeated or needless one may leave no trace on the page.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, test } from "./harness.ts";

const list = (page: Page) => page.getByRole("region", { name: "Posts" });
const rows = (page: Page) => list(page).locator("p");
/**
 * Reaching the end of the box is what makes the list ask for its next page.
 */
const scrollDown = (page: Page) => list(page).evaluate((box) => box.scrollTo(0, box.scrollHeight));

test.use({ expectedErrors: [/Failed to load resource/] });

test.beforeEach(async ({ signIn, workbench }) => {
  await signIn("peter");
  await workbench("lists");
});

test("a list comes page by page, and a failed page can be asked for again", async ({ page, service }) => {
  await expect(rows(page)).toHaveCount(30);
  await expectAccessible(page);
  await service.rule({ path: "/loops/13/posts", status: 500, text: "<h1>Oops</h1>" });
  await scrollDown(page);
  await expect(list(page).getByRole("alert")).toContainText("Something went wrong");
  // Rows are counted as paragraphs: the 30 posts and one more that comes with the error. After the
  // reload it is gone, and 30 + 30 gives 60.
  await expect(rows(page)).toHaveCount(31);
  await list(page).getByRole("button", { name: "Reload" }).click();
  await expect(rows(page)).toHaveCount(60);
  // Scrolls again on each try, since a single scroll may come before the list is ready to ask for
  // more. The short timeout keeps the tries close together.
  await expect(async () => {
    await scrollDown(page);
    await expect(rows(page)).toHaveCount(65, { timeout: 200 });
  }).toPass();
  const offsets = (await service.asked("/loops/13/posts")).map((address) => /offset=(\d+)/.exec(address)?.[1]);
  // Offset 30 appears twice, once for the failed page and once for the reload; the first page is
  // not fetched again.
  expect(offsets).toEqual(["0", "30", "30", "60"]);
});

test("another list, or other words, begin anew, and late answers of the former one do not count", async ({
  page,
  service,
}) => {
  await expect(rows(page)).toHaveCount(30);
  await page.getByRole("tab", { name: "Marketing" }).press("ArrowRight");
  await expect(page.getByRole("tab", { name: "Quiet corner" })).toBeFocused();
  await expect(list(page)).toHaveText("Nothing fits these words.");
  await service.rule({ path: "/loops/13/posts", hold: "late" });
  // Goes to Marketing, whose answer is held, and leaves it at once. When that answer comes, the
  // quiet list must stay as it is.
  await page.keyboard.press("ArrowLeft");
  await page.keyboard.press("ArrowRight");
  await service.release("late");
  await expect(list(page)).toHaveText("Nothing fits these words.");

  // In one go: on a busy machine the pause that starts the search would be over before the click.
  await page.getByRole("searchbox").evaluate((field: HTMLInputElement) => {
    field.focus();
    document.execCommand("insertText", false, "x");
    field.parentElement?.querySelector("button")?.click();
  });
  await expect(page.getByRole("searchbox")).toBeFocused();
  // The text that was taken back is never asked for.
  await page.waitForTimeout(600);
  expect((await service.asked("/loops/8/posts")).filter((address) => address.includes("filter_text=x"))).toEqual([]);
});

test("a dialog that saves stays open with what was typed until the service has it", async ({ page, service }) => {
  await page.getByRole("button", { name: "Rename" }).click();
  const dialog = page.getByRole("dialog", { name: "Rename" });
  await dialog.getByLabel("Name").fill("Pete");
  await service.rule({ path: "/member_settings/5", json: { error: "This name is taken." }, hold: "answer" });
  // The second click falls into the time while the answer is held, and must not send a second
  // request.
  await dialog.getByRole("button", { name: "Save" }).dblclick();
  await service.release("answer");
  await expect(dialog.getByRole("alert")).toHaveText("This name is taken.");
  await expect(dialog.getByLabel("Name")).toHaveValue("Pete");
  expect(await service.log("/member_settings/5")).toHaveLength(1);
  await service.rule({ path: "/member_settings/5", json: {} });
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect(dialog).toHaveCount(0);
});

test("a dialog that was closed while it saved closes no other, and its refusal is not lost", async ({
  page,
  service,
}) => {
  const dialog = page.getByRole("dialog", { name: "Rename" });
  const open = () => page.getByRole("button", { name: "Rename" }).click();
  // The first round ends in success, which must not close the dialog opened since; the second ends
  // in a refusal, which has no dialog of its own left and must appear as a toast.
  for (const json of [{}, { error: "This name is taken." }]) {
    await open();
    await service.rule({ path: "/member_settings/5", json, hold: "answer" });
    await dialog.getByRole("button", { name: "Save" }).click();
    await dialog.getByRole("button", { name: "Close" }).click();
    await open();
    const answer = page.waitForResponse("**/member_settings/5");
    await service.release("answer");
    await (await answer).finished();
    // The dialog is visible already, so the check would pass at once; the pause gives a wrongful
    // closing time to happen.
    await page.waitForTimeout(100);
    await expect(dialog).toBeVisible();
    await dialog.getByRole("button", { name: "Close" }).click();
  }
  await expect(toast(page)).toHaveText("This name is taken.");
});
