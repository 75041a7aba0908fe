/*
 * Checks what a chat room's header offers and the dialogs that it opens, and at the end the
 * pickers for people on a workbench page. Signing in comes before opening, because the menu and
 * the dialogs depend on who is looking. Most tests set a rule that refuses, alters or holds the
 * next answer to one operation, act, and then act again once the rule is used up and the service
 * answers normally. Changes last within a test, so later steps build on earlier ones. Requests are
 * counted in the service's log.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const dialog = (page: Page) => page.getByRole("dialog");
/**
 * A page may have several header elements; the room's is the one with the "More options" button.
 * Waiting for it in openRoom therefore also waits until the menu can be used.
 */
const header = (page: Page) =>
  page.locator("header").filter({ has: page.getByRole("button", { name: "More options" }) });
const members = (page: Page) => dialog(page).getByRole("listitem");

async function openRoom(page: Page, room: number): Promise<void> {
  await openApp(page, `/rooms/${room}/chat`);
  await expect(header(page)).toBeVisible({ timeout: 20_000 });
}

async function choose(page: Page, item: string): Promise<void> {
  await header(page).getByRole("button", { name: "More options" }).click();
  await page.getByRole("menuitem", { name: item }).click();
}

/**
 * The order counts, since toHaveText with an array compares the number of elements and their
 * sequence.
 */
const all = ["Rename chat room", "Leave chat room", "Delete chat room"];

test("who may do what with a room", async ({ page, signIn }) => {
  for (const [who, room, items] of [
    ["ann", 21, all],
    ["sue", 7, ["Rename chat room", "Delete chat room"]],
    ["peter", 21, ["Leave chat room"]],
    // In other rooms an administrator of the app may do more.
    ["alan", 4, ["Leave chat room"]],
  ] as const) {
    // Each round signs in as someone else and loads the app again, so that nothing of the previous
    // user's menu remains.
    await signIn(who);
    await openRoom(page, room);
    await header(page).getByRole("button", { name: "More options" }).click();
    await expect(page.getByRole("menuitem")).toHaveText([...items]);
  }
});

