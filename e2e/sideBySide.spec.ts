/*
 * Checks that a window which is already open takes in what other members change, and that edits of
 * the same post from two sides do not wipe each other out. The page under test is driven through
 * its screen, while the other side acts through service.as, which sends a request under a member's
 * name, or through a second window from elsewhere. Results are read back from the service by
 * stored or found in its log, so a screen that merely looks right is not enough where something
 * was saved. Cutting the socket, or holding it with holdSocket, makes a gap in which changes
 * happen unheard.
 */
import type { Page, WebSocketRoute } from "@playwright/test";
import type { EventTimes, Post } from "../app/types/posts.ts";
import { expect, inMenu, navigate, openApp, started, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import type { TestService } from "./service.ts";

test("rights that others give reach a window that is open, also after its line was cut", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  // The line is cut on purpose below, so the failed connection that follows is named beforehand.
  expectedErrors.push(/WebSocket connection to .* failed/);
  await signIn("peter");
  await openApp(page, "/");
  // The room is read first because the PUT sends it whole: the spread keeps its other fields,
  // members becomes user 5 alone, who is Peter, and admins is overridden with undefined.
  const { answer } = (await service.as("sue", "GET", "/loops/20")) as { answer: { loops: object[] } };
  const members = { user_ids: "5", group_ids: "", unknowns: "" };
  await service.as("sue", "PUT", "/loops/20", { ...answer.loops[0], members, admins: undefined });
  await inMenu(page, "Open house").click();
  await expect(page.locator("#postList")).toContainText("Open house");
  // A count of zero passes at once on a screen that is not drawn yet, so it means something only
  // after the wait for the list above.
  await expect(page.getByText("Join room")).toHaveCount(0);

  // The right is given between the two socket calls, when no live message can reach the window. It
  // has to learn of it after connecting again, hence the longer limit on the poll.
  await service.socket({ down: true });
  await service.as("sue", "PUT", "/loops/20/members/5", { admin: "1" });
  await service.socket({ down: false });
  await expect
    .poll(() => page.evaluate(() => ZELTO.userSettingsUtils.isAdminOfRoom(20)), { timeout: 15_000 })
    .toBe(true);
  // The room is left and opened again once the client's state holds the right, so that the button
  // is looked for on a screen drawn with it.
  await navigate(page, "/");
  await inMenu(page, "Open house").click();
  await expect(page.getByText("Edit room")).toBeVisible();

  // Visitors may still read a public room.
  await service.as("sue", "DELETE", "/loops/20/members/5");
  // Losing membership brings the offer to join back without a reload, and the address must not
  // change.
  await expect(page.getByText("Join room").first()).toBeVisible();
  await expect(page).toHaveURL("/loops/20/posts");
});

test("a chat takes its new name, and closes for whoever is taken out of it", async ({
  page,
  request,
  service,
  signIn,
}) => {
  await signIn("peter");
  await openApp(page, "/rooms/7/chat");
  await expect(page.getByRole("heading", { name: "Launch" })).toBeVisible({ timeout: 20_000 });
  // The changes go out under Ann's keys, since the page itself is signed in as Peter.
  const { shared_key, session_key } = await service.session("ann");
  const headers = { "x-zelto-shared-key": shared_key, "x-zelto-session-key": session_key };
  // Wraps one field in a mutation: editRoomName(...) is posted as mutation { editRoomName(...) {
  // id } }.
  const change = (field: string) =>
    request.post("/graphql", { headers, data: { query: `mutation { ${field} { id } }` } });
  await change('editRoomName(input: { roomId: 7, name: "Lift-off" })');
  await expect(page.getByRole("heading", { name: "Lift-off" })).toBeVisible();
  await change("addMembersToRoom(input: { roomId: 7, userIds: [7] })");
  const composer = page.getByRole("textbox", { name: "Message" });
  await composer.pressSequentially("Ask @joh");
  await expect(page.getByRole("option", { name: /John/ })).toBeVisible();

  await change("removeMemberFromRoom(input: { roomId: 7, userId: 5 })");
  await expect(page).toHaveURL(/\/$/);
  await expect(page.getByText("This is no longer available")).toBeVisible();
  await expect(inMenu(page, "Lift-off")).toHaveCount(0);
  // Taking Peter back in opens the same room again. The composer locator is resolved anew, so this
  // finds the new field and shows that the unsent text outlived the removal.
  await change("addMembersToRoom(input: { roomId: 7, userIds: [5] })");
  await inMenu(page, "Lift-off").click();
  await expect(composer).toHaveText("Ask @joh");
});

