/*
 * Drives a room's page in the browser, from the greeting a stranger gets, through the details
 * pane, its tabs and the list of members, to the calendar. The tests sign in as a named member,
 * open an address through the harness, and compare what the page shows with the state it should
 * have reached; some also read the requests that the test service logged. Refusals are set with
 * service.rule before the press that sends the request, and a held answer waits for
 * service.release. Several steps lean on earlier ones within a test, so their order matters.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const pane = (page: Page) => page.locator("#infoViewContent");
/**
 * The class is part of the selector, so a dialog that is closed but still in the document counts
 * as hidden.
 */
const dialog = (page: Page) => page.locator("#modalViewGen.opened");
/**
 * Tabs that exist without being displayed are left out. A list given to toHaveText must then match
 * the visible tabs in number and order.
 */
const tabs = (page: Page) => page.locator("#infoPageBar .barTabs > li:visible");

test("a stranger is greeted once, joins, and leaves again", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/20/posts");
  await expect(dialog(page)).toContainText("Open house");
  await expect(dialog(page).getByRole("listitem")).toHaveText(["Public room", "You can create posts and comment"]);
  await expect(dialog(page).getByRole("button", { name: "Join room" })).toBeVisible();
  await dialog(page).getByRole("button", { name: "No thanks" }).click();
  await expect(dialog(page)).toBeHidden();
  // Declining leads to one request to the member's settings. It has to arrive before the reload,
  // which could otherwise cut it off and bring the greeting back.
  await expect.poll(() => service.log("/client/1/member_settings.json")).toHaveLength(1);

  await page.reload();
  // With the greeting declined, the button in the pane remains as the way to join.
  const join = pane(page).locator("#joinLoopBttn");
  await expect(join).toBeVisible();
  await expect(dialog(page)).toBeHidden();
  await join.click();
  await expect(join).toBeHidden();
  await expect(page).toHaveURL("/loops/20/posts");
  await expect(page.locator("#navView")).toContainText("Open house");

  await pane(page).getByRole("button", { name: "Leave room" }).click();
  const question = page.locator("#confirmMsg");
  await expect(question).toContainText("Open house");
  await question.getByRole("button", { name: "Leave room" }).click();
  await expect(toast(page)).toContainText("You have left the room.");
  await expect(page).toHaveURL("/loops");
  // Leaving has to reach the navigation too, not just the address.
  await expect(page.locator("#navView")).not.toContainText("Open house");
  // The word is typed once and serves both lists: among the member's own rooms it finds just
  // "House rules", and after the switch to the public ones it finds the room that was left. A list
  // with one pattern also demands exactly one row.
  await page.locator("#loopAutoField").fill("house");
  await expect(page.locator(".loopListInner")).toHaveText([/House rules/]);
  await page.locator("#loopPublicSearch").click();
  await expect(page.locator(".loopListInner")).toHaveText([/Open house/]);
});

test.describe("refusals", () => {
  // The browser writes this message to its console for an answer such as 500, so the whole group
  // names it as expected.
  test.use({ expectedErrors: [/Failed to load resource/] });

  test("leave everything as it was", async ({ page, service, signIn }) => {
    await signIn("peter");
    // The rule must stand before the button is pressed. After the refusal the dialog is still
    // there and its button can be pressed again.
    await service.rule({ path: "/loops/20/members/5", status: 500, json: {} });
    await openApp(page, "/loops/20/posts");
    const join = dialog(page).getByRole("button", { name: "Join room" });
    await join.click();
    await expect(toast(page)).toBeVisible();
    await expect(join).toBeEnabled();

    await navigate(page, "/loops/12/posts");
    await expect(dialog(page)).toBeHidden();
    const home = pane(page).locator("#removeFromHomefeed");
    await expect(home).toHaveText(/Hide from home feed/);
    // The label changes before the service has answered and goes back when the answer is a
    // refusal. Holding the answer keeps the label in between on the page long enough to be
    // checked.
    await service.rule({ path: "/members/5/loops/12", status: 500, json: {}, hold: "home" });
    await home.click();
    await expect(home).toHaveText(/Show in home feed/);
    await service.release("home");
    await expect(home).toHaveText(/Hide from home feed/);

    const subscription = pane(page).locator(".loop.subscribeButton");
    await service.rule({ path: "/loops/12/subscribed", status: 500, json: {}, hold: "subscription" });
    await subscription.click();
    // The title names what the next press does, so "Unsubscribe" means that the page already
    // counts the member as subscribed while the answer is held.
    await expect(subscription).toHaveAttribute("title", "Unsubscribe");
    await service.release("subscription");
    await expect(subscription).toHaveAttribute("title", "Subscribe");

    // This refusal sets no status and is recognised by the error in its body. The angle brackets
    // have to appear in the message as written; read as markup, they would vanish from the text.
    await service.rule({ path: "/loops/12/members/5", json: { error: "You are <needed> here." } });
    await pane(page).getByRole("button", { name: "Leave room" }).click();
    await page.locator("#confirmYes").click();
    await expect(toast(page)).toContainText("You are <needed> here.");
    // A successful leave goes to "/loops", so the unchanged address shows that the member still
    // stands in the room.
    await expect(page).toHaveURL("/loops/12/posts");
  });
});