test.describe("as an administrator of the room", () => {
  test.use({ expectedErrors: [/500/] });
  test.beforeEach(async ({ signIn }) => signIn("ann"));

  test("a question stays until it is answered and done", async ({ page, service }) => {
    // Reads the log afresh at each call, so the numbers below are totals since the start of the
    // test.
    const changes = async () => (await service.log("/graphql")).filter(({ body }) => body.includes("DeleteRoom"));
    await openRoom(page, 21);
    await choose(page, "Delete chat room");
    await expect(dialog(page)).toHaveAccessibleName("Are you sure you want to delete this chat room?");
    await expectAccessible(page);
    // Escape and a click beside the dialog both close it without deleting. Each round opens it
    // again, so it is open when the loop ends.
    for (const leave of [() => page.keyboard.press("Escape"), () => page.mouse.click(10, 700)]) {
      await leave();
      await expect(dialog(page)).toHaveCount(0);
      await choose(page, "Delete chat room");
    }

    const yes = page.getByRole("button", { name: "Yes" });
    // The delay keeps the request running while the second click of the double click arrives. That
    // click must not send another request.
    await service.rule({ path: "/graphql", operation: "DeleteRoom", status: 500, json: {}, delay: 300 });
    await yes.dblclick();
    await expect(dialog(page).getByRole("alert")).toHaveText('Deleting of room "Lunch chat" has failed.');
    expect(await changes()).toHaveLength(1);
    // An answer without an error that says the room was not deleted. The dialog must stay open, so
    // Yes can be pressed once more.
    const kept = { __typename: "Room", id: 21, deleted: false };
    await service.rule({ path: "/graphql", operation: "DeleteRoom", json: { data: { deleteRoom: kept } } });
    await yes.click();
    await expect(dialog(page).getByRole("alert")).toHaveCount(0);
    // The next click has to wait for the end of loading, because a click during a running request
    // does nothing.
    await expect(dialog(page).getByAltText("Loading")).toHaveCount(0);
    await yes.click();
    await expect(page).toHaveURL(/\/$/);
    await expect(dialog(page)).toHaveCount(0);
    // One refused request, one that left the room in place and one that deleted it make three.
    expect(await changes()).toHaveLength(3);
  });

  test("leaving a room leads to the home page, once the service has agreed", async ({ page, service }) => {
    // Room 9 is opened first so that the history holds an entry before the room that is left.
    await openRoom(page, 9);
    await navigate(page, "/rooms/21/chat");
    await expect(header(page)).toContainText("Lunch chat");
    await choose(page, "Leave chat room");
    await expect(dialog(page)).toHaveAccessibleName("Are you sure you want to leave Lunch chat?");
    await service.rule({ path: "/graphql", operation: "LaveRoom", status: 500, json: {} });
    await page.getByRole("button", { name: "Yes" }).click();
    await expect(dialog(page).getByRole("alert")).toHaveText('Leaving from room "Lunch chat" has failed.');
    await page.getByRole("button", { name: "Yes" }).click();
    await expect(page).toHaveURL(/\/$/);
    await expect(dialog(page)).toHaveCount(0);
    await expect(page.locator('[data-key="l21"]')).toHaveCount(0);
    // Back leads to room 9, not to room 21: the home page has taken the place of the left room in
    // the history instead of being added after it.
    await page.goBack();
    await expect(page).toHaveURL(/\/rooms\/9\/chat$/);
  });

  test("a late answer leads nobody away from the next screen", async ({ page, service }) => {
    await openRoom(page, 21);
    await choose(page, "Leave chat room");
    // The answer is held until another room is on screen with a dialog of its own, which the end
    // of the leaving must not close.
    await service.rule({ path: "/graphql", operation: "LaveRoom", hold: "leave" });
    await page.getByRole("button", { name: "Yes" }).click();
    await navigate(page, "/rooms/9/chat");
    await expect(dialog(page)).toHaveCount(0);
    await choose(page, "Rename chat room");
    await service.release("leave");
    // The entry disappears only when the late answer has been handled. Without this wait the two
    // checks below could pass before it had any effect.
    await expect(page.locator('[data-key="l21"]')).toHaveCount(0);
    await expect(dialog(page)).toHaveAccessibleName("Rename chat room");
    await expect(page).toHaveURL(/\/rooms\/9\/chat$/);
  });

  test("a new name shows at once; a refused one stays in the field", async ({ page, service }) => {
    // The number of GetRoom requests is compared before and after, to show that the header takes
    // the new name without asking for the room again.
    const questions = async () => (await service.log("/graphql")).filter(({ body }) => body.includes("GetRoom")).length;
    await openRoom(page, 21);
    const asked = await questions();
    await choose(page, "Rename chat room");
    const name = page.getByRole("textbox", { name: "Rename chat room" });
    await expect(name).toHaveValue("Lunch chat");
    await service.rule({ path: "/graphql", operation: "EditRoomName", status: 500, json: {} });
    await name.fill("Tea chat");
    await name.press("Enter");
    // The field holds "Tea chat" before the answer too, so the refusal must be in the log before
    // the next check means anything.
    await expect.poll(async () => (await service.log("/graphql")).at(-1)?.status).toBe(500);
    await expect(name).toHaveValue("Tea chat");
    await page.getByRole("button", { name: "Submit" }).click();
    await expect(dialog(page)).toHaveCount(0);
    await expect(header(page)).toContainText("Tea chat");
    expect(await questions()).toBe(asked);
  });

  test("a dialog rises on a phone, fades in elsewhere, and keeps what was typed when the window changes", async ({
    page,
  }) => {
    await openRoom(page, 21);
    // Each round opens the dialog at the first width and submits it at the other. The first round
    // goes from 600 to 1000 pixels, the second back, and the typed name must survive both.
    for (const [width, property, other] of [
      [600, "transform", 1000],
      [1000, "opacity", 600],
    ] as const) {
      await page.setViewportSize({ width, height: 700 });
      await choose(page, "Rename chat room");
      // The property being animated tells the two forms apart: transform for rising, opacity for
      // fading.
      await expect(dialog(page)).toHaveCSS("transition-property", property);
      // The width is part of the name, so the second round cannot pass on the name left by the
      // first.
      await page.getByRole("textbox", { name: "Rename chat room" }).fill(`Lunch chat ${width}`);
      await page.setViewportSize({ width: other, height: 700 });
      await page.getByRole("button", { name: "Submit" }).click();
      await expect(dialog(page)).toHaveCount(0);
      await expect(header(page)).toContainText(`Lunch chat ${width}`);
    }
  });

  test("a late answer leaves a dialog alone that was opened since", async ({ page, service }) => {
    await openRoom(page, 21);
    await choose(page, "Rename chat room");
    await service.rule({ path: "/graphql", operation: "EditRoomName", hold: "rename" });
    await page.getByRole("textbox", { name: "Rename chat room" }).fill("Tea chat");
    await page.getByRole("button", { name: "Submit" }).click();
    // Closing the dialog does not call the request back: the new name still arrives in the header
    // after the release.
    await page.keyboard.press("Escape");
    await expect(dialog(page)).toHaveCount(0);
    await header(page).getByRole("button", { name: "Members 4" }).click();
    await service.release("rename");
    await expect(page.locator("header", { hasText: "Tea chat" })).toBeVisible();
    // Time for a late closing to show, which would otherwise hit the members dialog.
    await page.waitForTimeout(400);
    await expect(dialog(page)).toHaveAccessibleName("Members");
  });

  test("members come and go as the service says", async ({ page, service }) => {
    await openRoom(page, 21);
    await header(page).getByRole("button", { name: "Members 4" }).click();
    await expect(members(page)).toHaveText([/Sue Perry.*Member/, /Peter Plain.*Member/, /Ann Lee.*Admin/, /Kim Forty/]);

    const kim = members(page).filter({ hasText: "Kim Forty" });
    const remove = page.getByRole("button", { name: "Remove Kim Forty" });
    await service.rule({ path: "/graphql", operation: "RemoveMemberFromRoom", status: 500, json: {} });
    await remove.click();
    // The alert is looked for inside Kim's own row, which stays in the list until the service
    // agrees.
    await expect(kim.getByRole("alert")).toHaveText("Error ocurred");
    await remove.click();
    await expect(kim).toHaveCount(0);
    await page.keyboard.press("Escape");
    await expect(dialog(page)).toHaveCount(0);
    // The number on the button has dropped from 4 to 3, and the list opened anew agrees with it.
    await header(page).getByRole("button", { name: "Members 3" }).click();
    await expect(members(page)).toHaveCount(3);

    await page.getByRole("button", { name: "+ Add Members" }).click();
    const picker = dialog(page).getByRole("combobox");
    await expect(picker).toBeFocused();
    // The name has to be exact, because Playwright otherwise matches parts of a name without
    // regard to case, and "+ Add Members" would fit too.
    const add = page.getByRole("button", { name: "Add members", exact: true });
    // The letters may stand anywhere in a name, so "ann" finds Hannah as well.
    await picker.fill("ann");
    // Ann Lee is in the room already.
    await expect(page.getByRole("option")).toHaveText(["Anna Berg", "Hannah Cole"]);
    await page.getByRole("option", { name: "Anna Berg" }).click();
    await service.rule({ path: "/graphql", operation: "AddMembersToRoom", status: 500, json: {} });
    await add.click();
    await expect(dialog(page).getByRole("alert")).toHaveText("Error Ocurred when assigning members");
    // Anna Berg is still chosen.
    await service.rule({ path: "/graphql", operation: "AddMembersToRoom", hold: "answer" });
    await add.click();
    await expect(picker).toHaveCount(0);
    // The picker has closed, but the list still shows three: a new member appears when the answer
    // is there, not when the button is pressed.
    await expect(members(page)).toHaveCount(3);
    await service.release("answer");
    await expect(members(page).last()).toContainText("Anna Berg");
    await page.keyboard.press("Escape");
    await expect(header(page).getByRole("button", { name: "Members 4" })).toBeVisible();
  });

  test("the subscription follows the service's answer", async ({ page, service }) => {
    await openRoom(page, 21);
    const button = header(page).getByRole("button", { name: "Subscribe" });
    await expect(button).toHaveAttribute("aria-pressed", "false");
    // The answer reports errors in its body and sets no failing status. It must count as a refusal
    // all the same.
    await service.rule({
      path: "/graphql",
      operation: "SubscribeRoomToNotifications",
      json: { errors: [{ message: "" }] },
    });
    await button.click();
    // The button is unpressed before the answer as well, so the request must at least be in the
    // log before that is checked again.
    await expect.poll(async () => (await service.log("/graphql")).at(-1)?.body).toContain("SubscribeRoom");
    await expect(button).toHaveAttribute("aria-pressed", "false");
    await button.click();
    // Waiting for the colour makes sure that the subscription is on before the next click takes it
    // off.
    await expect(button).toHaveCSS("background-color", "rgb(0, 153, 102)");
    await button.click();
    await expect(button).toHaveAttribute("aria-pressed", "false");
  });
});