test("a room closes for whoever is taken out of it, and a post that is written there stays", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  // The post can no longer be saved in that room.
  expectedErrors.push(/405/);
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  const { answer } = (await service.as("rosa", "GET", "/loops/12")) as { answer: { loops: object[] } };
  const renamed = { ...answer.loops[0], name: "Offers", members: undefined, admins: undefined };
  await service.as("rosa", "PUT", "/loops/12", renamed);
  await expect(page.getByRole("heading", { name: "Offers", exact: true })).toBeVisible();
  // The post is begun before the removal, so that an editor with unsaved text is open at the
  // moment the room closes.
  await startPost(page, "Half a thought");
  await service.as("rosa", "DELETE", "/loops/12/members/5");
  await expect(page).toHaveURL(/\/$/);
  await expect(page.locator("#postEditTrayBox")).toContainText("Title");
  await expect(page.getByRole("textbox", { name: "Title" })).toHaveValue("Half a thought");
});

/**
 * Reads a post as Tina, apart from the session of the page under test, to tell what the service
 * holds. The casts check nothing: an empty list gives undefined, and the caller fails at the first
 * field it reads.
 */
const stored = async (service: TestService, id: number) => {
  const { answer } = (await service.as("tina", "GET", `/posts/${id}`)) as { answer: { posts: Post[] } };
  return answer.posts[0] as Post;
};

test("a ticket's status outlives the edit of somebody who does not touch it", async ({
  page,
  service,
  signIn,
  elsewhere,
}) => {
  test.slow();
  const tray = (window: Page) => window.locator("#postEditTrayBox");
  // Returns only when the tray has closed, so that reading the post afterwards does not run ahead
  // of the save.
  const publish = async (window: Page) => {
    await window.locator("#postSave").click();
    await expect(tray(window)).toBeHidden();
  };
  await signIn("peter");
  await openApp(page, "/posts/500");
  const tina = await elsewhere("tina");
  await openApp(tina, "/posts/500");
  // Waits until the service holds the new status. Without this Peter's save could arrive before
  // Tina's change, and the round would prove nothing.
  const setStatus = async (status: string) => {
    await tina.getByRole("button", { name: status, exact: true }).click();
    await expect.poll(async () => (await stored(service, 500)).content.form.ticket_status?.value).toBe(status);
  };
  const edit = page.locator("#postEditButton");
  // The status changes at a different moment in each round: in round 0 before the editor opens, in
  // round 1 after the title is typed, in round 2 after the typed title has reached the service.
  // Round 1 must end with "Round 1" and "Assigned" together.
  for (const [round, status] of ["In Review", "Assigned", "Closed"].entries()) {
    if (round === 0) await setStatus(status);
    await edit.click();
    const title = page.getByRole("textbox", { name: "Title" });
    await title.fill(`Round ${round}`);
    // In the last round the edit already waits on the service.
    const isKept = async () => (await service.log("/posts/500")).some(({ body }) => body.includes("Round 2"));
    if (round === 2) await expect.poll(isKept, { timeout: 15_000 }).toBe(true);
    if (round > 0) await setStatus(status);
    await publish(page);
    const { title: name, content } = await stored(service, 500);
    expect([name, content.form.ticket_status?.value]).toEqual([`Round ${round}`, status]);
    await expect(page.locator(".pvCur", { hasText: status })).toBeVisible();
  }
});

test("what others change outlives an edit whose page was loaded anew, and one that was not to replace theirs", async ({
  page,
  service,
  signIn,
}) => {
  test.slow();
  const tray = page.locator("#postEditTrayBox");
  const title = page.getByRole("textbox", { name: "Title" });
  // Sends only the status and the given values, without a title, so Tina's change does not compete
  // with the title that Peter types.
  const change = (values: object) => service.as("tina", "PUT", "/posts/500", { status: "visible", ...values });
  const expectStored = async (name: string, status: string) => {
    await expect(tray).toBeHidden();
    const post = await stored(service, 500);
    expect([post.title, post.content.form.ticket_status?.value]).toEqual([name, status]);
  };
  await signIn("peter");
  await openApp(page, "/posts/500");
  for (const status of ["Assigned", "In Review"]) {
    await page.locator("#postEditButton").click();
    await title.fill(`Now ${status}`);
    await change({ ticket_status: status });
    // The reload throws away what the window held in memory, so a title that is back in the field
    // was kept somewhere that outlasts the page. Saving it must still leave Tina's newer status
    // alone.
    await page.reload();
    await started(page);
    await expect(title).toHaveValue(`Now ${status}`);
    await page.locator("#postSave").click();
    await expectStored(`Now ${status}`, status);
  }

  await page.locator("#postEditButton").click();
  await title.fill("Mine");
  // The service tells what was published meanwhile by whole seconds.
  await service.clock({ advance: 2 });
  await service.as("tina", "PATCH", "/posts/500", { status: "visible", body: "<p>Hers</p>", ticket_status: "Closed" });
  await page.locator("#postSave").click();
  // Turning down the question leaves the editor open with the title in it, and Tina's version
  // stays published.
  await page.getByRole("button", { name: "Cancel", exact: true }).click();
  // The quotes are part of the search: they match a whole JSON string "Mine", not a longer text
  // that contains the word.
  const edits = async () => (await service.log("/posts/500")).filter(({ body }) => body.includes('"Mine"')).length;
  await expect.poll(edits, { timeout: 15_000 }).toBe(1);
  await page.locator("#postEditClose").click();
  await page.locator("#postEditButton").click();
  await expect(page.locator("#editFieldsBox .jodit-wysiwyg").first()).toHaveText("Hers");
  // After reopening, the editor shows Tina's body beside Peter's title. Publishing asks again, and
  // agreeing this time yields "Mine" with her status "Closed".
  await page.locator("#postSave").click();
  await page.getByRole("button", { name: "Publish", exact: true }).last().click();
  await expectStored("Mine", "Closed");
});

