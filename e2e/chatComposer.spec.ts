/*
 * Drives the message composer of a chat room through the browser and checks what reaches the page,
 * the service and the draft. The shared hook signs in as peter, and each test opens a room, which
 * leaves the focus in the composer; that is why text can be typed with page.keyboard without a
 * click. Where timing matters, a rule holds an answer back under a name and the test releases it
 * later, which fixes the order of events. Fixed waits stand before checks that would pass at once,
 * to give a late change the chance to show.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import { paste } from "./transfer.ts";

const messages = (page: Page) => page.locator(".chat-message");
const composer = (page: Page) => page.locator(".jodit-wysiwyg[aria-label=Message]");
const send = (page: Page) => page.getByRole("button", { name: "Submit" });
const rows = (page: Page) => page.getByRole("listbox", { name: "Suggestions" }).getByRole("option");
const dialog = (page: Page) => page.getByRole("dialog", { name: "Add Attachment" });

/**
 * The focus is the last thing waited for, because page.keyboard sends its keys to whatever element
 * has the focus. Keys typed before that moment would miss the composer.
 */
async function openRoom(page: Page, room = 21): Promise<void> {
  await openApp(page, `/rooms/${room}/chat`);
  await expect(messages(page).last()).toBeVisible({ timeout: 20_000 });
  await expect(composer(page)).toBeFocused({ timeout: 20_000 });
}

async function drop(page: Page, files: [name: string, type: string][]): Promise<void> {
  // DataTransfer and File exist in the browser, so they are built there, and evaluateHandle hands
  // back a reference that dispatchEvent can put into an event. The contents are the same three
  // bytes for each file; only name and type differ.
  const dataTransfer = await page.evaluateHandle((dropped) => {
    const transfer = new DataTransfer();
    for (const [name, type] of dropped) transfer.items.add(new File(["abc"], name, { type }));
    return transfer;
  }, files);
  // The order matters: dragenter brings up the drop area, and the drop then goes to the parent of
  // its text, which ".." selects.
  await messages(page).first().dispatchEvent("dragenter", { dataTransfer });
  await page.getByText("Drop files anywhere").locator("..").dispatchEvent("drop", { dataTransfer });
}

test.beforeEach(async ({ signIn }) => signIn("peter"));

test("a message is sent with Enter, and the next one can be typed at once", async ({ page }) => {
  await openRoom(page);
  const before = await messages(page).count();
  const hints = page.getByText("to send");
  // Spaces alone are no message: Enter must leave the button disabled, and the hint stays away
  // until there is real text.
  await page.keyboard.type("  ");
  await page.keyboard.press("Enter");
  await expect(send(page)).toBeDisabled();
  await expect(hints).toHaveCount(0);

  await page.keyboard.type("Soup it is");
  await expect(hints).toBeVisible();
  await expect(send(page)).toBeEnabled();
  await page.keyboard.press("Shift+Enter");
  await page.keyboard.type("for me");
  await page.keyboard.press("Enter");
  // Typed without waiting for the sent message to appear, so the "x" must survive the emptying of
  // the composer that follows Enter.
  await page.keyboard.type("x");
  await expect(messages(page).last()).toContainText("Soup it is");
  // Exactly one more message shows that neither the spaces nor Shift+Enter sent anything of their
  // own.
  await expect(messages(page)).toHaveCount(before + 1);
  await page.waitForTimeout(300);
  await expect(composer(page)).toHaveText("x");
  await expect(composer(page)).toBeFocused();
  await expectAccessible(page);
});

test("members see of each other who is typing", async ({ page, service }) => {
  let signals = 0;
  // The listener is set before the room opens, since Playwright reports a websocket at the moment
  // it is created and a later listener would miss it.
  page.on("websocket", (socket) =>
    socket.on("framesent", ({ payload }) => {
      if (String(payload).includes("NotifyUserIsTyping")) signals++;
    }),
  );
  await openRoom(page);
  const start = Date.now();
  await page.keyboard.type("ten letters");
  await expect.poll(() => signals).toBeGreaterThan(0);
  // One signal is allowed at the start and one more for each full second. After 1400 ms the limit
  // is 1 + 1 = 2, although eleven keys were pressed.
  expect(signals).toBeLessThanOrEqual(1 + Math.floor((Date.now() - start) / 1000));

  await service.publish("userIsTypingInRoom", { roomId: 21 }, { id: 12, displayName: "Kim Forty" });
  await expect(page.getByText("Kim Forty is typing")).toBeVisible();
  // No further signal follows, so the line has to go by itself within the timeout.
  await expect(page.getByText("Kim Forty is typing")).toHaveCount(0, { timeout: 8000 });
});

