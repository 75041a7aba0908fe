/*
 * Tests a member's page: what each kind of visitor is offered, and what happens when he changes
 * something there. The usual path is to sign in, open the page, press a control, answer the
 * question it asks and then check the page, the toast or the service's log. Failures are set up by
 * rules just before the control is pressed, and the same control is pressed again to show that a
 * second try works. Several tests reload or sign in as somebody else, to tell what the service has
 * saved from what the page merely shows.
 */
import type { Page } from "@playwright/test";
import { answerQuestion, toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";
import { choose } from "./selectBoxes.ts";
import { inPhoneShell } from "./shells.ts";
import { chooseFile, picture } from "./transfer.ts";

/**
 * Without `exact` a name matches as a part and in any case, so "Subscribe" would find
 * "Unsubscribe" too.
 */
const control = (page: Page, name: string) => page.locator(".profilePage").getByRole("button", { name, exact: true });
const groups = (page: Page) => page.locator("#groupMembershipList li");

/**
 * Returns after the click and does not wait for the service, so that callers can check a refusal
 * as well as a success.
 */
async function addToGroup(page: Page, name: string): Promise<void> {
  await choose(page, "#groupSelect", name);
  await page.locator("#addGroup").click();
}

test("what administrators may do with a member depends on their level", async ({ page, signIn }) => {
  // The numbers stand in the order of `names` below. For tina, [1, 0, 0, 0] means that she may
  // delete a member but not switch to him or give him a level.
  const offered = {
    peter: [0, 0, 0, 0],
    tina: [1, 0, 0, 0],
    alan: [1, 1, 1, 0],
    sue: [1, 1, 1, 1],
  };
  for (const [alias, counts] of Object.entries(offered)) {
    await signIn(alias);
    await openApp(page, "/members/7/profiles");
    // `count()` does not wait. Read before the page is drawn, it would give zeros, and peter's row
    // would pass for no reason.
    await expect(page.getByRole("heading", { name: "John Doe" })).toBeVisible();
    const names = ["Delete member", "Switch to this member", "Make team admin", "Make app admin"];
    expect(await Promise.all(names.map((name) => control(page, name).count())), alias).toEqual(counts);
  }
});

test("an organisation without private messages offers none", async ({ page, service, signIn }) => {
  const message = control(page, "Private message");
  await signIn("peter");
  await openApp(page, "/members/7/profiles");
  await expect(message).toBeVisible();
  await service.settings({ private_message_form_id: "" });
  await openApp(page, "/members/7/profiles");
  // An absent button counts as hidden, so the page must be there before its absence means
  // anything.
  await expect(page.getByRole("heading", { name: "John Doe" })).toBeVisible();
  await expect(message).toBeHidden();
});

test("a page that cannot be had leaves nobody else's in its place", async ({
  page,
  signIn,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  await openApp(page, "/members/12/profiles");
  await expect(page.getByRole("heading", { name: "Ann Lee" })).toBeVisible();
  await service.rule({ path: "/members/7/profiles", status: 500 });
  await navigate(page, "/members/7/profiles");
  const failure = page.locator("#postView .loadFailed");
  await expect(failure).toBeVisible();
  // Ann Lee's page was open before; it has to go although there is nothing to put in its place.
  await expect(page.locator(".profilePage")).toHaveCount(0);
  await failure.getByRole("button").click();
  await expect(page.getByRole("heading", { name: "John Doe" })).toBeVisible();
});

test("a member joins a group and leaves it, once the service has agreed", async ({
  page,
  signIn,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("tina");
  await openApp(page, "/members/5/profiles");
  await expect(groups(page)).toHaveText(["Night shift"]);
  // Spoils the first request to join, so that the list can be seen unchanged after a refusal.
  await service.rule({ path: "/members/5/groups/3", status: 500, json: {} });
  await addToGroup(page, "R&D");
  await expect(toast(page)).toHaveText("Something went wrong. Please try again.");
  await expect(groups(page)).toHaveText(["Night shift"]);
  // The group is still chosen.
  await page.locator("#addGroup").click();
  // The page adds the new group at the end; after a reload the service's own order counts, which
  // puts "R&D" first.
  await expect(groups(page)).toHaveText(["Night shift", "R&D"]);
  await page.reload();
  await expect(groups(page)).toHaveText(["R&D", "Night shift"]);

  await page.getByRole("button", { name: "Remove: Night shift" }).click();
  // "No" must send nothing. The log at the end proves it, with one DELETE for two clicks on the
  // button.
  await answerQuestion(page, "No");
  await page.getByRole("button", { name: "Remove: Night shift" }).click();
  await answerQuestion(page, "Yes");
  await expect(groups(page)).toHaveText(["R&D"]);
  await page.reload();
  await expect(groups(page)).toHaveText(["R&D"]);
  const sent = (await service.log("/members/5/groups")).map(({ method, address }) => `${method} ${address}`);
  // The refused request is logged too, hence two equal POSTs: one answered with 500 and one
  // accepted.
  expect(sent).toEqual(["POST /members/5/groups/3", "POST /members/5/groups/3", "DELETE /members/5/groups/4"]);
});

test("an administrator gives a level, sends letters and signs a member out", async ({
  page,
  signIn,
  service,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("sue");
  await openApp(page, "/members/5/profiles");
  await control(page, "Make team admin").click();
  await answerQuestion(page, "Yes");
  await expect(page.locator(".profileLevel")).toContainText("team admin");
  // The level was given without a reload, so the controls have to be drawn anew along with it.
  await expect(control(page, "Make team admin")).toHaveCount(0);
  await page.getByRole("button", { name: "remove admin status" }).click();
  await answerQuestion(page, "Yes");
  await expect(page.locator(".profileLevel")).toHaveCount(0);

  await control(page, "Set member as External").click();
  await answerQuestion(page, "Send");
  // The control changes its name with the member's state, which shows that the page took over the
  // answer.
  await expect(control(page, "Set member as Internal")).toBeVisible();
  await expect(page.locator(".profileField", { hasText: "Affiliation" })).toContainText("External member");

  await control(page, "Send welcome email").click();
  await answerQuestion(page, "Send");
  await expect(toast(page)).toHaveText("Welcome email sent...");

  // One refusal, then one success: the two clicks below send the same request, and each toast has
  // to fit its own answer.
  await service.rule({ path: "/sessions/5", status: 500, json: {} });
  await control(page, "Log out on all devices").click();
  await expect(toast(page)).toHaveText("Something went wrong. Please try again.");
  await control(page, "Log out on all devices").click();
  await expect(toast(page)).toHaveText("This member has been logged out of all devices");
});

test("a member is deleted, and comes back", async ({ page, signIn }) => {
  await signIn("tina");
  await openApp(page, "/members/8/profiles");
  await control(page, "Delete member").click();
  await answerQuestion(page, "Delete");
  await expect(page).toHaveURL("/");
  // Deleting disables the member; his page can still be opened and offers the way back.
  await navigate(page, "/members/8/profiles");
  await expect(page.getByText("This user is currently disabled")).toBeVisible();
  await expect(control(page, "Delete member")).toHaveCount(0);
  await control(page, "Reactivate member").click();
  await answerQuestion(page, "Reactivate");
  await expect(control(page, "Delete member")).toBeVisible();
  await expect(page.getByText("This user is currently disabled")).toHaveCount(0);
});

test("the tours of a member start again, and those of the administrator do not", async ({ page, signIn, service }) => {
  await signIn("tina");
  await openApp(page, "/members/5/profiles");
  await control(page, "Restart guided tours").click();
  await expect(toast(page)).toHaveText("The guided tours will start again.");
  // Read from the running app of tina herself: her own tour must stay at 1 while the one of member
  // 5 is set to 0.
  expect(await page.evaluate(() => ZELTO.settings.get("tutorials.w1"))).toBe(1);
  const saved = await service.log("/client/1/member_settings");
  // The bodies are form-encoded, with the brackets as %5B and %5D, and have to be decoded before
  // they can be compared with plain text.
  const bodies = saved.map(({ body }) => decodeURIComponent(String(body)));
  expect(bodies.filter((body) => body.includes("settings[tutorials][w1]=0"))).toHaveLength(1);
});

test("members change their pictures, and everybody sees them", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/members/5/profiles");
  for (const name of ["Change profile picture", "Change banner"]) {
    // Opened anew in each turn, as both choices are reached through this button.
    await page.getByRole("button", { name: "Change picture" }).click();
    await chooseFile(page.getByRole("button", { name }), picture("new.png"));
    // Peter is on his own page, so his new picture has to appear in the navigation as well as on
    // the page. The banner has one place.
    const shown = page.locator(name.includes("banner") ? ".profilePage #infoPageBg" : ".profileAuthorImg, .navAvatar");
    for (const each of await shown.all()) await expect(each).toHaveAttribute("src", /new|uploads/);
  }
  await expect(toast(page)).toHaveText("The banner has been updated.");
  // Another member sees what was saved, not what Peter's browser still holds, and gets no button
  // to change it.
  await signIn("ann");
  await openApp(page, "/members/5/profiles");
  await expect(page.locator(".profileAuthorImg")).toHaveAttribute("src", /new/);
  await expect(page.locator(".profilePage #infoPageBg")).toHaveAttribute("src", /uploads/);
  await expect(page.getByRole("button", { name: "Change picture" })).toHaveCount(0);
});

test("banners of members and of rooms go each to their own place", async ({ page, signIn, service }) => {
  await signIn("sue");
  await openApp(page, "/");
  // Member, room, member: a place remembered from the screen before would send the second or third
  // banner to the wrong address. String keys like these keep their order.
  const places = {
    "/members/5/profiles": ".profilePage",
    "/loops/12/posts": "#infoView",
    "/members/7/profiles": ".profilePage",
  };
  for (const [address, place] of Object.entries(places)) {
    await navigate(page, address);
    await page.locator(place).getByRole("button", { name: "Change picture" }).click();
    await chooseFile(page.locator(place).getByRole("button", { name: "Change banner" }), picture("new.png"));
    await expect(toast(page)).not.toBeEmpty();
  }
  const sent = async () => {
    const requests = await service.log();
    const uploads = requests.filter(({ method, address }) => method === "POST" && /atoms|loops/.test(address));
    return uploads.map(({ address }) => address);
  };
  // A member's page goes by his id plus 10,000: member 5 is 10,005 and member 7 is 10,007. The
  // room's banner is sent to the room itself.
  const [first, second] = [10_005, 10_007].map((page) => `/atoms.json?visible=1&loop_id=${page}`);
  await expect.poll(sent).toEqual([first, "/loops/12.json", second]);
});

test("a phone's camera takes the member's picture", async ({ page, signIn }) => {
  // The shell has to be there before the app starts, as in the other steps that prepare the page.
  await inPhoneShell(page);
  await signIn("peter");
  await openApp(page, "/");
  await navigate(page, "/members/5/profiles");
  await page.getByRole("button", { name: "Change picture" }).click();
  await page.getByRole("button", { name: "Change profile picture" }).click();
  await answerQuestion(page, "Take a photo");
  await expect(page.locator(".profileAuthorImg")).toHaveAttribute("src", /photo/);
});

test("a member is followed only when the service says so", async ({ page, signIn, service, expectedErrors }) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  await openApp(page, "/members/7/profiles");
  await service.rule({ path: "/members/7/subscribed/0", status: 500, json: {} });
  await control(page, "Subscribe").click();
  // The first request failed, so the control must still say "Subscribe" for the next click to find
  // it.
  await expect(toast(page)).not.toBeEmpty();
  await control(page, "Subscribe").click();
  await expect(control(page, "Unsubscribe")).toBeEnabled();
  await page.reload();
  await expect(control(page, "Unsubscribe")).toBeVisible();
});

test("a member's page that was left and opened again shows what the service accepted meanwhile", async ({
  page,
  signIn,
  service,
}) => {
  await signIn("peter");
  await openApp(page, "/members/7/profiles");
  await service.rule({ path: "/members/7/subscribed/0", hold: "follow" });
  await control(page, "Subscribe").click();
  // Leaves the page while the request is still held, so the answer will meet a page that was drawn
  // later.
  await navigate(page, "/posts/345");
  await expect(page.locator("#postView")).toContainText("Quarterly report");
  await navigate(page, "/members/7/profiles");
  // The service has not agreed yet, so the page opened again must not claim the change.
  await expect(control(page, "Subscribe")).toBeVisible();
  await service.release("follow");
  // Nothing was clicked or loaded since the release: the late answer alone has to reach the new
  // page.
  await expect(control(page, "Unsubscribe")).toBeVisible();
});

test("a list of ten entries has more to show", async ({ page, signIn, service, expectedErrors }) => {
  expectedErrors.push(/status of 500/);
  await signIn("ann");
  await openApp(page, "/members/5/profiles");
  const rooms = page.locator(".sharedLoopsWrapper");
  await expect(rooms.getByRole("link")).toHaveCount(10);
  await service.rule({ path: "/shared_loops/5/profiles.json", status: 500, json: {} });
  await rooms.getByRole("button", { name: "More..." }).click();
  await expect(toast(page)).not.toBeEmpty();
  // After the failure the button must still be there, or the rest of the rooms would be out of
  // reach.
  await rooms.getByRole("button", { name: "More..." }).click();
  // The button goes once the rest is shown. Waiting for that matters, because the count below is
  // taken once and does not wait.
  await expect(rooms.getByRole("button")).toHaveCount(0);
  expect(await rooms.getByRole("link").count()).toBeGreaterThan(10);
});

test("members edit what their page says, and go back from there", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await navigate(page, "/members/5/profiles");
  await control(page, "Edit profile").click();
  const field = page.locator("#editFieldsBox").getByLabel("Job title");
  await expect(field).toHaveValue("Milling operator");
  await field.fill("Night watch");
  await page.locator("#postSave").click();
  await expect(page.locator(".profileJob")).toHaveText("Night watch");
  await expect(page).toHaveURL("/members/5/profiles");
  // Back leads from the member's page straight to the list. The form must not remain as a step
  // between them, or this would open it again.
  await page.goBack();
  await expect(page).toHaveURL("/loops/12/posts");
});

test("a dialog shows a member's page over another screen, and changes it there", async ({ page, signIn }) => {
  await signIn("sue");
  await openApp(page, "/loops/12/posts");
  // 10,005 stands for the page of member 5, in the same numbering as posts.
  await page.evaluate(() => ZELTO.modalPostView.start(10_005));
  const dialog = page.locator("#modalView");
  await expect(dialog.getByRole("heading", { name: "Peter Plain" })).toBeVisible();
  await control(page, "Make team admin").click();
  await answerQuestion(page, "Yes");
  await expect(dialog.locator(".profileLevel")).toContainText("team admin");
  // The address stays that of the screen below, before and after the change.
  await expect(page).toHaveURL("/loops/12/posts");
});

test("names of any kind stand on their page as they are", async ({ page, signIn }) => {
  await signIn("sue");
  await openApp(page, "/members/16/profiles");
  await expect(page.getByRole("heading", { name: "<img src=x onerror=alert(1)>" })).toBeVisible();
  await page.getByRole("link", { name: /Posts by/ }).click();
  // The "=" of the name has to arrive as %3D; left as it is, the name would not be encoded as one
  // value of the query.
  await expect(page).toHaveURL(/adv_members=16&txt_adv_members=.*onerror%3D/);
  await navigate(page, "/members/5/profiles");
  await expect(page.getByRole("heading", { name: "Peter Plain" })).toBeVisible();
  await expectAccessible(page);
});