test("an edit that was left at another device is not published from this one", async ({
  page,
  service,
  elsewhere,
  signIn,
}) => {
  test.slow();
  await signIn("alan");
  const other = await elsewhere("alan");
  const body = (window: Page) => window.locator("#editFieldsBox .jodit-wysiwyg").first();
  // Both windows open the editor before either changes anything, so they start from the same
  // version. Waiting for text in the body keeps the later fill from coming before the editor has
  // its content.
  for (const window of [page, other]) {
    await openApp(window, "/posts/345");
    await window.locator("#postEditButton").click();
    await expect(body(window)).not.toBeEmpty({ timeout: 15_000 });
  }
  // Read before the other device types, as the measure for the body at the end.
  const whole = (await stored(service, 345)).content.form.body?.value;
  await body(other).fill("Half a sent");
  await other.locator("#postEditClose").click();
  // The unfinished sentence must have reached the service first, or this device would have nothing
  // to be warned about.
  await expect.poll(async () => JSON.stringify(await service.log("/posts/345"))).toContain("Half a sent");

  await page.getByRole("textbox", { name: "Title" }).fill("New title");
  await page.locator("#postSave").click();
  await expect(page.locator("#confirmMsg")).toContainText("published meanwhile");
  // While the question is open nothing is published yet, so the old title still stands.
  expect((await stored(service, 345)).title).toBe("Quarterly report");
  await page.locator("#confirmMsg").getByRole("button", { name: "Publish" }).click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  const { title, content } = await stored(service, 345);
  // The new title goes out with the body as it was before "Half a sent", which stays unpublished.
  expect([title, content.form.body?.value]).toEqual(["New title", whole]);
});

test("an event stays on the day to which somebody else has moved it", async ({ page, service, signIn }) => {
  test.slow();
  await signIn("alan");
  await openApp(page, "/posts/12102");
  const title = page.getByRole("textbox", { name: "Title" });
  const edit = page.locator("#postEditButton");
  await edit.click();
  await title.fill("Another name");
  await page.locator("#postEditClose").click();
  // Closing the tray leaves the edit unpublished but sends it to the service. The wait makes sure
  // that it is older than Sue's change.
  await expect.poll(async () => JSON.stringify(await service.log("/posts/12102"))).toContain("Another name");
  await edit.click();
  await expect(title).toHaveValue("Another name");

  const times = (await stored(service, 12102)).content.form.event_datetime?.value as EventTimes;
  // The times are strings of seconds, and 86,400 seconds are one day: "1700000000" becomes
  // "1700086400".
  const later = (seconds: string) => String(Number(seconds) + 86_400);
  const { start_datetime, end_datetime } = times;
  const moved = { ...times, start_datetime: later(start_datetime), end_datetime: later(end_datetime) };
  // Rounds down to whole minutes, so 1700086425 and 1700086380 both give 28334773 and count as the
  // same start.
  const startOf = (value: unknown) => Math.floor(Number((value as EventTimes).start_datetime) / 60);
  await service.clock({ advance: 2 });
  const sent = { status: "visible", event_datetime: JSON.stringify(moved) };
  await service.as("sue", "PATCH", "/posts/12102", sent);
  await page.locator("#postSave").click();
  await page.locator("#confirmMsg").getByRole("button", { name: "Publish" }).click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  const post = await stored(service, 12102);
  // The editor counts whole minutes.
  expect([post.title, startOf(post.content.form.event_datetime?.value)]).toEqual(["Another name", startOf(moved)]);
});

