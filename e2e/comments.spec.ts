/*
 * Follows a comment from the first typed letter to the published thread: drafts, edits, answers,
 * refusals, the notice of new comments, and the dialog that shows a post over the page. Most tests
 * open a post as peter, type into the one editor, and then compare three things: what the page
 * shows, which requests it sent, and what another member gets from the service. Rules set on the
 * service before the typing hold or break its answers, so that the awkward moments come in a known
 * order. A rule has to be in place before the step that sends the request.
 */
import type { Page, Route } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, test } from "./harness.ts";
import type { TestService } from "./service.ts";

const page345 = "/posts/345";
const saves = "/posts/345/comments";
/**
 * New comments, answers and edits share this one editor. While a dialog is open over the post
 * there are two, and a locator that matches both would fail, so such tests search inside the
 * dialog or the page below it.
 */
const text = (page: Page) => page.locator("#replyInlineBox [contenteditable=true]");
const save = (page: Page) => page.locator("#commentSave");
const comment = (page: Page, words: string) => page.locator(".commentMain", { hasText: words });

/**
 * Returns only when the editor can be seen, so that callers may type at once.
 */
async function openPost(page: Page, address = page345): Promise<void> {
  await openApp(page, address);
  // The first editor has to wait for its code.
  await expect(text(page)).toBeVisible({ timeout: 15_000 });
}

/** What the page has asked the service to save, in order. */
const saved = async (service: TestService) =>
  (await service.log(saves)).map(({ method, body }) => `${method} ${JSON.parse(body || "{}").status ?? ""}`.trim());

/** A post with its comments, as the service gives it to another member. */
async function seenBy(service: TestService, alias: string, post: number): Promise<string> {
  // The answer is turned into text so that a fragment can be looked for anywhere in it, whatever
  // field it stands in.
  return JSON.stringify(await service.as(alias, "GET", `/posts/${post}`));
}

test("a comment that is published at once stands in the thread, and in the count of its row", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await openPost(page);
  await text(page).pressSequentially("We ship on Friday.");
  await save(page).click();
  await expect(comment(page, "We ship on Friday.")).toHaveCount(1);
  // The line before is content with a comment anywhere in the page; this one wants it scrolled
  // into view.
  await expect(comment(page, "We ship on Friday.")).toBeInViewport();
  await expect(page.locator("#commentHeader")).toContainText("3 comments");
  await expect(page.locator("#p345 .commentNum")).toHaveText("3", { timeout: 2000 });
  await expect(text(page)).toHaveText("");
  // A draft may have been saved while the text was typed: it becomes the comment.
  expect((await saved(service)).filter((request) => request.startsWith("POST"))).toHaveLength(1);
});

test("publishing while the first draft is on its way makes one comment", async ({ page, service, signIn }) => {
  test.slow();
  // With the answer to the first draft held, the click on save falls into the time when the page
  // does not yet know whether its draft exists.
  await service.rule({ method: "POST", path: saves, hold: "draft" });
  await signIn("peter");
  await openPost(page);
  await text(page).pressSequentially("One");
  // The draft request must be out before more is typed. Otherwise the first request could carry
  // the whole text and the case would not arise.
  await expect.poll(() => saved(service), { timeout: 8000 }).toEqual(["POST draft"]);
  await text(page).pressSequentially(" and only");
  await save(page).click();
  await expect(page.locator("#modalText")).toHaveText("Saving...");
  await service.release("draft");
  await expect(comment(page, "One and only")).toHaveCount(1);
  // One POST means one comment. The words typed after it was sent arrive with the PATCH, which
  // also publishes it.
  expect(await saved(service)).toEqual(["POST draft", "PATCH visible"]);
});

test("a draft waits for its author alone, in every browser", async ({ page, elsewhere, service, signIn }) => {
  test.slow();
  await signIn("peter");
  await openPost(page);
  await text(page).pressSequentially("a");
  // Leaving the post must not lose even a single letter: the draft request has to come although
  // nothing more is typed.
  await page.evaluate(() => ZELTO.appRouter.navigate("/", { trigger: true }));
  await expect.poll(() => saved(service)).toEqual(["POST draft"]);

  // The closing tag belongs to the search, since the letter "a" alone is found all over the
  // answer.
  expect(await seenBy(service, "ann", 345)).not.toContain("a</p>");

  // A second browser shares nothing with the first page, so the text found there must have come
  // from the service.
  const other = await elsewhere("peter");
  await openPost(other);
  await expect(text(other)).toHaveText("a");
  await expect(other.locator("#replyDraftMsg")).toContainText("We restored your unpublished comment.");
  await other.locator("#deleteCommentDraft").click();
  await other.locator("#commentDeleteYes").click();
  await expect(other.locator("#replyDraftMsg")).toBeHidden();
  // The box is empty after the deletion in any case; opening the post again shows that the draft
  // is not restored.
  await openPost(other);
  await expect(text(other)).toHaveText("");
  await expect(other.locator("#replyDraftMsg")).toBeHidden();
});

