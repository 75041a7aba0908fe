/*
 * Starts direct messages and chat rooms from the navigation and follows them to the new room's
 * page. The helpers go in a fixed order: start opens the dialog of a section, pick chooses a
 * member in it, and the test confirms. What the page then asked of the service is read from its
 * log, so a test sees both the outcome and how many rooms were requested.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

const dialog = (page: Page) => page.getByRole("dialog");
const confirm = (page: Page) => dialog(page).getByRole("button", { name: "Confirm" });

/**
 * Waits for the button to show, so that callers find the dialog ready.
 */
async function start(page: Page, section: string): Promise<void> {
  await page.locator(`[data-key="${section}"] .navChatCreate`).click();
  await expect(confirm(page)).toBeVisible();
}

/**
 * Filling replaces whatever was typed in the field before, and the click on the option is what
 * makes the name a chosen member.
 */
async function pick(page: Page, name: string): Promise<void> {
  await dialog(page).getByRole("combobox").fill(name);
  await page.getByRole("option", { name }).click();
}

const sent = async (service: TestService) =>
  (await service.log("/loops/1/chat.json")).filter(({ method }) => method === "POST").map(({ body }) => body);

test.beforeEach(async ({ signIn, page }) => {
  await signIn("peter");
  await openApp(page, "/");
});

test("a direct message is for one member", async ({ page, service }) => {
  await start(page, "directMessagesSection");
  await expect(dialog(page)).toHaveAccessibleName("New direct message");
  await expect(dialog(page).getByRole("textbox")).toHaveCount(0);
  await pick(page, "Ann Lee");
  await expectAccessible(page);
  await confirm(page).click();
  await expect(page).toHaveURL(/\/rooms\/\d+\/chat$/);
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.locator("header", { hasText: "Ann Lee, Peter Plain" })).toBeVisible({ timeout: 20_000 });
  // The ids travel as one text, and whoever starts the chat is not among them. Bodies are compared
  // as text, so the order of their keys counts too.
  expect(await sent(service)).toEqual(['{"users":"12","isDM":true,"options":{"auto_subscribe":true}}']);
});

test.describe("in a window that is higher than the conversation", () => {
  // In a window this high the first messages leave room to spare, so the test passes through the
  // moment when the conversation outgrows it.
  test.use({ viewport: { width: 1300, height: 900 } });

  test("two members see what each of them writes, from the first message on", async ({ page, elsewhere, service }) => {
    // Triples the time allowed, as 18 messages are typed and each is awaited in both windows.
    test.slow();
    await start(page, "directMessagesSection");
    await pick(page, "Ann Lee");
    await confirm(page).click();
    await expect(page).toHaveURL(/\/rooms\/\d+\/chat$/);
    const ann = await elsewhere("ann");
    await openApp(ann, page.url());
    const room = /\d+/.exec(new URL(page.url()).pathname)?.[0];
    // Past the window's height, and past a page of the service.
    for (let count = 1; count <= 53; count++) {
      // Odd numbers are peter's and even ones ann's, so 1 and 53 are peter's and 50 is ann's.
      const isPeters = count % 2 === 1;
      // Messages 15 to 49 go straight to the service, 35 in all. When ann types number 50, both
      // windows have to have caught up with them for it to stand last and in full view.
      if (count > 14 && count < 50) {
        // What they write elsewhere meanwhile.
        const body = `<p>Message ${count}</p>`;
        await service.as(isPeters ? "peter" : "ann", "POST", `/posts/${room}/chat.json`, { body });
        continue;
      }
      const composer = (isPeters ? page : ann).locator(".jodit-wysiwyg[aria-label=Message]");
      await composer.fill(`Message ${count}`);
      await composer.press("Enter");
      for (const window of [page, ann]) {
        const last = window.locator(".chat-message").last();
        await expect(last).toHaveText(`Message ${count}`);
        await expect(last).toBeInViewport({ ratio: 1 });
      }
    }
    const written = Array.from({ length: 53 }, (_, index) => `Message ${index + 1}`);
    for (const window of [page, ann]) {
      // Only on paper all messages are in the page.
      await window.evaluate(() => dispatchEvent(new Event("beforeprint")));
      // A list of texts demands the same number in the same order, so a message that is missing,
      // doubled or misplaced fails here.
      await expect(window.locator(".chat-message")).toHaveText(written);
    }
  });
});