test("two members save different values of the same member's page", async ({ page, service, signIn, elsewhere }) => {
  test.slow();
  await signIn("peter");
  const sue = await elsewhere("sue");
  const field = (window: Page, name: string) => window.locator("#editFieldsBox").getByLabel(name);
  const openPage = (window: Page) => window.getByRole("button", { name: "Edit profile", exact: true }).click();
  // The wait for the load event is set up before the click, because a page that loads quickly
  // would otherwise be missed and the wait would run into its limit.
  const save = async (window: Page, name: string, value: string) => {
    await field(window, name).fill(value);
    const loaded = window.waitForEvent("load");
    await window.locator("#postSave").click();
    await loaded;
    await started(window);
  };
  for (const window of [page, sue]) await openApp(window, "/members/5/profiles");
  // In rounds 0 and 2 both editors are open before either saves. The number in each value tells a
  // round's result from what the round before left, so a save without effect is noticed.
  for (const round of [0, 1, 2]) {
    // In the second round Sue opens the editor on a page that is older than Peter's change.
    if (round !== 1) await openPage(sue);
    await openPage(page);
    await save(page, "Job title", `Job ${round}`);
    if (round === 1) await openPage(sue);
    await save(sue, "City", `City ${round}`);
    // The profile of member 5 is read back as post 10005.
    const { form } = (await stored(service, 10_005)).content as { form: Record<string, { value: unknown }> };
    expect([form.job_title?.value, form.city?.value]).toEqual([`Job ${round}`, `City ${round}`]);
  }
});

test("a list that is open while the line is cut shows what was published meanwhile", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/WebSocket connection to .* failed|WebSocket is already in CLOSING/);
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  const row = (title: string) => page.locator(".postListItem", { hasText: title });
  // The post is made strictly between cutting and restoring the line, so the list can only learn
  // of it by catching up.
  const publishWhileCut = async (title: string) => {
    await service.socket({ down: true });
    const post = { loop_id: 12, form_id: 1, folder_id: 1201, title, status: "visible" };
    await service.as("ann", "POST", "/posts", post);
    await service.socket({ down: false });
  };
  await publishWhileCut("News from the tunnel");
  await expect(row("News from the tunnel")).toBeVisible({ timeout: 15_000 });

  // Who reads on below keeps the place, and is told.
  await page.locator(".postListItem").last().scrollIntoViewIfNeeded();
  await publishWhileCut("News from the cellar");
  const notice = page.locator("#postListUpdates");
  await expect(notice).toBeVisible({ timeout: 15_000 });
  // Checked after the notice is visible, since before that the row would be absent simply because
  // no news had arrived.
  await expect(row("News from the cellar")).toHaveCount(0);
  await notice.click();
  await expect(row("News from the cellar")).toBeVisible();
});

/** Makes the page's real-time connection wait for the function that this gives. */
async function holdSocket(page: Page) {
  const sockets: WebSocketRoute[] = [];
  // Playwright passes nothing on from a routed socket until it is connected to the server. Sockets
  // opened before this call are not routed, so it has to come before the page is loaded.
  await page.routeWebSocket(/socket\.io/, (socket) => {
    sockets.push(socket);
  });
  // Waits for the page to open its one socket before connecting it, so a caller may run ahead of
  // the page.
  return async () => {
    await expect.poll(() => sockets.length, { timeout: 15_000 }).toBe(1);
    sockets[0]?.connectToServer();
  };
}

test("a comment from before a late connection is announced on the open post", async ({ page, service, signIn }) => {
  const connect = await holdSocket(page);
  await signIn("peter");
  await page.goto("/posts/345");
  // An enabled button shows that the post is up. The comment made next therefore falls between
  // loading and connecting.
  await expect(page.locator("#commentSave")).toBeEnabled({ timeout: 15_000 });
  await service.as("ann", "POST", "/posts/345/comments", { body: "Just so", status: "visible" });
  await connect();
  await expect(page.getByRole("button", { name: "1 new comment" })).toBeVisible({ timeout: 15_000 });
});

test("who is taken out of a room before a late connection leaves it", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  // The room's list can no longer be had.
  expectedErrors.push(/40[35]/);
  const connect = await holdSocket(page);
  await signIn("peter");
  await page.goto("/loops/12/posts");
  // The list must be on screen first, so that the room was still open to Peter when the page read
  // it.
  await expect(page.locator(".postListItem").first()).toBeVisible({ timeout: 15_000 });
  await service.as("rosa", "DELETE", "/loops/12/members/5");
  await connect();
  await expect(page.getByText("This is no longer available")).toBeVisible({ timeout: 15_000 });
  await expect(page).toHaveURL(/\/$/);
});
