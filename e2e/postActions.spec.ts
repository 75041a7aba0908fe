/*
 * Checks what a reader or author can do with an open post: like it, archive, copy or delete it,
 * answer its author, or turn to a room from it. The steps go through the buttons, and the service
 * is told by rules to refuse an answer or hold it back, so that the screen can be compared before
 * and after it comes. Where a post must be gone, the test first waits for the list to have an
 * entry, because an empty list would pass too.
 */
import { answerQuestion } from "./feedback.ts";
import { expect, navigate, openApp, test } from "./harness.ts";
import { choosePostAction, startPost } from "./postSteps.ts";

test("a post is liked, and tells by whom", async ({ page, signIn, service, expectedErrors }) => {
  expectedErrors.push(/status of 400/);
  await signIn("peter");
  await openApp(page, "/posts/77");
  const like = page.locator("#posts77like");
  await expect(like).toContainText("3 likes");
  // The heart and the number share one element but do different things: the heart changes the
  // like, the number opens the names. Each is therefore pressed by itself.
  await like.locator("i").click();
  await expect(like).toContainText("4 likes");
  // Opened afresh, the page can only know of the like from the service.
  await openApp(page, "/posts/77");
  await expect(like).toContainText("4 likes");
  await expect(like).toHaveAttribute("aria-pressed", "true");
  await like.getByText("4 likes").click();
  await expect(page.locator(".whoLiked")).toContainText("Peter Plain");
  await expect(like).toContainText("4 likes");
  // A like that the service refuses does not count.
  await page.keyboard.press("Escape");
  await service.rule({ path: "/posts/77/likes", status: 400, json: { errors: [{ message: "No" }] } });
  // Peter's like already counts, so this press would take it back. Refused, the number must stay
  // at 4 and not fall to 3.
  await like.locator("i").click();
  await expect(page.getByText("No", { exact: true })).toBeVisible();
  await expect(like).toContainText("4 likes");
  await like.getByText("4 likes").click();
  await page.locator(".whoLiked").getByText("John Doe").click();
  await expect(page).toHaveURL("/members/7/profiles");
});

test("on a phone the heart likes and the number tells by whom; quick taps end as the last one", async ({
  page,
  signIn,
  service,
}) => {
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/posts/77");
  const like = page.locator("#posts77like");
  await service.rule({ path: "/posts/77/likes", hold: "like" });
  await like.locator("i").click();
  await expect(like).toHaveAttribute("aria-pressed", "true");
  // The heart follows each tap at once, but only one request is under way at a time. The second
  // tap is sent when the first has been answered, so the log goes from POST alone to POST and
  // DELETE.
  await like.locator("i").click();
  await expect(like).toHaveAttribute("aria-pressed", "false");
  const methods = async () => (await service.log("/posts/77/likes")).map(({ method }) => method);
  expect(await methods()).toEqual(["POST"]);
  await service.release("like");
  await expect.poll(methods).toEqual(["POST", "DELETE"]);
  await like.locator(".likeCount").click();
  // Peter is not among the names, as his last tap took the like back.
  await expect(page.locator(".whoLikedNames .whoLikedName")).toHaveText(["John Doe", "Kim Forty", "Anna Berg"]);
});