test("members and emoji are suggested at the end of the text", async ({ page }) => {
  await openRoom(page);
  const before = await messages(page).count();
  await page.keyboard.type("Hello @");
  await expect(rows(page)).toHaveCount(4);
  // From the freshly opened list, ArrowUp goes round to the last row.
  await page.keyboard.press("ArrowUp");
  await expect(rows(page).last()).toHaveAttribute("aria-selected", "true");
  await page.keyboard.type("an");
  await expect(rows(page).filter({ hasText: "Ann Lee" })).toBeVisible();
  const list = await page.getByRole("listbox").boundingBox();
  const text = await composer(page).boundingBox();
  // The lower edge of the list may reach at most 10 pixels into the composer. A list at y 300 with
  // height 200 ends at 500, which passes for a composer at y 495, where the limit is 505.
  expect((list?.y ?? 0) + (list?.height ?? 0)).toBeLessThan((text?.y ?? 0) + 10);
  await page.keyboard.press("Escape");
  await expect(rows(page)).toHaveCount(0);
  // With the list already closed, another Escape must not open it again.
  await page.keyboard.press("Escape");
  // The suggestions look at the text a moment later.
  await page.waitForTimeout(80);
  await expect(rows(page)).toHaveCount(0);
  await page.keyboard.type("n");
  await expect(rows(page)).toHaveText([/Ann Lee/]);
  await page.keyboard.press("Enter");
  await expect(composer(page)).toHaveText(/^Hello @ann\s$/);
  await expect(composer(page).locator("a")).toHaveText("@ann");

  // The colon follows letters directly, so the search must start in the middle of a word, and
  // choosing a row must replace ":smi" but keep "abc".
  await page.keyboard.type("abc:smi");
  await expect(rows(page).first()).toContainText(":smi");
  await page.keyboard.press("Enter");
  await expect(composer(page)).toHaveText(/^Hello @ann\sabc\p{Extended_Pictographic}$/u);
  await page.keyboard.type(" :) ok");
  await expect(composer(page)).toHaveText(/🙂\sok$/);
  // While the list is open, Enter chooses a row; an unchanged count shows that it sent nothing.
  await expect(messages(page)).toHaveCount(before);
});

test("times, drives and numbered points arrive letter by letter", async ({ page, service }) => {
  await openRoom(page);
  // These texts hold pieces that resemble emoticons or emoji searches, such as "8)", "D:" and
  // ":30". Each must arrive as typed, and Enter must send it rather than choose a suggestion.
  for (const text of ["Lunch at 12:30", "C: D: 8) 7:00-9:00 1:1 10:1", "It is on C:\\"]) {
    await page.keyboard.type(text, { delay: 20 });
    // The suggestions look at the text a moment later.
    await page.waitForTimeout(80);
    await page.keyboard.press("Enter");
    await expect(messages(page).last().locator(".message-content")).toHaveText(text);
  }
  // The requests are checked besides the page, so that an emoji that left the browser is noticed
  // too. Extended_Pictographic does not match plain digits, which the wider Emoji property would.
  const sent = (await service.log("/graphql")).filter(({ body }) => body.includes("SendChatMessage"));
  expect(sent.some(({ body }) => /\p{Extended_Pictographic}/u.test(body))).toBe(false);
});

test("suggestions go with the keyboard", async ({ page }) => {
  await openRoom(page);
  await page.keyboard.type("Hello @an");
  await expect(rows(page).first()).toBeVisible();
  await page.getByRole("log").focus();
  await expect(rows(page)).toHaveCount(0);
});

test("suggestions end with the message that they were for", async ({ page }) => {
  await openRoom(page);
  await page.keyboard.type("Hello @an");
  await expect(rows(page).first()).toBeVisible();
  // The button is used because Enter would choose from the open list instead of sending.
  await send(page).click();
  await expect(messages(page).last()).toContainText("Hello @an");
  await expect(rows(page)).toHaveCount(0);
  await expect(composer(page)).toHaveText("");
});