test("who looks around sees details and calendar, on a phone only the details", async ({ page, signIn }) => {
  await signIn("peter");
  // The address asks for a tab that this member is not offered, and the page falls back to
  // Details.
  await openApp(page, "/loops/31/posts?tab=ticketing");
  await expect(tabs(page)).toHaveText(["Details", "Calendar"]);
  await expect(page.locator(".barTabs .active")).toHaveText("Details");
  await expectAccessible(page);
  await page.setViewportSize({ width: 800, height: 900 });
  // The panes follow a moment later.
  await page.waitForFunction(() => ZELTO.tweens.mobileState);
  await page.evaluate(() => ZELTO.tweens.onInfo());
  await expect(tabs(page)).toHaveText(["Details"]);
});

test("the address of a room shows its details beside the list of rooms", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/13");
  await expect(page.locator(".loopListInner").first()).toBeVisible();
  await expect(page.locator("#infoPageName")).toHaveText("Marketing");
  // This looks at the requests once and does not wait, so it comes after the list and the room's
  // name have appeared.
  expect(await service.asked("/views")).not.toContain("/views.json?home=1");
});

test("on a phone an administrator finds the other tabs behind one", async ({ page, signIn }) => {
  // Set before the app opens, so that the page starts in its narrow layout instead of changing to
  // it later.
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("alan");
  await openApp(page, "/loops/12/posts");
  await page.locator("#subHeaderMore").click();
  await page.locator("#subHeaderDetailsMobile").click();
  await expect(page.locator("#subHeaderDropdown")).toBeHidden();
  const more = page.locator("#mobileTab button");
  const list = page.locator("#additionalTabsDropdown");
  await more.click();
  await expect(list.getByRole("listitem")).toHaveText(["Tasks", "Events", "Analytics"]);
  await expectAccessible(page);
  // Escape and a choice are two ways to close the list, so it is opened twice.
  await page.keyboard.press("Escape");
  await expect(list).toBeHidden();
  await more.click();
  await list.getByText("Analytics").click();
  await expect(list).toBeHidden();
  // The figures are drawn in a frame of their own, which locators of the outer page do not reach
  // into.
  await expect(page.frameLocator("#loopAnalyticIframe").getByText("Comments")).toBeVisible();
  await expect(page.locator("#profileColHolder")).toBeHidden();
});

test("a room is announced once, after its last drawing", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await page.evaluate(() => {
    // The handler and the window share this one array, so later calls into the page can read what
    // was pushed. It lives in the page and would be lost with a full reload, which is why the
    // rooms are changed by navigate.
    const announced: unknown[] = [];
    Object.assign(window, { announced });
    // The handler leaves three traces: the id in the list, an attribute to wait for, and a "!"
    // after the name. Drawing the name again after the announcement would wipe the "!", and a
    // second announcement would add another.
    ZELTO.hooks.on("loopView:render", (_suffix, id) => {
      announced.push(id);
      document.querySelector("#infoViewContent")?.setAttribute("data-announced", String(id));
      document.querySelector("#infoPageName")?.append("!");
    });
  });
  // Loading another room silently in between announces nothing.
  for (const room of [12, 13, 12]) {
    await navigate(page, `/loops/${room}/posts`);
    await expect(pane(page)).toHaveAttribute("data-announced", String(room));
    // Exactly one "!" may stand at the end: "Marketing!" passes, while "Marketing" and
    // "Marketing!!" do not.
    await expect(page.locator("#infoPageName")).toHaveText(/[^!]!$/);
    await page.evaluate(() => ZELTO.loops.loadLoop(2, false, true));
    // A plain string has to match the whole text, so a name with "!" behind it would fail here.
    await expect(page.locator("#infoPageName")).toHaveText("R&D");
  }
  // Room 12 is in there twice because coming back to a room announces it again, while room 2,
  // loaded three times in between, never shows up.
  expect(await page.evaluate(() => Reflect.get(window, "announced"))).toEqual([12, 13, 12]);
});