test("a comment is complete for an author who comes back before its draft is saved", async ({
  page,
  service,
  signIn,
}) => {
  test.slow();
  await signIn("peter");
  await openPost(page);
  await service.rule({ method: "POST", path: saves, hold: "draft" });
  await text(page).pressSequentially("Half a");
  await navigate(page, "/posts/346");
  await expect(page.locator("#postTitle")).toHaveText("Which offers are still open?");
  await navigate(page, page345);
  // The draft's POST is still held here, so the text must come back without waiting for its
  // answer.
  await expect(text(page)).toHaveText("Half a");
  // Puts the caret behind the restored words; typed elsewhere, the rest would not make "Half a
  // sentence".
  await text(page).press("End");
  await text(page).pressSequentially(" sentence");
  await service.release("draft");
  await save(page).click();
  await expect(comment(page, "Half a sentence")).toHaveCount(1);
  // More of the text may have been saved while it was typed, but in the same draft.
  expect((await saved(service)).filter((request) => request.startsWith("POST"))).toEqual(["POST draft"]);
});

test("what was typed before the post came is still there, behind the draft", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  // Keeps the post away while its editor is already open, so that typing starts before the stored
  // draft is known.
  await service.rule({ method: "GET", path: "/posts/346", hold: "post" });
  await page.locator("#p346").click();
  await expect(text(page)).toHaveText("");
  await text(page).pressSequentially("ferry");
  await expect(page.locator("#loaderContainer")).toBeVisible();
  await service.release("post");
  await expect(text(page).locator("p")).toHaveText(["I will call the", "ferry"]);
  await expect(text(page)).toBeFocused();
  // Types into whatever has the focus, and so proves that the caret still stands behind "ferry"
  // after the draft was put in.
  await page.keyboard.type(" people");
  await expect(text(page).locator("p")).toHaveText(["I will call the", "ferry people"]);
});

test("an edit shows to others when it is saved", async ({ page, service, signIn }) => {
  const written = "Two of mine are missing: the dairy and the ferry.";
  await signIn("peter");
  await openPost(page, "/posts/346");
  await comment(page, written).hover();
  await comment(page, written).locator(".commentEditButton.desktopButton").click();
  // The thread says two are missing and the editor says three: an unpublished edit is already
  // stored, and editing goes on from there.
  await expect(text(page)).toHaveText("Three of mine are missing: the dairy, the ferry and the crane.");
  await text(page).fill("All are there.");
  // Waits until the changed text has been sent without a click on save. Only then does it mean
  // anything that ann still gets the old words.
  await expect.poll(async () => (await service.log("/posts/346/comments")).length, { timeout: 8000 }).toBe(1);
  expect(await seenBy(service, "ann", 346)).toContain(written);
  // Cancelling gives the box back to the new comment, whose own draft is untouched. The edit is
  // kept as well, as opening it again shows.
  await page.locator("#cancelEditButton").click();
  await expect(text(page)).toHaveText("I will call the");
  await comment(page, written).locator(".commentEditButton.desktopButton").click();
  await expect(text(page)).toHaveText("All are there.");
  await save(page).click();
  await expect(comment(page, "All are there.")).toContainText("( edited now)");
  expect(await seenBy(service, "ann", 346)).toContain("All are there.");
  await expect(text(page)).toHaveText("I will call the");

  // An administrator corrects the comment while its author's page stays open.
  const edit = comment(page, "All are there.").locator(".commentEditButton.desktopButton");
  const address = `/posts/346/comments/${await edit.getAttribute("data-id")}`;
  // Two rounds, because the second shows that the editor does not reuse the words it fetched in
  // the first.
  for (const words of ["All three are there.", "All four are there."]) {
    // The thread on this page keeps the old words in both rounds, which is why the comment is
    // still found by them.
    await comment(page, "All are there.").hover();
    await service.as("sue", "PATCH", address, { status: "visible", body: `<p>${words}</p>` });
    await edit.click();
    await expect(text(page)).toHaveText(words);
    await page.locator("#cancelEditButton").click();
  }
});

test("what could not be saved stays in the box", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  await openPost(page);
  await save(page).click();
  await expect(toast(page)).toContainText("Please write a comment first.");
  // An empty comment is stopped in the page, before any request.
  expect(await service.log(saves)).toEqual([]);
  await service.rule({ method: "POST", path: saves, status: 500 });
  await text(page).pressSequentially("Important");
  await save(page).click();
  await expect(toast(page)).toContainText("Sorry, there was a problem saving your comment");
  // While the blackout covers the page, the second click on save could not reach its button.
  await expect(page.locator("#modalBlackout")).toBeHidden();
  await expect(text(page)).toHaveText("Important");
  await save(page).click();
  // The broken server may still carry the first request out for some seconds.
  await expect(comment(page, "Important")).toHaveCount(1, { timeout: 15_000 });
});