test("whoever does not administer a room only reads who is in it", async ({ page, signIn }) => {
  await signIn("peter");
  await openRoom(page, 21);
  await header(page).getByRole("button", { name: "Members 4" }).click();
  await expect(members(page)).toHaveCount(4);
  // The assertion needs exactly one match, so any further button in the dialog, such as one for
  // removing a member, would make it fail.
  await expect(dialog(page).getByRole("button")).toHaveAccessibleName("Close");
});

test("the members of a large room have a page", async ({ page, signIn }) => {
  await signIn("ann");
  await openRoom(page, 29);
  // With 120 members the same button leads to a page of its own, where the smaller rooms above
  // open a dialog.
  await header(page).getByRole("button", { name: "Members 120" }).click();
  await expect(page).toHaveURL(/\/loops\/29\/members$/);
  await expect(page.locator("#inLoopSubHeader")).toContainText("All hands");
});

test.describe("without an answer", () => {
  test.use({ expectedErrors: [/500/] });

  test("the header says so, and the conversation can still be read", async ({ page, signIn, service }) => {
    await signIn("ann");
    // The rule must be in place before the app opens, since the room is asked for while loading.
    // The test calls openApp itself because openRoom would wait for the header with its menu.
    await service.rule({ path: "/graphql", operation: "GetRoom", status: 500, json: {} });
    await openApp(page, "/rooms/21/chat");
    await expect(page.getByRole("alert")).toHaveText("An error occurred while loading room info.");
    await expect(page.locator(".chat-message").last()).toBeVisible();
  });
});