test("a name that nobody was picked for starts no chat", async ({ page, service }) => {
  await start(page, "chatsSection");
  await pick(page, "Ann Lee");
  const field = dialog(page).getByRole("combobox");
  // Ann stays chosen while a name is typed but not picked. Confirming must then name the loose
  // text instead of leaving it out in silence, both when nobody fits and when "Kim F" fits a
  // member.
  for (const [name, answer] of [
    ["Xaver", "No results"],
    ["Kim F", "Kim Forty"],
  ] as const) {
    await field.fill(name);
    await confirm(page).click();
    await expect(toast(page)).toContainText(name);
    await expect(field).toHaveValue(name);
    await expect(page.locator(".MuiAutocomplete-popper")).toContainText(answer);
  }
  await page.getByRole("option", { name: "Kim Forty" }).click();
  await confirm(page).click();
  await expect(page).toHaveURL(/\/rooms\/\d+\/chat$/);
  // Only the last attempt was sent, with the members in the order of picking: 12 for Ann, then 40
  // for Kim. No room name was entered, so the options hold none.
  expect(await sent(service)).toEqual(['{"users":"12,40","isDM":false,"options":{"auto_subscribe":true}}']);
});

test("a direct message goes to whoever was picked twice", async ({ page, service }) => {
  await start(page, "directMessagesSection");
  const field = dialog(page).getByRole("combobox");
  const ann = page.getByRole("option", { name: "Ann Lee" });
  await field.fill("Ann Le");
  await ann.click();
  await field.press("End");
  // Taking the last letter off "Ann Lee" brings the suggestions back while Ann is still the chosen
  // member. Picking her again must keep her, neither dropping her nor sending her id twice.
  await field.press("Backspace");
  await ann.click();
  await expect(field).toHaveValue("Ann Lee");
  await confirm(page).click();
  await expect(page).toHaveURL(/\/rooms\/\d+\/chat$/);
  expect(await sent(service)).toEqual(['{"users":"12","isDM":true,"options":{"auto_subscribe":true}}']);
});

test("members who have closed the dialog stay where they are", async ({ page, service }) => {
  await start(page, "directMessagesSection");
  await pick(page, "Ann Lee");
  // Holds the answer, so the dialog can be closed while the room is still being made.
  await service.rule({ path: "/loops/1/chat.json", hold: "room" });
  await confirm(page).click();
  await page.keyboard.press("Escape");
  await expect(dialog(page)).toHaveCount(0);
  await service.release("room");
  // The room in the navigation shows that the answer has been dealt with. Only then does the
  // unchanged address prove that the page did not move.
  await expect(page.locator('[data-parent="directMessagesSection"]')).toContainText("Ann Lee, Peter Plain");
  await expect(page).toHaveURL(/\/$/);
});

test.describe("refused", () => {
  // Options set with test.use hold for a whole block, so the expected error is kept to this one.
  test.use({ expectedErrors: [/500/] });

  test("a new chat room keeps its name and members, and belongs to whoever made it", async ({ page, service }) => {
    // The chat asks only once which rooms a member administers.
    await openApp(page, "/rooms/21/chat");
    await start(page, "chatsSection");
    await expect(dialog(page)).toHaveAccessibleName("New chat room");
    await dialog(page).getByRole("textbox", { name: "Chat room name" }).fill("Launch");
    await pick(page, "Ann Lee");
    await pick(page, "Kim Forty");
    // The delay keeps the first request open while the second click of the double click lands.
    await service.rule({ path: "/loops/1/chat.json", status: 500, json: { error: "Not now." }, delay: 300 });
    await confirm(page).dblclick();
    await expect(toast(page)).toContainText("Not now.");
    // Waits until the button is ready again, since a click during the request would be ignored.
    await expect(confirm(page)).toHaveAttribute("aria-busy", "false");
    await confirm(page).click();
    await expect(page.locator("header", { hasText: "Launch" })).toBeVisible({ timeout: 20_000 });
    await expect(toast(page)).toBeHidden();
    const body = '{"users":"12,40","isDM":false,"options":{"auto_subscribe":true,"name":"Launch"}}';
    // Two equal bodies: one for the double click and one for the retry, which still has the name
    // and both members.
    expect(await sent(service)).toEqual([body, body]);
    await page.getByRole("button", { name: "More options" }).click();
    // Room 21 was opened before the new room existed, so the answer about administered rooms
    // cannot contain it. The menu must offer its maker all three entries all the same.
    await expect(page.getByRole("menuitem")).toHaveCount(3);
  });
});
