/*
 * Checks what a person gets to see when a request fails: the service's own words, a general
 * message, a hint at the network, a retry page or the sign-in form. Each test starts signed in as
 * peter on the start page. It then breaks one address with a service rule, cuts the network or
 * ends the session, sets off the request by a press or through the global ZELTO object, and reads
 * the toast or the address.
 */
import { toast } from "./feedback.ts";
import { expect, navigate, openApp, started, test } from "./harness.ts";
import { chooseFile, picture } from "./transfer.ts";

test.use({ expectedErrors: [/Failed to load resource/] });

test.beforeEach(async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
});

test("the service's own words are shown as they are", async ({ page, service }) => {
  // Both texts appear, joined by a dash. The second holds markup on purpose: if the toast took it
  // as HTML, its text would read "No - way" and the check would fail.
  const errors = [{ message: "No", zelto_message: "<b>way</b>" }];
  await service.rule({ path: "/loops/12", status: 400, json: { errors } });
  await page.evaluate(() => ZELTO.loops.loadLoop(12));
  await expect(toast(page)).toHaveText("No - <b>way</b>");
  await expect(toast(page)).toBeVisible();
});

test("what is done to a post is never refused without a word", async ({ page, service }) => {
  const message = toast(page).filter({ hasText: "Something went wrong" });
  await service.rule({ path: "/posts/345/comment_security", status: 502 });
  await page.evaluate(() => ZELTO.posts.changeCommentSecurity(345, "DELETE"));
  await expect(message).toBeVisible();
  // The first message has to be gone before the second refusal, or it would satisfy the last check
  // by itself.
  await page.locator("#errorMsgExit").click();
  await expect(message).toBeHidden();
  await service.rule({ path: "/posts/345/featured_posts", status: 500, json: {} });
  await page.evaluate(() => ZELTO.posts.featurePost(345, "POST"));
  await expect(message).toBeVisible();
});

test("without a network every way of asking says so", async ({ page, context }) => {
  const message = toast(page).filter({ hasText: "Weak network connection" });
  const saysSo = async (press: () => Promise<void>) => {
    // The network is off only around the press, because the navigation between the presses needs
    // it. Closing the toast each time makes every press bring its own message.
    await context.setOffline(true);
    await press();
    await expect(message).toBeVisible();
    await page.locator("#errorMsgExit").click();
    await expect(message).toBeHidden();
    await context.setOffline(false);
  };
  await navigate(page, "/posts/345");
  await saysSo(() => page.locator("#postBookmarkButton").click());
  await saysSo(() => page.locator("#posts345like i").click());
  await navigate(page, "/members/5/profiles");
  await page.getByRole("button", { name: "Change picture" }).click();
  await saysSo(() => chooseFile(page.getByRole("button", { name: "Change profile picture" }), picture("new.png")));
});

test("an overloaded service gets time to recover", async ({ page, service }) => {
  await service.rule({ path: "/loops/12", status: 506 });
  await page.evaluate(() => ZELTO.loops.loadLoop(12));
  await expect(toast(page)).toHaveText("There was an error. Retry (1 of 5)");
  await expect(page).toHaveURL("/error?retry=1");
  await page.getByRole("link", { name: "Try now" }).click();
  await expect(page).toHaveURL("/su?retry=2");
  await started(page);
});

test("who presses a post after the session has ended reads it after signing in", async ({ page, service }) => {
  await navigate(page, "/loops/12/posts");
  const row = page.locator("#p345");
  await expect(row).toBeVisible();
  // The session ends only once the row is visible, so the list still loads with a valid session
  // and the press is what meets the ended one.
  await service.endSessions("peter");
  await row.click();
  await page.getByLabel("Email or Username").fill("peter");
  await page.getByLabel("Password").fill("test");
  await page.getByRole("button", { name: "Log In" }).click();
  await expect(page).toHaveURL(/\/posts\/345/);
  await expect(page.locator("#postTitle")).toBeVisible();
});
