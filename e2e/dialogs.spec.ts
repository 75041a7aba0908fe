/*
 * Browser tests for how dialogs open, hold the keyboard, close and look. A dialog is opened by
 * dispatching to the client's own store, with callbacks that write their names into a list on the
 * page's window. Reading that list back tells an answer from a mere closing, which the screen
 * cannot show, as the dialog disappears in both cases.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, test } from "./harness.ts";
import { inPhoneShell } from "./shells.ts";

const dialog = (page: Page) => page.getByRole("dialog");

/** Opens a dialog as any part of the client does; `told` then lists what the dialog has called. */
const open = (page: Page, modalType: string, modalProps: object) =>
  page.evaluate(
    ([type, props]) => {
      // A fresh list for each opening, so a test that opens two dialogs sees only the calls of the
      // latest. The callbacks are made here because functions cannot be passed into the page.
      const told: string[] = [];
      const tell = (name: string) => () => told.push(name);
      const functions = { buttonFunc: tell("button"), closeBehavior: tell("close") };
      Object.assign(window, { told });
      // The given props are spread last, so a test may replace either callback.
      ZELTO.store.dispatch({ type: "OPEN_MODAL", modalType: type, modalProps: { ...functions, ...props } });
    },
    [modalType, modalProps] as const,
  );

const told = (page: Page) => page.evaluate(() => (window as unknown as { told: string[] }).told);

const question = { title: "Delete", body: "Really?" };

test("a question is answered once, and closes", async ({ page }) => {
  // Contrasts can only be measured while no colour changes.
  await page.emulateMedia({ reducedMotion: "reduce" });
  await page.goto("/");
  // Gives the focus a known place to return to when the dialog closes.
  await page.getByLabel("Password").focus();
  await open(page, "CONFIRM", question);
  await expect(dialog(page)).toHaveAccessibleName("Delete");
  await expectAccessible(page);
  await page.getByRole("button", { name: "Confirm" }).press("Enter");
  await expect(dialog(page)).toHaveCount(0);
  // Answering calls the button's function alone; the closing that follows does not also report a
  // close.
  expect(await told(page)).toEqual(["button"]);
  await expect(page.getByLabel("Password")).toBeFocused();
});

test("a press beside a dialog closes it, and so does Escape; its text can be selected", async ({ page }) => {
  await page.goto("/");
  await open(page, "CONFIRM", question);
  const text = page.getByText("Really?");
  await text.click();
  // The selection of text may end outside the box.
  await text.hover();
  // The press begins on the text and is released beside the box. Only the release is outside, so
  // the dialog must stay open.
  await page.mouse.down();
  await page.mouse.move(20, 500);
  await page.mouse.up();
  await expect(text).toBeVisible();
  expect(await told(page)).toEqual([]);

  // The same point as above, but now both press and release are outside, which closes the dialog.
  await page.mouse.click(20, 500);
  await expect(dialog(page)).toHaveCount(0);
  expect(await told(page)).toEqual(["close"]);

  await open(page, "CONFIRM", question);
  // The dialog itself takes the focus. After the blur below nothing inside it has the keyboard,
  // and Escape still has to reach it.
  await expect(dialog(page)).toBeFocused();
  // The keyboard is also lost when the pressed control goes away.
  await dialog(page).blur();
  await page.keyboard.press("Escape");
  await expect(dialog(page)).toHaveCount(0);
  expect(await told(page)).toEqual(["close"]);
});

test("the phone app closes a dialog by its cross alone", async ({ page }) => {
  await inPhoneShell(page);
  await page.goto("/");
  await expect(page).toHaveTitle("Brevanta");
  await open(page, "CONFIRM", question);
  await expect(dialog(page)).toBeVisible();
  // This is the point that closes a dialog in the browser; here it must do nothing.
  await page.mouse.click(20, 500);
  await expect(dialog(page)).toBeVisible();
  await page.locator(".modalClose").click();
  await expect(dialog(page)).toHaveCount(0);
  expect(await told(page)).toEqual(["close"]);
});

test("there is one dialog at a time", async ({ page }) => {
  await page.goto("/");
  await open(page, "CONFIRM", question);
  await expect(dialog(page)).toContainText("Really?");
  // Opened without closing the first, whose Confirm button then has to be gone.
  await open(page, "GENERIC", { title: "Support", body: "How can we help?", showButton: false });
  await expect(dialog(page)).toContainText("How can we help?");
  await expect(page.getByRole("button", { name: "Confirm" })).toHaveCount(0);
  await page.getByRole("button", { name: "Close" }).click();
  await expect(dialog(page)).toHaveCount(0);
  await open(page, "PROFILE", {});
  await expect(dialog(page)).toHaveCount(0);
});

test("a dialog's button has the organisation's colour, with text that reads on it", async ({ page, service }) => {
  // The bright yellow needs dark text, rgb(51, 51, 51), and the dark blue needs white. The colour
  // is set before the page is loaded.
  for (const [theme_color_a, background, color] of [
    ["#FFEE00", "rgb(255, 238, 0)", "rgb(51, 51, 51)"],
    ["#102030", "rgb(16, 32, 48)", "rgb(255, 255, 255)"],
  ] as const) {
    await service.settings({ theme_color_a });
    await page.goto("/");
    await open(page, "CONFIRM", question);
    const button = page.getByRole("button", { name: "Confirm" });
    await expect(button).toHaveCSS("background-color", background);
    await expect(button).toHaveCSS("color", color);
  }
});

test("a dialog is never too narrow, and fills a phone", async ({ page }) => {
  await page.goto("/");
  await open(page, "GENERIC", { ...question, wrapperStyle: { width: 200 } });
  // offsetWidth ignores transforms, so an opening animation that scales the box would not change
  // the result.
  const width = () => dialog(page).evaluate((box: HTMLElement) => box.offsetWidth);
  // The 200 asked for is raised to 400, but on a window of 380 the box gives way and takes the
  // full width.
  expect(await width()).toBe(400);
  await page.setViewportSize({ width: 380, height: 700 });
  expect(await width()).toBe(380);
});

test.describe("without a network", () => {
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("a dialog whose code cannot be fetched says so over the page", async ({ page }) => {
    await page.goto("/");
    // Set after the page has loaded and before the dialog opens, because the dialog's code is
    // fetched only on opening.
    await page.route("**/ConfirmModal*", (route) => route.abort());
    await open(page, "CONFIRM", question);
    await expect(page.getByText("This part of the app could not be loaded.")).toBeInViewport();
  });
});