test("a post goes to the archive only when the service has put it there", async ({
  page,
  signIn,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("ann");
  await openApp(page, "/posts/345");
  // The rule covers one request: the second try below succeeds without it being lifted.
  await service.rule({ path: "/posts/345.json", status: 500, json: { errors: [{ message: "Not now" }] } });
  const archive = async () => {
    await choosePostAction(page, "Archive post");
    await answerQuestion(page, "Yes");
  };
  await archive();
  await expect(page.getByText("Not now")).toBeVisible();
  await expect(page).toHaveURL("/posts/345");
  await archive();
  await expect(page).toHaveURL("/loops/12/posts");
  await expect(page.getByText("The post has been archived.")).toBeVisible();
  // A list that has not been filled yet would also have no `#p345`, so an entry has to be there
  // before the post's absence means anything.
  await expect(page.locator("#postList .postListItem").first()).toBeVisible();
  await expect(page.locator("#p345")).toHaveCount(0);
  await navigate(page, "/archived/12");
  await expect(page.locator("#p345")).toBeVisible();
});

test("a copy of a post opens in the editor, and the original stays", async ({ page, signIn }) => {
  await signIn("ann");
  await openApp(page, "/posts/345");
  await choosePostAction(page, "Clone");
  await expect(page.locator("#postEditTitle")).toHaveValue("Quarterly report");
  await expect(page.locator("#clonePostMsgLoaderContainer")).toBeHidden();
  await expect(page).toHaveURL("/posts/345");
});

test("a member answers the author alone, with the post's address", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/345");
  await page.locator("#emailReplyToAuthor").click();
  await expect(page.locator("#postEditTitle")).toHaveValue("Re: Quarterly report");
  await expect(page.locator("#pmPostStuff")).toContainText("Ann Lee");
  // The reply carries the address of the post, so the author can tell which one is meant.
  await expect(page.locator("#editFieldsBox")).toContainText("/posts/345");
});

test("a deleted post is gone from the list, from the inbox and from who has it open", async ({ page, signIn }) => {
  await signIn("ann");
  await openApp(page, "/posts/345");
  await choosePostAction(page, "Delete post");
  await answerQuestion(page, "Yes");
  await expect(page).toHaveURL("/loops/12/posts");
  await expect(page.locator("#postList .postListItem").first()).toBeVisible();
  await expect(page.locator("#p345")).toHaveCount(0);
  await signIn("peter");
  await openApp(page, "/notifications");
  await expect(page.locator("#postList .postListItem").first()).toBeVisible();
  await expect(page.getByText("Quarterly report")).toHaveCount(0);
});

test("late answers lead nobody away from the next screen, and change no other post", async ({
  page,
  signIn,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 400/);
  await signIn("ann");
  await openApp(page, "/posts/345");
  // The refusal waits until another post is open. Its message may still appear there, but must not
  // alter the likes of post 77.
  await service.rule({
    path: "/posts/345/likes",
    hold: "like",
    status: 400,
    json: { errors: [{ message: "Not any more" }] },
  });
  await page.locator("#posts345like i").click();
  // Only the PUT is held, so other requests for the same address go through.
  await service.rule({ path: "/posts/345.json", method: "PUT", hold: "archive" });
  await choosePostAction(page, "Archive post");
  await answerQuestion(page, "Yes");
  await navigate(page, "/posts/77");
  const like = page.locator("#posts77like");
  await expect(like).toContainText("3 likes");
  await service.release("like");
  await expect(page.getByText("Not any more")).toBeVisible();
  await service.release("archive");
  await expect(page.getByText("The post has been archived.")).toBeVisible();
  await expect(page).toHaveURL("/posts/77");
  // Drawing the post once more shows what the client has stored. A wrong number there could still
  // be hidden behind the old screen.
  await page.evaluate(() => ZELTO.postView?.render());
  await expect(like).toContainText("3 likes");
});

test("who turns to a room while a post is minimised finds that post as it was", async ({ page, signIn, service }) => {
  const contact = { type: "loop", id: 12, button_label: "Ask the team" };
  // Gives post 354 the button that leads to room 12. It has to be set before the post is opened.
  await service.data("posts", 354, { values: { contact } });
  await signIn("rosa");
  await openApp(page, "/posts/354");
  const title = page.locator("#postEditTitle");
  const ask = page.getByRole("button", { name: "Ask the team" });
  await startPost(page, "Half a thought");
  await page.locator("#postEditTab").click();
  await expect.poll(() => page.evaluate(() => ZELTO.postEditView.isMinimised())).toBe(true);
  await ask.click();
  await expect(title).toBeInViewport();
  await expect(title).toHaveValue("Half a thought");
  // The editor opens the post that is on the page, and not the new one again.
  await page.locator("#postEditClose").click();
  await page.locator("#postEditButton").click();
  await expect(title).toHaveValue("Sample 354: gear wheel");
  // The title is already right here. The pause gives a late opening of the other post time to show
  // itself, which a check that passes at once would miss.
  await page.waitForTimeout(300);
  await expect(title).toHaveValue("Sample 354: gear wheel");
});