test("who has lost the room is told why a comment is refused", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 405/);
  await signIn("peter");
  await openPost(page);
  // The membership ends after the post was opened, so the page learns of it only from the refusal.
  await service.as("rosa", "DELETE", "/loops/12/members/5");
  await text(page).pressSequentially("Too late");
  await save(page).click();
  await expect(toast(page)).toContainText("you do not have access to it");
  await expect(text(page)).toHaveText("Too late");
});

test("new comments are announced on the open post, and a tap shows them beside what is being written", async ({
  page,
  service,
  signIn,
}) => {
  const notice = page.locator("#postUpdater");
  const say = (user: string, post: number, body: string) =>
    service.as(user, "POST", `/posts/${post}/comments`, { body, status: "visible" });
  await signIn("peter");
  await openPost(page);
  await text(page).pressSequentially("Half a");
  // A comment on another post must not count: the notice after the next one says 1, not 2.
  await say("ann", 344, "Elsewhere");
  await say("ann", 345, "One more");
  await expect(notice).toHaveText("1 new comment");
  await say("jdoe", 345, "And another");
  await expect(notice).toHaveText("2 new comments");
  // To look has not marked the post as read.
  expect(await service.asked("/posts/345")).toHaveLength(1);
  // A trial click makes all the checks of a click without clicking, so it fails if the notice
  // covers the button.
  await save(page).click({ trial: true });
  // Somebody comments while the others are on their way.
  const sayMeanwhile = async (route: Route) => {
    // The answer is fetched before "Third" is written and handed on afterwards, so the page gets a
    // thread that lacks it. The notice must then announce that one instead of taking everything as
    // seen.
    const response = await route.fetch();
    await say("ann", 345, "Third");
    await route.fulfill({ response });
  };
  // Just one request is treated this way; the second tap gets the thread as it is.
  await page.route("**/posts/345", sayMeanwhile, { times: 1 });
  await notice.click();
  await expect(comment(page, "And another")).toBeVisible();
  await expect(notice).toHaveText("1 new comment");
  await notice.click();
  await expect(comment(page, "Third")).toBeVisible();
  await expect(notice).toHaveCount(0);
  await expect(text(page)).toHaveText("Half a");

  await navigate(page, "/posts/611");
  await expect(page.locator("#postTitle")).toHaveText("Lift to the fair");
  await expect(save(page)).toBeEnabled();
  await say("ann", 611, "Among us");
  await expect(notice).toHaveText("1 new comment");
});

test("nobody is told of their own comment, and a new one is announced although another was deleted", async ({
  page,
  service,
  signIn,
}) => {
  const notice = page.locator("#postUpdater");
  const say = (body: string) => service.as("ann", "POST", "/posts/345/comments", { body, status: "visible" });
  await signIn("peter");
  await openPost(page);
  await text(page).pressSequentially("Mine");
  // The service has the comment, and somebody else's after it, before its author hears of it.
  await service.rule({ path: `${saves}*`, contains: "visible", stored: true, hold: "own" });
  await save(page).click();
  // Makes sure that "Mine" is stored before "Meanwhile" is written, while the author's page still
  // waits for its answer.
  await expect.poll(() => seenBy(service, "ann", 345)).toContain("Mine");
  // The wait begins before the comment is written, or a quick answer could be missed.
  const looked = page.waitForResponse(/\/loops\/12\/posts/);
  await say("Meanwhile");
  await (await looked).finished();
  // There was no notice before either, so this check has weight only because the page has just
  // received a fresh list of posts.
  await expect(notice).toHaveCount(0);
  await service.release("own");
  await expect(comment(page, "Meanwhile")).toBeVisible();
  await expect(notice).toHaveCount(0);

  const { answer } = (await say("With a mistake")) as { answer: { comment_id: number } };
  await notice.click();
  await expect(comment(page, "With a mistake")).toBeVisible();
  await service.as("ann", "DELETE", `/posts/345/comments/${answer.comment_id}`);
  // One comment went and one comes, so the total need not grow. The clock moves on a minute to set
  // the new comment apart from the deleted one in time.
  await service.clock({ advance: 60 });
  await say("Without");
  await expect(notice).toHaveText("1 new comment");
});