test("an emoji from the picker stands where the caret was", async ({ page }) => {
  await openRoom(page);
  await page.keyboard.type("ab");
  // The caret now stands between "a" and "b". The picker's search field takes the focus meanwhile,
  // so the place must be remembered, and "a🍕cb" shows that the caret ends up behind the emoji.
  await page.keyboard.press("ArrowLeft");
  await page.getByRole("button", { name: "Emoji", exact: true }).click();
  const picker = page.locator("em-emoji-picker");
  await picker.getByRole("searchbox").fill("pizza");
  await picker.getByRole("button", { name: "🍕" }).click();
  await expect(picker).toHaveCount(0);
  await page.keyboard.type("c");
  await expect(composer(page)).toHaveText("a🍕cb");
});

test("Backspace takes a whole emoji, three backquotes begin a block of code", async ({ page }) => {
  await openRoom(page);
  // The family is four emoji joined by three invisible joiners, seven code points in all, and one
  // Backspace must take them together. The next two presses remove the space and the "e".
  await page.keyboard.insertText("We 👨‍👩‍👧‍👦");
  await page.keyboard.press("Backspace");
  await expect(composer(page)).toHaveText(/^We\s*$/);
  await page.keyboard.press("Backspace");
  await page.keyboard.press("Backspace");
  await expect(composer(page)).toHaveText("W");
  await page.keyboard.type(" ```");
  await expect(composer(page).locator("pre code")).toHaveCount(1);
  await page.keyboard.type("let a");
  await expect(composer(page).locator("pre code")).toHaveText("let a");
});

test("what is pasted is code, text or a file", async ({ page }) => {
  await openRoom(page);
  // Text that reads as JSON becomes a highlighted block; hljs-attr is the class highlight.js gives
  // to its keys.
  await paste(composer(page), { "text/plain": '{ "soup": 5, "fish": [1, 2, 3], "isLate": false }' });
  await expect(composer(page).locator("pre code .hljs-attr").first()).toBeVisible();
  await composer(page).press("ControlOrMeta+a");
  await page.keyboard.press("Delete");
  // Prose with angle brackets must stay literal text. If it were read as HTML, an img element
  // would appear in the composer.
  await paste(composer(page), { "text/plain": "See you <at> twelve & bring <img src=x onerror=alert(1)> Kim" });
  await expect(composer(page)).toContainText("<img src=x onerror=alert(1)>");
  await expect(composer(page).locator("img")).toHaveCount(0);
  await composer(page).press("ControlOrMeta+a");
  await page.keyboard.press("Delete");

  await paste(composer(page), {}, "shot.png");
  await expect(dialog(page).getByAltText("Preview")).toBeAttached();
  await expect(composer(page)).toHaveText("");
});

test("of what is dragged into a message only the text goes in", async ({ page }) => {
  await openRoom(page);
  const source = page.getByText("The soup looks good:");
  // Three clicks select the whole paragraph, so the mouse then drags the selection.
  await source.click({ clickCount: 3 });
  const from = await source.boundingBox();
  const to = await composer(page).boundingBox();
  if (!from || !to) throw new Error("Nothing to drag");
  await page.mouse.move(from.x + 20, from.y + 10);
  await page.mouse.down();
  // A browser starts a drag only once the mouse has moved with the button down, hence a short move
  // first and then the way to the composer.
  await page.mouse.move(from.x + 60, from.y + 20, { steps: 5 });
  await page.mouse.move(to.x + 20, to.y + 12, { steps: 5 });
  await page.mouse.up();
  await expect(composer(page)).toContainText("The soup looks good:");
  await expect(composer(page).locator("[style], div, span")).toHaveCount(0);
});

