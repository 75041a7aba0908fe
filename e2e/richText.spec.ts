/*
 * Checks the rich text editor of a post from typing to what is sent to the service. A test opens a
 * loop, starts a post and types or pastes; it then compares the hidden textarea, which holds the
 * markup to be saved, or the body that publish finds in the service's log. Two tests open existing
 * posts in the editor instead. Several set a trap: markup that would set window.hacked if it ever
 * ran, so the absence of that property is the proof.
 */
import type { Page } from "@playwright/test";
import { expect, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import type { TestService } from "./service.ts";
import { paste } from "./transfer.ts";

const text = (page: Page) => page.locator("#editFieldsBox .jodit-wysiwyg").first();
const offers = (page: Page) => page.locator(".caretList [role=option]");
const tool = (page: Page, name: string) => page.locator(`.jodit-toolbar-button_${name} button`).first();
/** The text as it would be saved. */
const markup = (page: Page) => page.locator("#editFieldsBox textarea.fieldEditTextarea").first();

async function startText(page: Page, title: string): Promise<void> {
  await openApp(page, "/loops/2/posts");
  await startPost(page, title);
  await text(page).click();
}

/**
 * Saves the post and returns the body that was sent. The wait for the post's address comes first,
 * so that the log is read after the save has been answered. Bodies that are not JSON objects count
 * as empty, and of the rest the last one with the status "visible" wins, which passes over
 * requests that did not publish. Without such a request the result is undefined.
 */
async function publish(page: Page, service: TestService): Promise<Record<string, string>> {
  await page.locator("#postSave").click();
  await expect(page).toHaveURL(/\/posts\/\d+$/);
  const sent = (await service.log()).filter(({ method }) => method === "POST" || method === "PATCH");
  const bodies = sent.map(({ body }) => (body.startsWith("{") ? JSON.parse(body) : {}));
  return bodies.findLast(({ status }) => status === "visible");
}

test.beforeEach(({ signIn }) => signIn("peter"));

test("members are named after @, and hear of it", async ({ page, service }) => {
  await startText(page, "Thanks");
  await page.keyboard.type("Thanks, @anna");
  // The search also matches inside a name: "anna" is found in "Hannah". The list is compared in
  // full and in order, and Enter then takes the first entry.
  await expect(offers(page)).toHaveText(["Anna Berg", "Hannah Cole"]);
  await page.keyboard.press("Enter");
  await expect(markup(page)).toHaveValue("<p>Thanks, @anna&nbsp;</p>");
  await expect(page.locator(".postEditMentionsField .item")).toHaveText(/Anna Berg/);
  await expect(page.locator("#notifyConditionalMessage")).toContainText("members you mentioned");

  // An email address is no mention, and Escape leaves what was typed.
  await page.keyboard.type("or @ann");
  // One letter less than before, so three members match instead of two.
  await expect(offers(page)).toHaveCount(3);
  await page.keyboard.press("Escape");
  await expect(offers(page)).toHaveCount(0);
  await page.keyboard.type(" x@an");
  // The list of suggestions closes when the text loses the keyboard.
  await page.keyboard.type(" @ann");
  await expect(offers(page)).toHaveCount(3);
  await page.locator("#postEditTitle").focus();
  await expect(offers(page)).toHaveCount(0);
  expect(await publish(page, service)).toMatchObject({
    mentions: "14",
    body: "<p>Thanks, @anna or @ann x@an @ann</p>",
  });
  // The end of the pattern lets "q=an" match but not "q=ann" or "q=anna", so a search for exactly
  // these two letters must have been asked.
  expect((await service.asked("/search.json")).some((address) => /q=an(&|$)/.test(address))).toBe(true);
});

test("code is typed in a block of its own, and shown as it was typed", async ({ page, service }) => {
  await startText(page, "How to");
  await page.keyboard.type("Like this:");
  await page.keyboard.press("Enter");
  await tool(page, "dropdown").click();
  await page.getByText("Insert Code").click();
  await page.keyboard.type("one <b>");
  await page.keyboard.press("Enter");
  await page.keyboard.type("two");
  // Inside a code block the plain text is taken and the HTML ignored: "three" must not turn up.
  // The leading space counts too, as it separates "two" from the pasted tag.
  await paste(text(page), { "text/html": "<i>three</i>", "text/plain": " <i>" });
  // The Enter after the first line stays in the block as a line break, while this one has to leave
  // it: "Done" is expected in a paragraph after the block.
  await page.keyboard.press("Enter");
  await page.keyboard.type("Done");
  const sent = await publish(page, service);
  expect(sent.body).toMatch(/<pre><code>one &lt;b&gt;\ntwo &lt;i&gt;<\/code><\/pre><p>Done<\/p>$/);
  await expect(page.locator("#postView pre code")).toHaveText("one <b>\ntwo <i>");
});

test("what is typed as HTML is published without closing its view", async ({ page, service }) => {
  await startText(page, "Markup");
  await tool(page, "source").click();
  // The line break and the spaces between the paragraphs are missing from the expected body, but
  // the single space between the bold and the italic word must survive.
  await page.locator(".jodit-source__mirror").fill("<p>x</p>\n  <p><b>bold</b> <i>italic</i></p>");
  expect((await publish(page, service)).body).toBe("<p>x</p><p><b>bold</b> <i>italic</i></p>");
});

test("pasted pictures go elsewhere, and pasted texts look like the others", async ({ page }) => {
  await startText(page, "Paste");
  await page.keyboard.type("Text");
  // A picture together with HTML leaves the text untouched here. Below, the same file comes with
  // RTF as well, and there the HTML is what gets pasted.
  expect(await paste(text(page), { "text/html": "<b>x</b>" }, "x.png")).toBe(true);
  await expect(markup(page)).toHaveValue("<p>Text</p>");
  const style = "margin-left: 3cm; color: red; font-family: Arial; font-weight: bold";
  const html = `<p style="${style}">Heavy<wbr>word<img src=x onerror="window.hacked = 1"></p>`;
  await paste(text(page), { "text/rtf": "{}", "text/html": html }, "x.png");
  // Colour and weight stay, while the margin and the font go. The break hint inside the word must
  // vanish too, or "Heavyword" would not match as one piece.
  await expect(markup(page)).toHaveValue(/style="color: red; font-weight: bold;?">Heavyword/);
  expect(await page.evaluate(() => "hacked" in window)).toBe(false);
});

test("a stored text opens as it was written, and nothing in it runs", async ({ page, service, expectedErrors }) => {
  expectedErrors.push(/Failed to load resource/);
  const body = '<p>A &lt;b&gt; tag</p><p><img src="/nowhere.png" onerror="window.hacked = 1"></p>';
  // Escaped once, so the attribute's value is the text of an image tag. It does harm only if some
  // code puts the label into the page as HTML, which the hover further down would bring out.
  const label = "&lt;img src=/nowhere.png onerror=window.hacked=1&gt;";
  const post = {
    loop_id: 2,
    folder_id: 201,
    form_id: 1,
    status: "visible",
    title: "Odd",
    body: `${body}<p class="jodit" aria-label="${label}">Label</p>`,
    mentions: "14",
  };
  // The post is stored through the service and not through the editor, so the markup does not pass
  // the editor before it is stored.
  const { answer } = (await service.as("peter", "POST", "/posts", post)) as { answer: { post_id: number } };
  await openApp(page, `/posts/${answer.post_id}`);
  await expect(page.locator("#postView")).toContainText("A <b> tag");
  await page.evaluate((id) => ZELTO.postEditView.loadEditorExisting(id), answer.post_id);
  await expect(text(page)).toContainText("A <b> tag");
  // The picture itself has to remain in the text; only its handler must not run.
  await expect(text(page).locator("img")).toHaveCount(1);
  await expect(page.locator(".postEditMentionsField .item")).toHaveText(/Anna Berg/);
  await text(page).getByText("Label").hover();
  // A label would show after this time.
  await page.waitForTimeout(400);
  expect(await page.evaluate(() => "hacked" in window)).toBe(false);
});

test("before the editor's code is there, a text keeps its caret and takes only the words of what is pasted", async ({
  page,
  signIn,
}) => {
  await signIn("sue");
  // The promise's executor runs at once, so arrive is the real resolver before the route can use
  // it. Until it is called, the kit script is held back and the editor stays in its bare form. The
  // route has to be set before the app opens, or the script could slip through.
  let arrive = () => {};
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  await page.route("**/assets/kit-*.js", async (route) => {
    await arrival;
    await route.continue();
  });
  await openApp(page, "/loops/12/posts");
  // A copied part of another page brings its look along.
  await page.evaluate(() => {
    const cover = document.createElement("b");
    cover.style.cssText = "position: fixed; inset: 0";
    cover.textContent = "Pasted:";
    document.body.append(cover);
    getSelection()?.selectAllChildren(cover);
  });
  // Copying with the real shortcut fills the clipboard with styled HTML, as a copy from another
  // page would. The fixed element is then removed, since it would otherwise cover the whole page.
  await page.keyboard.press("ControlOrMeta+c");
  await page.evaluate(() => {
    document.body.lastElementChild?.remove();
    ZELTO.postEditView.loadEditorExisting(345);
  });
  await page.locator("#editFieldsBox .bareText").focus();
  await page.keyboard.press("ControlOrMeta+Home");
  await page.keyboard.press("ControlOrMeta+v");
  await expect(markup(page)).toHaveValue(/^<p>Pasted:Orders stand/);
  arrive();
  // The bare field gives way to the editor, which must take over both the focus and the caret. The
  // caret stood right after "Pasted:", so the words typed next have to land between it and "Orders
  // stand".
  await expect(text(page)).toBeFocused();
  await page.keyboard.type(" here. ");
  await expect(text(page)).toContainText(/^Pasted: here\.\sOrders stand/);
});
