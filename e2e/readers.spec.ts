/*
 * Checks who has read a post, a comment or an earlier version, and who accepted a policy. The
 * lists open from a button at the post or from its history, and the tests compare their names and
 * numbers with what the service asks, mails or is asked for. Lists lie on top of each other, so
 * the order in which Escape and links close them is part of what is checked.
 */
import { expect, expectAccessible, openApp, test } from "./harness.ts";
import { choosePostAction } from "./postSteps.ts";

const report = "/posts/345";

test("a post tells who has read it, and calls the others", async ({ page, signIn, service }) => {
  await signIn("sue");
  await openApp(page, report);
  const button = page.locator("#postControls .whoViewBtn");
  await button.click();
  const box = page.locator("#whoViewed");
  await expect(box.locator("#wVViewers")).toHaveText("12");
  // The number and the names are counted apart: 12 views stand above 11 names here.
  await expect(box.locator(".pWName")).toHaveCount(11);
  await expect(button).toContainText("12 views");
  await expect(box.locator("#pWEdit + .pWName")).toHaveCount(1);
  await box.getByRole("button", { name: "Unread" }).click();
  await box.getByRole("button", { name: "Notify all" }).click();
  await expect(page.getByText("All unread members have been notified")).toBeVisible();
  await expect(box).toHaveCount(0);
  // Other mails may be in the outbox; one with this kind and this post is enough.
  expect(await service.outbox()).toContainEqual(expect.objectContaining({ kind: "unread post", post_id: 345 }));
});

test("of a long list the rest is mailed", async ({ page, signIn, service }) => {
  await signIn("ann");
  await openApp(page, "/posts/361");
  await page.locator("#postControls .whoViewBtn").click();
  await page.locator("#wVUnreadTab").click();
  // The tab shows 99 names at most for this post; the file sent by mail is for the whole list.
  await expect(page.locator("#whoViewedNamesUnread .pWName")).toHaveCount(99);
  await page.locator("#whoViewed .whoViewedCSV").click();
  // The "+" is there on purpose: in a form's encoding a bare plus means a space, and the address
  // must come out unchanged below.
  await page.getByRole("textbox", { name: "Where would you like the CSV emailed?" }).fill("list+ann@acme.test");
  await page.getByRole("button", { name: "Submit" }).click();
  await expect(page.getByText("list+ann@acme.test will receive an email shortly.")).toBeVisible();
  const letter = expect.objectContaining({ kind: "viewers", to: "list+ann@acme.test", post_id: 361 });
  await expect.poll(() => service.outbox()).toContainEqual(letter);
});

test("readers of a comment are asked for by its own time", async ({ page, signIn, service }) => {
  // Set before the app starts, since Peter is no administrator and needs this setting to see
  // readers.
  await service.settings({ who_viewed_for_all: 1 });
  await signIn("peter");
  await openApp(page, report);
  await page.locator(".commentMain .whoViewBtn").last().click();
  await expect(page.locator("#wVViewers")).not.toBeEmpty();
  // The default keeps `address` a string if nothing was asked; `get` then finds no "since" and the
  // comparison fails plainly.
  const [address = ""] = await service.asked("/who_viewed/345");
  // `at(-1)` belongs to `last()` above: the button of the last comment must send that comment's
  // time, not the time of the post.
  const since = await page.evaluate(() => ZELTO.postView?.model.get("comments")?.at(-1)?.unix_created_timestamp);
  expect(new URLSearchParams(address.split("?")[1]).get("since")).toBe(String(since));
  await page.locator("#wVUnreadTab").click();
  await expect(page.locator("#wVUnread")).not.toBeEmpty();
  await expect(page.locator("#wVNotifyAll")).toHaveCount(0);
});

test("the history shows each version as it was, and who has read it", async ({ page, signIn }) => {
  await signIn("ann");
  await openApp(page, report);
  await choosePostAction(page, "View history");
  const versions = page.locator(".historyModalItem");
  await expect(versions).toHaveCount(3);
  // The oldest version comes first, so `first()` is the original and `last()` the newest edit.
  await expect(versions.first()).toContainText("Original");
  await expect(versions.first()).toContainText("Created by Ann Lee");
  await expect(versions.last()).toContainText("Edited by Ann Lee");
  await versions.first().locator(".historyItemToggle").click();
  await expect(versions.first().getByRole("heading")).toHaveText("Report");
  await expect(versions.first()).toContainText("3.9 million");
  await expectAccessible(page);

  // Escape closes what opened last.
  await versions.last().getByRole("button", { name: "Views" }).click();
  await expect(page.locator("#wVViewersHistory")).toHaveText("7");
  await page.keyboard.press("Escape");
  // The first Escape takes away the readers and leaves the history below them; the second closes
  // the history.
  await expect(page.locator("#whoViewedHistory")).toHaveCount(0);
  await expect(versions.first()).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(versions.first()).toBeHidden();
});

test("a policy tells who accepted which of its versions", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/posts/380");
  await choosePostAction(page, "View history");
  const accepted = page.locator("#acceptedHistory .pWName");
  const buttons = page.getByRole("button", { name: "Acceptances" });
  await buttons.first().click();
  await expect(accepted).toHaveText(["Hannah Cole", "Kim Forty"]);
  // Closes the first list, so that the names counted next belong to the last version alone.
  await page.keyboard.press("Escape");
  await buttons.last().click();
  await expect(accepted).toHaveCount(3);
  await accepted.filter({ hasText: "Peter" }).click();
  await expect(page).toHaveURL("/members/5/profiles");
  // Following a name leaves the post, and the history must not stay over the member's page.
  await expect(page.locator("#historyModalContainer")).toBeHidden();
});