test.describe("a refused message", () => {
  test.use({ expectedErrors: [/500/] });

  test("comes back in its own room, and never over a newer text", async ({ page, service }) => {
    // The refusal arrives when its hold is released, and a rule is used up by one request, so each
    // refused sending needs its own call.
    const refuse = (hold: string) =>
      service.rule({ path: "*", operation: "SendChatMessage", hold, status: 500, json: {} });
    await openRoom(page);
    await refuse("first");
    await page.keyboard.type("Soup");
    await page.keyboard.press("Enter");
    await navigate(page, "/rooms/9/chat");
    await expect(composer(page)).toBeFocused();
    await page.keyboard.type("Elsewhere");
    await service.release("first");
    await expect(page.getByText("Something went wrong")).toBeVisible();
    // Time for the refused "Soup" to turn up wrongly in room 9, where another draft has been
    // typed.
    await page.waitForTimeout(700);
    await expect(composer(page)).toHaveText("Elsewhere");
    await navigate(page, "/rooms/21/chat");
    await expect(composer(page)).toHaveText("Soup");

    await refuse("second");
    // Sends the restored "Soup" again, and "Fish" is typed before the refusal arrives. The newer
    // text keeps its place, and "Soup" returns once "Fish" has been sent.
    await page.keyboard.press("Enter");
    await page.keyboard.type("Fish");
    await service.release("second");
    await page.waitForTimeout(700);
    await expect(composer(page)).toHaveText("Fish");
    await page.keyboard.press("Enter");
    await expect(messages(page).last()).toContainText("Fish");
    await expect(composer(page)).toHaveText("Soup");
    await navigate(page, "/rooms/9/chat");
    await expect(composer(page)).toHaveText("Elsewhere");
  });
});

test("a video is sent like any other file", async ({ page }) => {
  await openRoom(page);
  await drop(page, [["tour.mp4", "video/mp4"]]);
  await dialog(page).getByRole("button", { name: "Upload" }).click();
  await expect(messages(page).last()).toContainText("tour.mp4");
  await expect(messages(page).last().getByRole("button", { name: "Click to download: tour.mp4" })).toBeVisible();
});

test.describe("files", () => {
  test.use({ expectedErrors: [/403/] });

  test("are uploaded side by side, and a refused one stays", async ({ page, service }) => {
    await openRoom(page);
    const before = await messages(page).count();
    await drop(page, [
      ["a.txt", "text/plain"],
      ["b.gif", "image/gif"],
    ]);
    await expect(dialog(page).getByText(/^(a\.txt|b\.gif)$/)).toHaveCount(2);
    await expect(dialog(page).getByRole("button", { name: "Upload" })).toBeFocused();
    // Only one of the two uploads is held. The other can finish meanwhile, so one toast remains
    // after the change of room, which shows that neither waits for the other.
    await service.rule({ path: "/atoms/21/chat.json", hold: "first" });
    await page.keyboard.press("Enter");
    // A locator is evaluated anew at each use, so this one also finds the later toast for c.pdf.
    // The names d.pdf and e.pdf are left out so that their toasts do not disturb the counts.
    const toasts = page.getByRole("status").filter({ hasText: /a\.txt|b\.gif|c\.pdf/ });
    await expect(toasts).toHaveCount(2);
    await navigate(page, "/rooms/9/chat");
    await expect(toasts).toHaveCount(1);
    await service.release("first");
    await expect(toasts).toHaveCount(0);
    await navigate(page, "/rooms/21/chat");
    await expect(messages(page)).toHaveCount(before + 2);

    // Thirty repeats of 19 characters give a refusal of 570 characters, so the toast is also
    // checked with a very long text.
    const error = "No room for c.pdf. ".repeat(30);
    await service.rule({ path: "/atoms/21/chat.json", status: 403, json: { error } });
    await drop(page, [["c.pdf", "application/pdf"]]);
    await dialog(page).getByRole("button", { name: "Upload" }).click();
    await expect(toasts).toContainText("No room for c.pdf");
    await expectAccessible(page);
    // The next files can be sent while the refusal still shows.
    await drop(page, [["e.pdf", "application/pdf"]]);
    await dialog(page).getByRole("button", { name: "Upload" }).click();
    await expect(messages(page).last()).toContainText("e.pdf");
    // Puts the focus where it has to return once the toast, and the button pressed in it, are
    // gone.
    await composer(page).focus();
    await toasts.getByRole("button", { name: "Close" }).click();
    await expect(toasts).toHaveCount(0);
    await expect(composer(page)).toBeFocused();

    await service.rule({ path: "/atoms/21/chat.json", hold: "unseen", status: 403, json: { error: "Too big" } });
    await drop(page, [["d.pdf", "application/pdf"]]);
    await dialog(page).getByRole("button", { name: "Upload" }).click();
    await expect(page.getByRole("status").filter({ hasText: "d.pdf" })).toBeVisible();
    // The refusal arrives on a screen without the chat, so the toast must name the file as well as
    // the reason.
    await navigate(page, "/loops/12/posts");
    await service.release("unseen");
    await expect(page.getByText("d.pdf: Too big")).toBeVisible();
  });
});