test("administrators make owners and remove members", async ({ expectedErrors, page, service, signIn }) => {
  // Added to the fixture's list while the test runs, so that this pattern belongs to this test
  // alone.
  expectedErrors.push(/status of 403/);
  await signIn("rosa");
  await openApp(page, "/loops/12/members");
  // The text is matched as a part of the row, so full names are needed: "Ann" would also find the
  // row of Anna Berg.
  const rowOf = (name: string) => page.locator(".postListItem", { hasText: name });
  const ann = rowOf("Ann Lee");
  // The rule answers one request. The second "Yes" below sends the same change and gets through
  // without the rule being lifted, which is why two PUTs are in the log at the end.
  await service.rule({ path: "/loops/12/members/12", status: 403, json: { errors: [{ message: "Not now." }] } });
  await ann.getByRole("button", { name: "Edit" }).click();
  await ann.getByRole("button", { name: "Yes" }).click();
  await expect(toast(page)).toContainText("Not now.");
  await expect(ann.locator(".ownerMember")).toBeHidden();
  await ann.getByRole("button", { name: "Edit" }).click();
  await ann.getByRole("button", { name: "Yes" }).click();
  await expect(ann.locator(".ownerMember")).toBeVisible();
  await expect(ann.locator(".memberEditTray")).toBeHidden();
  const owners = pane(page).locator("#roomOwners .memberName");
  // The owners in the details pane have to follow the change made in the list of members, in this
  // order.
  await expect(owners).toHaveText(["Rosa Roem", "Ann Lee"]);
  await expect.poll(() => service.log("/loops/12/members/12")).toMatchObject([{ method: "PUT" }, { method: "PUT" }]);

  const anna = rowOf("Anna Berg");
  await anna.getByRole("button", { name: "Edit" }).click();
  const save = anna.getByRole("button", { name: "Save" });
  // Read before anything is removed, so that the later check needs no fixed figure: 9 members
  // beforehand would have to become 8.
  const members = Number(await page.locator("#membersCount").textContent());
  const remove = anna.getByRole("button", { name: "Remove from room" });
  // The button switches a mark on and off. The first press offers Save, the second withdraws it
  // without a request, and the third sets the mark for the removal that follows.
  await remove.click();
  await expect(save).toBeVisible();
  await remove.click();
  await expect(save).toBeHidden();
  expect(await service.log("/loops/12/members/14")).toEqual([]);
  await remove.click();
  // After this refusal the row stays and so does its mark, since Save is pressed again without
  // marking anew.
  await service.rule({ path: "/loops/12/members/14", json: { error: "Not today." } });
  await save.click();
  await expect(toast(page)).toContainText("Not today.");
  await expect(anna).toBeVisible();
  await save.click();
  await expect(anna).toBeHidden();
  await expect(page.locator("#membersCount")).toHaveText(String(members - 1));
  await expect(page).toHaveURL("/loops/12/members");

  // Ann became an owner above, so removing her must also take her name out of the pane's list of
  // owners.
  await ann.getByRole("button", { name: "Edit" }).click();
  await ann.getByRole("button", { name: "Remove from room" }).click();
  await ann.getByRole("button", { name: "Save" }).click();
  await expect(owners).toHaveText(["Rosa Roem"]);
});