test("a dialog shows the notice in the window, and its keys work after it", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openPost(page);
  await page.evaluate(() => ZELTO.modalPostView.start(345));
  const dialog = page.locator("#modalView");
  // The dialog must have its post before the next comment arrives, or that comment would be part
  // of what it loads.
  await expect(dialog.locator("#commentSave")).toBeEnabled();
  await service.clock({ advance: 60 });
  await service.as("ann", "POST", "/posts/345/comments", { body: "Look here", status: "visible" });
  const notice = dialog.locator("#postUpdater");
  // A ratio of 1 asks for the whole notice within the window, not just an edge of it.
  await expect(notice).toBeInViewport({ ratio: 1 });
  await notice.press("Enter");
  await expect(dialog.locator(".commentMain", { hasText: "Look here" })).toBeInViewport();
  // The notice had the focus when Enter was pressed and is then used up; Escape must still reach
  // the dialog.
  await page.keyboard.press("Escape");
  await expect(dialog).toBeHidden();
  await expect(comment(page, "Look here")).toHaveCount(1);
});

test("a comment whose answer was cut off is not there twice", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/status of 502/);
  await signIn("peter");
  await openPost(page);
  // The service keeps the comment but answers with 502, so the page sees a failure although the
  // comment exists. Sending it again would make a second one.
  await service.rule({ method: "POST", path: saves, stored: true, status: 502 });
  await text(page).pressSequentially("Once");
  await save(page).click();
  await expect(comment(page, "Once")).toHaveCount(1);
  await expect(text(page)).toHaveText("");
  expect((await saved(service)).filter((request) => request.startsWith("POST"))).toHaveLength(1);
});

test("answers go under their comment, and the box comes back", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openPost(page);
  const asked = comment(page, "The west is short of people");
  await asked.locator(".replyToCommentButton").click();
  await text(page).fill("Two are coming in May.");
  await save(page).click();
  const answer = page.locator(".depth2 .commentMain", { hasText: "Two are coming in May." });
  await expect(answer).toHaveCount(1);
  await answer.hover();
  await answer.locator(".commentDeleteButton.desktopButton").click();
  await page.locator("#confirmYes").click();
  await expect(page.locator(".depth2 .commentDeleted")).toHaveCount(1);
  // The box had moved under the comment to take the answer. Deleting that answer must not take the
  // box along.
  await expect(page.locator("#replyToPostBox #replyInlineBox")).toBeVisible();
  // The text is filled in at once and saved directly, so no separate draft request is expected
  // between the two.
  expect((await service.log(saves)).map(({ method }) => method)).toEqual(["POST", "DELETE"]);
});

test("members who sign out find their last words when they come back", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openPost(page);
  await text(page).pressSequentially("Tomorrow");
  await page.evaluate(() => ZELTO.appRouter.trigger("route:logout"));
  await expect(page.getByRole("button", { name: "Log In" })).toBeVisible();
  // Asked as peter himself, since a draft is not given to other members.
  expect(await seenBy(service, "peter", 345)).toContain("Tomorrow</p>");
});

test("a visit changes no draft that goes on elsewhere", async ({ page, service, signIn }) => {
  const draft = "/posts/346/comments/9";
  await signIn("peter");
  await openPost(page, "/posts/346");
  // Stands for the same member writing in another place. Such direct calls do not appear in the
  // service's log, so the count of 0 below speaks of the page alone.
  await service.as("peter", "PATCH", draft, { status: "draft", body: "<p>I will call the harbour.</p>" });
  await navigate(page, page345);
  // The title shows that the first post has been left, which is the moment when a draft could be
  // sent.
  await expect(page.locator("#postTitle")).toHaveText("Quarterly report");
  expect(await service.log(draft)).toHaveLength(0);
});

test("a dialog over the same post goes on with what is written there", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openPost(page);
  const below = page.locator("#postView");
  const dialog = page.locator("#modalView");
  const box = "#replyInlineBox [contenteditable=true]";
  const open = () => page.evaluate(() => ZELTO.modalPostView.start(345));
  await text(page).pressSequentially("Half");
  await open();
  await dialog.locator(box).press("End");
  await page.keyboard.type(" and half");
  await dialog.locator("#modalX").click();
  await expect(below.locator(box)).toHaveText("Half and half");

  await open();
  await expect(dialog.locator(box)).toHaveText("Half and half");
  await dialog.locator("#commentSave").click();
  await expect(dialog.locator(".commentMain", { hasText: "Half and half" })).toHaveCount(1);
  await dialog.locator("#modalX").click();
  await expect(below.locator(".commentMain", { hasText: "Half and half" })).toHaveCount(1);
  await below.locator(box).fill("Another one");
  // This locator is not limited to the page below, so it also needs the closed dialog to have left
  // no second save button.
  await save(page).click();
  await expect(below.locator("#commentHeader")).toContainText("4 comments");
  // One publication came from the dialog and one from the page below. A third would mean that the
  // page had published its old text again.
  expect((await saved(service)).filter((request) => request.endsWith("visible"))).toHaveLength(2);
});