test("people and groups are looked up for a chat", async ({ page, workbench, context, signIn }) => {
  await signIn("ann");
  await context.grantPermissions(["clipboard-read", "clipboard-write"]);
  await workbench("chatPickers");
  // Each change of a picker's choice adds an entry here, so the last one is the current choice.
  const told = page.getByRole("list", { name: "told" }).getByRole("listitem");
  // Destructuring may give undefined as far as the types know, and the check below narrows that;
  // the map yields one locator for each of the three names.
  const [several, one, typed] = ["Several", "One", "Typed only"].map((name) => page.getByRole("combobox", { name }));
  if (!several || !one || !typed) return;

  await several.fill("ann");
  await expect(page.getByRole("option")).toHaveText(["Ann Lee", "Hannah Cole"]);
  // Each pasted line becomes one choice. "ANN" finds user 12 despite the capitals, and "Dana", who
  // is not found, is kept as unknown-Dana.
  await page.evaluate(() => navigator.clipboard.writeText("ANN\nDana"));
  await several.press("Control+V");
  await expect(told.last()).toHaveText("[user-12,unknown-Dana]");
  await several.fill("Carl");
  await several.press("Enter");
  await expect(told.last()).toHaveText("[user-12,unknown-Dana,unknown-Carl]");

  // This picker ignores pasting: its field stays empty, and the list keeps the two entries that
  // came from the paste and from Carl.
  await typed.press("Control+V");
  await expect(typed).toHaveValue("");
  await expect(told).toHaveCount(2);

  await one.fill("kim");
  await page.getByRole("option", { name: "Kim Forty" }).click();
  await expect(told.last()).toHaveText("[user-40]");
  // Real key presses are needed here, since fill would set the value directly. With somebody
  // chosen the letters are dropped, and Backspace takes the choice away, which is told as an empty
  // list.
  await one.pressSequentially("abc");
  await expect(one).toHaveValue("");
  await one.press("Backspace");
  await expect(told.last()).toHaveText("[]");
});
