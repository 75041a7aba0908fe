/*
 * Calls the message functions of the page's global ZELTO.y inside the browser and checks from
 * outside what a member then sees and can do. A hook signs peter in and opens the start page
 * before each test, so a test starts without messages from another. Callbacks run in the page, so
 * their answers are gathered in arrays there and come back through page.evaluate as copies.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

const toast = (page: Page) => page.locator("#errorMsg");
const dialog = (page: Page) => page.getByRole("alertdialog");

test.beforeEach(async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
});

test("a toast goes by itself, or at once when it is tapped", async ({ page }) => {
  // The text is matched from its start as "Saved", so the tags must not show up as characters.
  await page.evaluate(() => ZELTO.y.errorMsg("<b>Saved</b>", 2000));
  await expect(toast(page)).toHaveText(/^Saved/);
  await expect(toast(page)).toBeVisible();
  await expect(toast(page)).toBeHidden();

  await page.evaluate(() => ZELTO.y.errorMsg("Again"));
  await toast(page).click({ position: { x: 5, y: 5 } });
  await expect(toast(page)).toBeHidden({ timeout: 500 });
  // A toast that is shown while the last one fades out stays.
  await page.evaluate(() => {
    // All three calls share one evaluate, so no timer or event of the page can run between them.
    ZELTO.y.errorMsg("One");
    ZELTO.y.errorMsg();
    ZELTO.y.errorMsg("Two");
  });
  // Gives the end of the first fade time to strike; a check made at once would pass before it
  // could do harm.
  await page.waitForTimeout(400);
  await expect(toast(page)).toHaveText(/^Two/);
});

test("a question is answered by button, key or a tap beside it", async ({ page }) => {
  const answers = () => page.evaluate(() => (window as unknown as { answers: unknown[] }).answers);
  await page.evaluate(() => {
    const given: unknown[] = [];
    Object.assign(window, { answers: given });
    // Focus is put on a known element first, so that its return after the dialog closes can be
    // checked.
    document.querySelector<HTMLElement>("#searchIcon")?.focus();
    ZELTO.y.confirmMsg(
      "Rename",
      "",
      "Yes",
      (text) => given.push(text),
      "No",
      () => given.push("no"),
      "Old name",
    );
  });
  const input = dialog(page).getByRole("textbox");
  await expect(input).toBeFocused();
  await expectAccessible(page);
  // Nothing is cleared beforehand, yet the answer is "New name" alone: typing must replace the
  // "Old name" that the field starts with.
  await page.keyboard.type("New name");
  await page.keyboard.press("Enter");
  await expect(dialog(page)).toBeHidden();
  await expect(page.locator("#searchIcon")).toBeFocused();

  const ask = () =>
    page.evaluate(() => {
      const { answers } = window as unknown as { answers: unknown[] };
      ZELTO.y.confirmMsg(
        "Delete?",
        "For <b>ever</b>",
        "Yes",
        () => answers.push("yes"),
        "",
        () => answers.push("no"),
      );
    });
  await ask();
  await expect(dialog(page).locator("#confirmButtons").getByRole("button")).toHaveText(["Yes"]);
  await expect(dialog(page).getByRole("textbox")).toBeHidden();
  await page.mouse.click(5, 400);
  await expect(dialog(page)).toBeHidden();
  await ask();
  await expect(dialog(page)).toBeVisible();
  await page.keyboard.press("Escape");
  // Asks again without waiting for the dialog to go, so a question may come while the last one is
  // still closing.
  await ask();
  await dialog(page).getByRole("button", { name: "Yes" }).dblclick({ force: true });
  // In order: Enter gave the typed text, the tap beside the dialog "no", Escape "no", and the
  // double click a single "yes".
  expect(await answers()).toEqual(["New name", "no", "no", "yes"]);
});

test("a new question is never answered by the old one's actions", async ({ page }) => {
  const answers = await page.evaluate(async () => {
    ZELTO.y.device = "MOBILE";
    const given: string[] = [];
    const yes = () => ZELTO.y.id("confirmYes")?.click();
    const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));
    ZELTO.y.confirmMsg("Delete?", "", "Yes", () => given.push("delete"));
    await wait(450);
    ZELTO.y.confirmMsg("Share?", "", "Yes", () => given.push("share"));
    await wait(100);
    // This click comes 100 ms after "Share?" has replaced "Delete?" and must count for neither.
    // "Print?" then takes over at once, and the three later clicks may give only one "print".
    yes();
    ZELTO.y.confirmMsg("Print?", "", "Yes", () => given.push("print"));
    await wait(350);
    yes();
    await wait(100);
    yes();
    yes();
    return given;
  });
  expect(answers).toEqual(["print"]);
});

test("the page is covered while something is saved", async ({ page }) => {
  const cover = page.locator("#modalBlackout");
  await page.evaluate(() => ZELTO.y.modalMsg("Saving..."));
  await expect(cover).toHaveText("Saving...");
  // The click has to fail: Playwright reports that another element would receive it, which proves
  // that the cover takes the taps.
  await expect(page.locator("#searchIcon").click({ timeout: 1000 })).rejects.toThrow(/intercepts pointer events/);
  await page.evaluate(() => ZELTO.y.modalMsg());
  await expect(cover).toBeHidden();
});

test("a longer notice stays until it is read", async ({ page }) => {
  const notice = page.getByRole("dialog");
  await page.evaluate(() => {
    ZELTO.y.newModalMsg("Great job!", () => "<hr>", "You completed Fire safety");
  });
  // The list demands exactly three children; the empty text in the middle is the rule made by the
  // callback.
  await expect(notice.locator("#newModalMsgText > *")).toHaveText(["Great job!", "", "You completed Fire safety"]);
  await expectAccessible(page);
  await notice.getByRole("button", { name: "Got it" }).click();
  await expect(notice).toBeHidden();
});

test("text is copied, and a refusal is told", async ({ page, context }) => {
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  const copied = await page.evaluate(async () => [
    ZELTO.y.copyToClipboard("a\n<b>"),
    await navigator.clipboard.readText(),
  ]);
  expect(copied).toEqual([true, "a\n<b>"]);
  const refused = await page.evaluate(() => {
    // Makes the browser's copy command report failure, for this page only, so that the function
    // has to return false.
    document.execCommand = () => false;
    return ZELTO.y.copyToClipboard("x");
  });
  expect(refused).toBe(false);
});
