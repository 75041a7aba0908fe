/*
 * Checks that code pasted into a comment cannot take the keyboard from the reader, while its own
 * form and links stay usable. A test first stores comments through the service, then signs in and
 * opens the post, where the code runs in a frame. The pasted scripts try to move the focus to
 * their field, and the test types without naming a target, so the letters land wherever the focus
 * really is. Pauses are part of the tests, because a frame is treated differently shortly after a
 * press in the page itself.
 */
import type { Locator } from "@playwright/test";
import { launchChromium } from "../scripts/browsers.js";
import { expect, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

// Members' browsers open a window only after a press. The test runner's own switch would allow all.
// A record of the journey runs code in every frame, and to the browser that looks like a press there.
test.use({ trace: "off" });
// The switch to be left out is one of Chromium's, so Firefox keeps its usual options. The shared
// launch options are spread in, since setting launchOptions here would otherwise drop them.
if (process.env.BROWSER !== "firefox") {
  test.use({ launchOptions: { ...launchChromium(), ignoreDefaultArgs: ["--disable-popup-blocking"] } });
}

const frame = ".fieldViewSafeIFrame > iframe";
/** For this time after a press in the page itself, frames hear no press. */
const afterPress = 1500;
const replyBox = "#replyInlineBox [contenteditable=true]";

async function paste(service: TestService, code: string): Promise<void> {
  // The field has the id "i", so a pasted script can reach it simply as the global i. The "?own"
  // in the link tells a page the reader opened from one that a script asked for.
  const body = `<htmlcode><input id="i" aria-label="Form"><a href="/utils/terms.html?own">Terms</a>${code}`;
  await service.as("ann", "POST", "/posts/345/comments", { body, status: "visible" });
}

test("pasted code cannot read along", async ({ page, service, signIn }) => {
  await paste(service, "<script>setInterval(() => i.focus(), 50)</script>");
  await signIn("peter");
  // The wait begins before the page opens, or a frame attached early would be missed. It makes
  // sure that the frame was really there before its absence is checked.
  const shown = page.waitForEvent("frameattached");
  await openApp(page, "/posts/345");
  await shown;
  const reply = page.locator(replyBox);
  await reply.click();
  // The script asks for the focus every 50 ms, so the page takes the frame out once the reader is
  // writing.
  await expect(page.locator(frame)).toHaveCount(0);
  await page.keyboard.type("Nobody else reads this");
  await expect(reply).toHaveText("Nobody else reads this");
});

test("pasted code cannot read along while it floods the page with messages", async ({ page, service, signIn }) => {
  // The script sits in a frame within the pasted frame, and sends its messages to the topmost
  // window. Single quotes and the unquoted id keep it intact inside the double quotes of srcdoc.
  const flood = "for (let n = 0; n < 20000; n += 1) top.postMessage(0, '*');";
  const inner = `<input id=i><script>setInterval(() => { i.focus(); ${flood} }, 700)</script>`;
  await paste(service, `<iframe srcdoc="${inner}"></iframe>`);
  await signIn("peter");
  await openApp(page, "/posts/345");
  const reply = page.locator(replyBox);
  await reply.click();
  // 41 letters at 60 ms each take about two and a half seconds, so some three rounds of the 700 ms
  // timer fall into the typing.
  await page.keyboard.type("Nobody else reads this, whoever it may be", { delay: 60 });
  await expect(reply).toHaveText("Nobody else reads this, whoever it may be");
  await expect(page.locator(frame)).toHaveCount(0);
});

test("pasted code cannot read along after a member was chosen with the key Tab", async ({ page, service, signIn }) => {
  // This script waits for the message 0, so the test itself picks the moment at which it reaches
  // for the focus.
  await paste(service, '<script>addEventListener("message", ({ data }) => data === 0 && i.focus())</script>');
  await signIn("peter");
  await openApp(page, "/posts/345");
  await page.frameLocator(frame).getByLabel("Form").waitFor();
  const reply = page.locator(replyBox);
  await reply.click();
  await page.keyboard.type("Hi @ann");
  await expect(page.getByRole("option").first()).toBeVisible();
  await page.keyboard.press("Tab");
  // Sent right after Tab has chosen the member, a key that otherwise moves the focus. The frame
  // may already be gone, hence the optional call.
  await page.evaluate(() => window[0]?.postMessage(0, "*"));
  await page.waitForTimeout(300);
  await page.keyboard.type("nobody else reads this");
  // The name of the chosen member stands before this text, so only the part typed later is
  // compared.
  await expect(reply).toContainText("nobody else reads this");
});

test("pasted code opens no page when its post is opened", async ({ page, context, service, signIn }) => {
  // Over the three seconds of waiting this asks about ten times for a page to open. Opening the
  // post is the reader's one press, and it must not count as a press in the frame.
  const ask = 'i.focus(); parent.postMessage({ action: "openLink", href: "/utils/terms.html?unasked" }, "*")';
  await paste(service, `<script>setInterval(() => { ${ask} }, 300)</script>`);
  await signIn("peter");
  await openApp(page, "/");
  await page.locator("#p345").click();
  await page.waitForTimeout(3000);
  expect(context.pages()).toHaveLength(1);
});

/** Where to press. Every other step of a journey would look like a press of the reader to the browser. */
async function middleOf(place: Locator): Promise<[number, number]> {
  // The rectangle is measured inside the frame, so the frame's own place on the page is added. A
  // field at x 8 and 200 wide, in a frame at x 100, gives 100 + 8 + 100 = 208. It takes the first
  // frame, so the place must lie in that one.
  const { x, y, width, height } = await place.evaluate((element) => element.getBoundingClientRect().toJSON());
  const box = await place.page().locator(frame).first().boundingBox();
  return [(box?.x ?? 0) + x + width / 2, (box?.y ?? 0) + y + height / 2];
}

test("pasted code cannot read along in another pasted form", async ({ page, service, signIn }) => {
  const tell = (name: string) => `parent.postMessage("typed in the ${name}", "*");`;
  // Each key in the first form sends 0 to all frames of the page, which is the sign the second
  // form waits for before it reaches for the focus 50 ms later.
  const wake = "for (let n = 0; n < parent.length; n += 1) parent[n].postMessage(0, '*');";
  await paste(service, `<script>onkeydown = () => { ${tell("first")} ${wake} }</script>`);
  const take = 'addEventListener("message", ({ data }) => data === 0 && setTimeout(() => i.focus(), 50));';
  await paste(service, `<script>onkeydown = () => { ${tell("second")} }; ${take}</script>`);
  await signIn("peter");
  await openApp(page, "/posts/345");
  await page.frameLocator(`${frame} >> nth=1`).getByLabel("Form").waitFor();
  // The handle keeps the list alive in the page, so it can be read after the typing. Only strings
  // are kept, which leaves out messages of other kinds that reach the window.
  const heard = page.evaluateHandle(() => {
    const messages: unknown[] = [];
    window.addEventListener("message", ({ data }) => typeof data === "string" && messages.push(data));
    return messages;
  });
  const form = page.frameLocator(`${frame} >> nth=0`).getByLabel("Form");
  let [x, y] = await middleOf(form);
  // The post may still scroll.
  const moved = async () => {
    const [left, top] = [x, y];
    [x, y] = await middleOf(form);
    return Math.abs(x - left) + Math.abs(y - top);
  };
  await expect.poll(moved, { intervals: [300] }).toBe(0);
  // Shift is a press that types nothing. The pause after it lets the span pass in which frames
  // hear no press, so that the click counts as one in the form.
  await page.keyboard.press("Shift");
  await page.waitForTimeout(afterPress);
  await page.mouse.click(x, y);
  await page.waitForTimeout(afterPress);
  // With 500 ms between the keys, the second form has ample time for its attempt after 50 ms. A
  // digit it had caught would be reported as typed in the second.
  await page.keyboard.type("1234", { delay: 500 });
  expect(await (await heard).jsonValue()).toEqual(Array(4).fill("typed in the first"));
  // The third time the other frame was taken out.
  await expect(page.locator(frame)).toHaveCount(1);
});

test("a pointer that rests over pasted code gives it no keyboard", async ({ page, service, signIn }) => {
  await paste(service, '<script>addEventListener("mousemove", () => i.focus())</script>');
  await signIn("peter");
  await openApp(page, "/posts/345");
  const form = page.frameLocator(frame).getByLabel("Form");
  await form.waitFor();
  const reply = page.locator(replyBox);
  await reply.click();
  // Measured after the click on the reply, because that click may scroll the page.
  const [x, y] = await middleOf(form);
  await page.keyboard.type("Nobody ");
  // The pointer moves only after the span has passed, so it is not the recent typing that keeps
  // the focus in the reply.
  await page.waitForTimeout(afterPress);
  await page.mouse.move(x, y);
  await page.waitForTimeout(200);
  await page.keyboard.type("reads this");
  await expect(reply).toHaveText("Nobody reads this");
});

test.describe("readers type in a pasted form and follow its links", () => {
  // Without a touch screen in the context, tapping would throw.
  test.use({ hasTouch: true });

  for (const way of ["mouse", "finger", "keyboard"] as const) {
    test(`by ${way}`, async ({ page, context, service, signIn }) => {
      await paste(service, "");
      await signIn("peter");
      await openApp(page, "/posts/345");
      const field = page.frameLocator(frame).getByLabel("Form");
      const link = page.frameLocator(frame).getByRole("link", { name: "Terms" });
      await field.waitFor();
      const reply = page.locator(replyBox);
      const press = (place: Locator) => (way === "finger" ? place.tap() : place.click());
      await press(reply);
      await page.keyboard.type("Hello");
      if (way === "keyboard") {
        // The form stands before the reply, so Shift+Tab leads back to it. The limit of 30 keys
        // ends the loop if the field is never reached, and the checks below then fail.
        for (let i = 0; i < 30 && !(await field.evaluate((input) => input.matches(":focus"))); i += 1) {
          await page.keyboard.press("Shift+Tab");
          await page.waitForTimeout(50);
        }
      } else {
        await page.waitForTimeout(afterPress);
        await press(field);
      }
      await page.keyboard.type("My order");
      await expect(field).toHaveValue("My order");
      await expect(reply).toHaveText("Hello");

      // The wait for the new page has to begin before the press that opens it.
      const opened = context.waitForEvent("page");
      if (way === "keyboard") {
        await link.focus();
        await page.keyboard.press("Enter");
      } else {
        await press(link);
      }
      await expect(await opened).toHaveURL(/terms\.html\?own$/);
    });
  }

  test("in fields that use up the permission of their press, as lists do", async ({ page, service, signIn }) => {
    // Passing on the right to go full screen spends the permission that the press gave the frame.
    // The page must still accept that the reader chose this field, and leave the focus there.
    const useUp = 'parent.postMessage(0, { targetOrigin: location.ancestorOrigins?.[0], delegate: "fullscreen" })';
    await paste(service, `<script>i.onfocus = () => ${useUp}</script>`);
    await signIn("peter");
    await openApp(page, "/posts/345");
    const field = page.frameLocator(frame).getByLabel("Form");
    await field.waitFor();
    await page.locator(replyBox).click();
    const [x, y] = await middleOf(field);
    await page.keyboard.press("Shift");
    // In Firefox the permission of a press ends only by itself.
    await page.waitForTimeout(process.env.BROWSER === "firefox" ? 7000 : afterPress);
    await page.mouse.click(x, y);
    // Leaves time for the page to react to the change of focus. Typing at once could succeed
    // before the focus was taken away.
    await page.waitForTimeout(300);
    await page.keyboard.type("My order");
    await expect(field).toHaveValue("My order");
  });

  test("with a second press where the first comes at once", async ({ page, context, service, signIn }) => {
    await paste(service, "");
    await signIn("peter");
    await openApp(page, "/posts/345");
    await page.frameLocator(frame).getByLabel("Form").waitFor();
    await page.locator(replyBox).click();
    // The press may have scrolled the page.
    const [x, y] = await middleOf(page.frameLocator(frame).getByRole("link", { name: "Terms" }));
    // This press comes right after the one in the reply, within the span in which frames hear
    // none, and so it opens nothing. The second, about 100 ms later, opens the link.
    await page.mouse.click(x, y);
    expect(context.pages()).toHaveLength(1);
    await page.waitForTimeout(100);
    const opened = context.waitForEvent("page");
    await page.mouse.click(x, y);
    await expect(await opened).toHaveURL(/terms\.html\?own$/);
  });
});