test("an owner who steps down sees the room as its members do", async ({ page, signIn }) => {
  await signIn("rosa");
  await openApp(page, "/loops/12/members");
  const edit = page.locator("#infoViewContent").getByRole("link", { name: "Edit room" });
  await expect(edit).toBeVisible();
  const row = page.locator(".postListItem", { hasText: "Rosa Roem" });
  await row.getByRole("button", { name: "Edit" }).click();
  // Without exact, "No" would match any button in the row whose name contains those two letters.
  await row.getByRole("button", { name: "No", exact: true }).click();
  await expect(edit).toBeHidden();
  // Stepping down takes the link for editing away, but the room stays open under its name.
  await expect(page.locator("#infoPageName")).toHaveText("Sales <North>");
});

test("members who are made owners manage the open room at once", async ({ page, service, signIn }) => {
  await signIn("ann");
  await openApp(page, "/loops/28/posts");
  const room = page.locator("#infoViewContent");
  await expect(room.locator("#eventsTab")).toHaveClass(/active/);
  await expect(room.locator(".vexCalendar")).toBeVisible();
  // The change is made by another member directly at the service, so the open page has to learn of
  // it without a reload or a press.
  await service.as("alan", "PUT", "/loops/28/members/12", { admin: 1 });
  await expect(room.getByRole("link", { name: "Analytics" })).toBeVisible();
  // The tabs change when Ann becomes an owner, but the one she was looking at stays chosen and its
  // calendar stays drawn.
  await expect(room.locator("#eventsTab")).toHaveClass(/active/);
  await expect(room.locator(".vexCalendar")).toBeVisible();
  await room.getByRole("link", { name: "Details" }).click();
  await expect(room.getByRole("link", { name: "Edit room" })).toBeVisible();
});

test("plug-in code opens the editor of the room, and its archive", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/loops/12/posts");
  // The next call names no room and works on the one that is open, so room 12 has to be there
  // first.
  await expect(page.locator("#infoPageName")).toHaveText("Sales <North>");
  await page.evaluate(() => ZELTO.loopView.viewArchivedPosts());
  await expect(page).toHaveURL("/archived/12");
  await page.evaluate(() => ZELTO.loopView.editRoomNew(2));
  await expect(page.getByRole("heading", { name: "Folders and forms" })).toBeVisible();
});

test("who deletes a room finds it nowhere any more", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/loops/8/posts");
  await pane(page).getByRole("button", { name: "Delete room" }).click();
  await expect(page.locator("#confirmMsg")).toContainText("Quiet corner");
  await page.locator("#confirmYes").click();
  await expect(page).toHaveURL("/loops");
  await page.locator("#loopPublicSearch").click();
  // A list that has not loaded yet would also contain no "Quiet corner", so a first entry has to
  // show before the count of 0 means anything.
  await expect(page.locator(".loopListInner").first()).toBeVisible();
  await expect(page.locator(".loopListInner", { hasText: "Quiet corner" })).toHaveCount(0);
});

test("a room of private messages offers nothing but to write one", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/26/posts");
  // The list form proves that this is the pane's one button, which also lets the later click find
  // it by role alone.
  await expect(pane(page).getByRole("button")).toHaveText(["Start a private message"]);
  await expect(pane(page).getByRole("link")).toHaveCount(3);
  await expectAccessible(page);
  await pane(page).getByRole("button").click();
  const recipients = page.locator("#pmPostStuff .item");
  await expect(recipients).toHaveText([/peter@acme.test/, /jdoe@acme.test/, /ann@acme.test/]);
});

test("a message to certain members begins with their names and the given words", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  // Three kinds of recipient are passed: one with a name, one whose name is blank so that the
  // alias is used, and one with neither, who is left out. Of three entries two remain. The title
  // loses its tags and keeps their text, whereas the message goes into the editor as content.
  const write = () =>
    page.evaluate(() =>
      ZELTO.privateMessages.loadInMember(
        [
          { user_id: 12, display_user_name: "Ann Lee" },
          { user_id: 21, display_user_name: " ", alias: "ghost" },
          { user_id: 9 },
        ],
        "Re: <b>Plans</b>",
        "<p>About your post</p>",
      ),
    );
  await write();
  const recipients = page.locator("#pmPostStuff .item");
  await expect(recipients).toHaveText([/Ann Lee/, /ghost/]);
  await expect(page.locator("#postEditTitle")).toHaveValue("Re: Plans");
  await expect(page.locator("#editFieldsBox")).toContainText("About your post");
});

