/*
 * Follows the introductory tour through its steps, as a new member, as a member whose settings
 * were emptied, and as one who already knows it. The tests read the step from the text in the
 * tour's box and go on with its Continue button or the keyboard. Data and rules for the service
 * are set before the step that needs them, and what the tour saves is read back from the service's
 * log. The last test starts a separate tour through the helper that plug-ins use.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, openApp, started, test } from "./harness.ts";
import { chooseFile, picture } from "./transfer.ts";

const box = (page: Page) => page.locator("#zTutInfo");
const goOn = (page: Page) => page.locator("#zTutContinue");
/**
 * Packs position and number of dots into one figure: the first of seven gives 0 + 1 + 0.7 = 1.7,
 * the second 2.7. With no active dot findIndex gives -1, so seven dots yield 0.7. The figure is
 * unambiguous for fewer than ten dots only.
 */
const currentDot = (page: Page) =>
  page
    .locator(".zTutTrail span")
    .evaluateAll((dots) => dots.findIndex(({ className }) => className === "active") + 1 + dots.length / 10);

/** Settings that start the tour again for Peter, who has everything that it explains. */
const asIfNew = { client_settings: {} };

test("a tour greets a new member once", async ({ page, signIn }) => {
  await signIn("nina");
  await openApp(page, "/");
  await expect(box(page)).toContainText("Welcome to");
  await expect.poll(() => currentDot(page)).toBe(1.7);
  // A click on the page itself must neither end the tour nor move it on: after one Continue the
  // second dot is active, not the third.
  await page.mouse.click(20, 400);
  await goOn(page).click();
  await expect(box(page)).toContainText("This is your home feed");
  await expect.poll(() => currentDot(page)).toBe(2.7);
  await expectAccessible(page);
  await page.getByRole("button", { name: "End the tour" }).click();
  await expect(box(page)).toBeHidden();
  await page.locator("#headerAvatar").click();
  await expect(page.locator("#userOptionsMenu")).toBeVisible();

  await page.reload();
  await started(page);
  // Waiting for this button first makes sure that the page is drawn; otherwise the missing box
  // would prove nothing.
  await expect(page.getByRole("button", { name: "Join a room" })).toBeVisible();
  await expect(box(page)).toHaveCount(0);
});

test("who knows the tour does not fetch it", async ({ page, signIn }) => {
  const files: string[] = [];
  // Listening starts before the app opens, so that no early request escapes the list.
  page.on("request", (request) => files.push(request.url()));
  await signIn("peter");
  await openApp(page, "/");
  await expect(page.locator("#homeFeatured .loopTaskList")).toHaveCount(3);
  // The editor's code is the last that is fetched ahead.
  await expect.poll(() => files.filter((url) => /PostEditor-/.test(url)).length).toBeGreaterThan(0);
  expect(files.filter((url) => /tour/i.test(url))).toEqual([]);
});

test("the tour leads through the editor and leaves it closed", async ({ page, service, signIn }) => {
  await service.data("members", 5, asIfNew);
  await signIn("peter");
  await openApp(page, "/");
  for (const words of ["Welcome to", "home feed", "These are your rooms", "Create a post here", "Choose a room"]) {
    await expect(box(page)).toContainText(words);
    // The selector matches the box and also a focused element inside it. The inner one comes later
    // in the document, so last() picks it if there is one and the box otherwise. Focus may thus be
    // on either, but not outside.
    await expect(page.locator("#zTutInfo, #zTutInfo :focus").last()).toBeFocused();
    await page.keyboard.press("Tab");
    await page.keyboard.press("Enter");
  }
  await expect(box(page)).toContainText("Open this menu");
  await expect(page.getByRole("button", { name: "End the tour" })).toBeHidden();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await goOn(page).click();
  await expect(box(page)).toBeHidden();
  await expect(page.locator("#headerNewPost")).toBeEnabled();
});

test("names and photo of a new member are kept", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/405/);
  await service.data("members", 10, { last_name: "" });
  await signIn("nina");
  await openApp(page, "/");
  for (const words of ["Welcome to", "home feed", "These are your rooms"]) {
    await expect(box(page)).toContainText(words);
    await goOn(page).click();
  }
  await expect(page.getByPlaceholder("First Name")).toHaveValue("Nina");
  await expectAccessible(page);

  await chooseFile(page.getByRole("button", { name: "Upload Image" }), picture("me.png"));
  await expect(page.locator("#tutProfileImage img")).toBeVisible();
  await expect(page.locator("#headerAvatar img")).toBeVisible();

  await page.getByPlaceholder("Last Name").clear();
  await page.getByPlaceholder("Last Name").pressSequentially("<b>New</b>");
  // Refuses the first attempt to save. The second press of Continue gets through without another
  // rule, so a rule with a status answers one request.
  await service.rule({ path: "/member_settings/10", status: 405 });
  await goOn(page).click();
  await expect(toast(page)).toBeVisible();
  await expect(page.getByPlaceholder("Last Name")).toHaveValue("<b>New</b>");
  await goOn(page).click();
  await expect(box(page)).toContainText("Open this menu");
  // Skips the first logged request for this path and reads the second. If there is none, the
  // optional chaining leads to null below, and the comparison fails instead of throwing.
  const [, saved] = await service.log("/member_settings/10");
  expect(new URLSearchParams(saved?.body).get("last_name")).toBe("<b>New</b>");
});

test("a plug-in brings a tour of its own", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  const begin = (data: { excluded: number }[]) =>
    page.evaluate((saved) => {
      const tour = new ZELTO.VexTutorialHelper({ pId: "pl7", data: saved });
      tour.tutorials = [
        ({ trailBttns }) => {
          trailBttns.generate(2);
          trailBttns.addClass("last");
          tour.changeDisplay({ title: "Hours", body: "Write yours here", focus: "#headerNewPost", closeButton: true });
        },
      ];
      tour.start();
    }, data);
  // A tour saved as excluded must not appear, while empty data lets it start. Both calls use the
  // same title, so a count of one shows that only one of them opened a dialog.
  await begin([{ excluded: 1 }]);
  await begin([]);
  const shown = page.getByRole("dialog", { name: "Hours" });
  await expect(shown).toHaveCount(1);
  await expect(shown.locator(".active")).toHaveCount(1);
  await shown.getByRole("button", { name: "Finish Tutorial" }).click();
  await expect(shown).toBeHidden();
  const sent = async () => (await service.log("/save_data/0/plugins/pl7")).map(({ body }) => decodeURIComponent(body));
  // Polled because the request may leave after the dialog has closed. Comparing the whole list
  // also rules out a second save.
  await expect.poll(sent).toEqual(["exclude=1&saved_data[excluded]=1"]);
});
