/*
 * A new release is imitated by answering 404 for built files while a window is in use. In the
 * first test all of them go once settle has seen the files that are fetched ahead, so writing,
 * picking and chatting have to work with what the window already holds. In the second only the kit
 * files are missing, from the start, and the editor has to make do with a plain box until a reload
 * brings them back.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import { chosen, offers } from "./selectBoxes.ts";

test.use({
  timezoneId: "Europe/Berlin",
  expectedErrors: [/status of 404|Failed to (load|fetch)|disallowed MIME type/],
});

const text = (page: Page) => page.locator("#editFieldsBox .jodit-wysiwyg").first();
/**
 * The function runs in the browser and cannot see the test's variables, so the post's number is
 * handed over as an argument.
 */
const edit = (page: Page, id: number) => page.evaluate((post) => ZELTO.postEditView.loadEditorExisting(post), id);

/** A service keeps nothing of the release before. */
const releaseAnew = (page: Page, files = "**/assets/**") =>
  page.route(files, (route) => route.fulfill({ status: 404, contentType: "text/html", body: "Not found" }));

/** All that is fetched ahead has come when the last of it has. */
const settle = (page: Page) =>
  page.waitForFunction(
    () => performance.getEntriesByType("resource").some(({ name }) => /\/ways-[^/]*\.js$/.test(name)),
    undefined,
    { timeout: 45_000 },
  );

test("a window that was open before a new release goes on writing and picking", async ({ page, service, signIn }) => {
  // Triples the time limit, since settle alone may wait for 45 seconds.
  test.slow();
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  // Has to come before releaseAnew: a file still on its way would get the 404 and be missing for
  // the rest of the test.
  await settle(page);
  await page.waitForLoadState("networkidle");
  await releaseAnew(page);

  await startPost(page);
  await page.locator("#pmTab").click();
  await page.locator("#postEditTitle").fill("Just for you");
  await page.locator("#pmPostStuff .ts-control input").fill("anna");
  await offers(page).filter({ hasText: "Anna Berg" }).click();
  await expect(chosen(page, "#postPMTo")).toHaveText(/Anna Berg/);
  await text(page).fill("Come at noon");
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  await expect(page.locator("#postView")).toContainText("Come at noon");

  // The number is the last part of the address: "/posts/512" gives 512.
  await edit(page, Number(page.url().split("/").at(-1)));
  await expect(text(page)).toHaveText("Come at noon");
  // Puts the caret behind the text, so that the typed words follow "Come at noon".
  await text(page).press("End");
  await text(page).pressSequentially(" or later");
  await page.locator("#postSave").click();
  // The page shows its author's edit even before it is published.
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await expect(page.locator("#postView")).toContainText("Come at noon or later");

  await navigate(page, "/loops/19/posts");
  await expect(page).toHaveTitle(/^Office/);
  await startPost(page, "Ask for a quote");
  await page.locator("#editFieldsBox .fieldEditDate").click();
  // Which days are shown depends on today, so the last visible one is taken and the field is only
  // checked for a digit.
  await page.locator(".vc [data-vc-date] button:visible").last().click();
  await expect(page.locator("#editFieldsBox .fieldEditDate")).toHaveValue(/\d/);
  await page.locator("#headerNewPost").click();

  await navigate(page, "/rooms/4/chat");
  await page.locator(".jodit-wysiwyg[aria-label=Message]").fill("Still here");
  await page.keyboard.press("Enter");
  await expect(page.locator(".chat-message").last()).toContainText("Still here");
  // A file that could not be had would be announced in a toast, as the next test shows.
  await expect(toast(page)).toBeHidden();
  expect(await service.log("/private_posts")).not.toEqual([]);
});

test("an editor whose files are gone says so, shows no tags, and loses no word", async ({ page, signIn }) => {
  // Set before the app opens, so the window never gets these files.
  await releaseAnew(page, "**/assets/kit-*.js");
  await signIn("sue");
  await openApp(page, "/loops/12/posts");
  await edit(page, 345);
  await expect(toast(page)).toContainText("Please reload the page");
  const bare = page.locator("#editFieldsBox .bareText").first();
  await expect(bare).toBeVisible();
  // The post's text is markup, and the plain box must not show its tags as words.
  await expect(bare).not.toContainText("<p>");
  await bare.focus();
  await page.keyboard.press("ControlOrMeta+End");
  await page.keyboard.type(" And one more thing.");
  await expect(bare).toContainText("And one more thing.");

  // Must precede the click on "Reload", or the new page would lack the files again.
  await page.unroute("**/assets/kit-*.js");
  await toast(page).getByRole("button", { name: "Reload" }).click();
  await expect(page.locator("#postView")).toBeAttached();
  await edit(page, 345);
  // The words were never saved with the button, so they have to come back from what was kept of
  // the unfinished edit.
  await expect(text(page)).toContainText("And one more thing.");
});