test.describe("the calendar", () => {
  // The first match is taken because a calendar may draw one event in several pieces, and a
  // locator with several matches would fail on a click.
  const event = (page: Page, title: string) => page.locator(".vexCalendar [role=button]", { hasText: title }).first();
  // Reads the property from the element's own style, so the colour comes back as it was written,
  // such as "#268FCE", and not converted to rgb.
  const colourOf = (page: Page, title: string) =>
    event(page, title).evaluate((element) => element.style.getPropertyValue("--fc-event-color"));

  test("of all rooms gives the seventh the colour of the first", async ({ page, signIn }) => {
    await signIn("peter");
    // Gives every room one event that carries the room's number in its title, so a colour can be
    // traced to its room. From ".../calendar/12/events.json" the pattern takes "12". The event
    // starts now, which puts it into the day that is shown.
    await page.route("**/calendar/*/events.json*", (route) => {
      const [, room] = /calendar\/(\d+)/.exec(route.request().url()) ?? [];
      return route.fulfill({
        json: { calendar: [{ id: 1, title: `In room ${room}.`, start: new Date() }] },
      });
    });
    await openApp(page, "/calendar");
    await expect(page).toHaveTitle("Calendar - Acme");
    // The rooms are taken in the page's own order, filtered to those with events, because the
    // colours are dealt out in that order.
    const rooms = await page.evaluate(() =>
      ZELTO.loops.filter((room) => ZELTO.loopView.isTypeLikeEnable(room.id, "event")).map((room) => room.id),
    );
    await page.locator(".vexCalendar").getByText("Day", { exact: true }).click();
    const colours: string[] = [];
    // The full stop closes the number, so that "In room 1." does not also match room 12.
    for (const room of rooms.slice(0, 7)) colours.push(await colourOf(page, `In room ${room}.`));
    // Six colours go round: rooms 0 to 5 differ, and the one at index 6 starts again with the
    // first. Peter therefore needs at least seven rooms with events.
    expect(new Set(colours).size).toBe(6);
    expect(colours[6]).toBe(colours[0]);
  });

  test("of a member without rooms is empty", async ({ page, signIn }) => {
    await signIn("nina");
    await openApp(page, "/calendar");
    await expect(page.locator(".vexCalendar").getByText("Day", { exact: true })).toBeVisible();
    // With no room to ask for, the calendar still has to be drawn and must not go on waiting.
    await expect(page.locator(".vexCalendarLoading")).toBeHidden();
  });

  test("of a room shows how the member stands, and opens posts", async ({ page, signIn }) => {
    await signIn("peter");
    await openApp(page, "/events/31/posts");
    await expect(event(page, "Questions and answers")).toHaveAttribute("title", "Closed");
    // The closed event is recognised by its faint background, with an opacity of 0.1.
    await expect(event(page, "Questions and answers")).toHaveCSS("background-color", /rgba\(.*0\.1\)/);
    await expect(event(page, "Day of the apprentices")).toBeVisible();
    expect(await colourOf(page, "Day of the apprentices")).toBe("#268FCE");
    await expect(page.getByRole("link", { name: "Google Calendar" })).toBeVisible();
    await event(page, "Questions and answers").click();
    await expect(page.locator("#modalView")).toContainText("The works council explains what changes");

    await navigate(page, "/events/32/posts");
    await expect(pane(page)).toContainText("Summer party");
    // The link would also count as hidden before the calendar is drawn, so the calendar's buttons
    // are awaited first.
    await expect(page.locator(".vexCalendar button").first()).toBeVisible();
    await expect(page.getByRole("link", { name: "Google Calendar" })).toBeHidden();
  });
});

test("a room that lists show as a tile opens like the others", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops");
  await page.locator("#loopAutoField").fill("club");
  const tile = page.locator(".loopsItem");
  await expect(tile).toContainText("Sports, games and evenings out.");
  await expect(tile.locator("img")).toBeVisible();
  await expectAccessible(page);
  await tile.click();
  await expect(page.locator("#infoPageName")).toHaveText("Club");
  await expect(page).toHaveURL("/loops/28/posts");
});
