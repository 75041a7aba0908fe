/*
 * Plays out conversations in the chat: opening, paging back, printing, sending, losing the
 * connection, opening attachments and dropping files. Most tests open a room and wait for its
 * newest message, then compare the messages in the page and the scroll position with what the
 * service was told to do. Rules of the service hold or refuse single GraphQL operations, and
 * routes in the browser hold back answers or sockets, which fixes the order in which things
 * arrive. Rooms are used for their content: 4 is the long one, and 21 begins with six messages.
 */
import type { Page, WebSocketRoute } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, test } from "./harness.ts";

const list = (page: Page) => page.getByRole("log");
const messages = (page: Page) => page.locator(".chat-message");
/**
 * A group is a run of messages from one sender under a single heading.
 */
const groups = (page: Page) => page.locator(".chat-message-group");
const composer = (page: Page) => page.locator(".jodit-wysiwyg[aria-label=Message]");
const more = (page: Page) => page.getByRole("button", { name: "Fetch More" });

/**
 * The text colour of a member's own message until the service has answered; afterwards it is the
 * dark one below.
 */
const grey = "rgb(127, 128, 153)";
const dark = "rgb(60, 62, 90)";

/** How far the list can still be scrolled down. */
const toEnd = (page: Page) =>
  list(page).evaluate((element) => Math.round(element.scrollHeight - element.scrollTop - element.clientHeight));

/** Opens a room and waits for its newest messages. */
async function openRoom(page: Page, room: number): Promise<void> {
  await openApp(page, `/rooms/${room}/chat`);
  // Allows far more than the usual wait, as the first messages need the app, the chat's code and
  // the answer.
  await expect(messages(page).last()).toBeVisible({ timeout: 20_000 });
}

/** The height of all messages, with those that are too far away to be in the page. */
const heightOf = (page: Page) => list(page).evaluate((element) => element.scrollHeight);

test.beforeEach(async ({ signIn }) => signIn("peter"));

test("a long conversation opens at its end and is paged back without moving", async ({ page, service }) => {
  // Counts the requests that mark the chat as read; the log holds all other GraphQL requests too.
  const marks = async () => (await service.log("/graphql")).filter(({ body }) => body.includes("MarkAllChat")).length;
  await openRoom(page, 4);
  await expect(messages(page).last()).toContainText("Great, I will tell the night shift.");
  expect(await toEnd(page)).toBe(0);
  await expect(page).toHaveTitle("Big talk - Acme");
  await expect.poll(marks).toBe(1);

  // Near the top the next page is fetched without a press of the button.
  await service.rule({ path: "/graphql", operation: "GetChatMessages", hold: "older" });
  await list(page).evaluate((element) => element.scrollTo(0, 0));
  await expect(page.getByAltText("Loading")).toBeVisible();
  // Marks one message in the page itself. Its index changes as soon as older messages are put
  // before it, but the attribute stays with it.
  await messages(page)
    .nth(3)
    .evaluate((element) => element.setAttribute("data-seen", ""));
  const seen = page.locator("[data-seen]");
  const place = (await seen.boundingBox())?.y;
  const height = await heightOf(page);
  await service.release("older");
  // The page of older messages has arrived once the list is clearly higher; 1000 pixels are more
  // than small shifts of layout could add.
  await expect.poll(() => heightOf(page)).toBeGreaterThan(height + 1000);
  // The marked message may move by less than half a pixel on the screen, although much was added
  // above it.
  expect((await seen.boundingBox())?.y).toBeCloseTo(place ?? 0, 0);

  // An event instead of a real click, because a click would first scroll to the button, and
  // scrolling near the top fetches by itself.
  await more(page).dispatchEvent("click");
  await expect(page.getByText("~ Showing All Messages ~")).toBeAttached();
  // Paging back must not mark the chat as read again.
  expect(await marks()).toBe(1);
});

test("a printed chat is what was said, all that is loaded of it", async ({ page }) => {
  const loaded = 50;
  await openRoom(page, 4);
  // Only the messages near the visible part are in the page, so fewer than the fifty that are
  // loaded.
  expect(await messages(page).count()).toBeLessThan(loaded);

  // Emulating the print medium changes the styles only; the event that makes the app draw every
  // message has to be sent by hand.
  await page.evaluate(() => dispatchEvent(new Event("beforeprint")));
  await page.emulateMedia({ media: "print" });
  await expect(messages(page)).toHaveCount(loaded);
  const places = await messages(page).evaluateAll((all) => all.map((each) => each.getBoundingClientRect().top));
  // The sorted copy equals the original only if the messages stand one below the other in their
  // order.
  expect(places).toEqual(places.toSorted((one, other) => one - other));
  await expect(list(page)).toHaveCSS("overflow", "visible");
  await expect(composer(page)).toBeHidden();

  await page.emulateMedia({ media: "screen" });
  await page.evaluate(() => dispatchEvent(new Event("afterprint")));
  await expect.poll(() => messages(page).count()).toBeLessThan(loaded);
  expect(await toEnd(page)).toBe(0);
});

test("a chat that is left before its messages came stays unread", async ({ page, service }) => {
  const marks = async () => (await service.log("/graphql")).filter(({ body }) => body.includes("MarkAllChat")).length;
  await openRoom(page, 9);
  // Opening this room gives the one mark that the test compares with at the end.
  await expect.poll(marks).toBe(1);
  // The browser holds the answer, not the service: the chat stays in the page only for a moment after it was left.
  const held: (() => void)[] = [];
  await page.route("**/graphql", async (route) => {
    // All other operations pass, so a mark would still reach the log if the app sent one.
    if (!route.request().postData()?.includes("query GetChatMessages")) return route.fallback();
    // The answer is fetched at once and only its delivery waits, so the service has long finished
    // when the chat is left.
    const response = await route.fetch();
    await new Promise<void>((resolve) => held.push(resolve));
    return route.fulfill({ response });
  });
  await navigate(page, "/rooms/21/chat");
  // Leaves only when the answer is known to be held; otherwise the chat might not have asked yet.
  await expect.poll(() => held.length).toBe(1);
  await navigate(page, "/");
  held[0]?.();
  // That nothing happens can't be waited for, so the app gets a fixed time in which a wrong mark
  // would show.
  await page.waitForTimeout(700);
  expect(await marks()).toBe(1);
});

test("messages that somebody sends in a row show the name once", async ({ page }) => {
  await openRoom(page, 9);
  await expect(more(page)).toHaveCount(0);
  await expect(page.getByText("~ Showing All Messages ~")).toHaveCount(0);
  // Counted from the end, so that the groups before it don't matter.
  const last = groups(page).nth(-5);
  await expect(last).toContainText("Ann Lee");
  // The array demands exactly these two messages, in this order, in the one group.
  await expect(last.locator(".chat-message")).toHaveText([
    "I have the results of the survey.",
    /Most of you want the meeting in the morning\.$/,
  ]);
  await expect(last.locator(".message-time")).toHaveText(/^\d+:\d\d[AP]M$/);
  await expect(last.getByRole("heading")).toHaveText(/^Ann Lee\( (Today|Yesterday) at \d+:\d\d [AP]M \)$/);
});

test("everybody's new messages show once, whoever answers first", async ({ page, service }) => {
  const sendAs = (user: string, body: string) => service.as(user, "POST", "/posts/21/chat.json", { body });
  await openRoom(page, 21);
  await sendAs("ann", "<p>Twelve it is.</p>");
  await expect(messages(page).last()).toHaveText("Twelve it is.");
  expect(await toEnd(page)).toBe(0);

  // The member's own message comes back twice, as the answer and as an echo to everybody, so both
  // orders are tried.
  for (const order of ["before", "after"] as const) {
    await service.echo(order);
    await service.rule({ path: "/graphql", operation: "SendChatMessage", hold: "answer" });
    const text = `The echo comes ${order} the answer`;
    await composer(page).fill(text);
    await composer(page).press("Enter");
    const own = messages(page).filter({ hasText: text });
    await expect(own).toHaveCSS("color", grey);
    // Messages of others show before the answer to the member's own.
    await sendAs("ann", `<p>Meanwhile ${order}</p>`);
    await expect(messages(page).filter({ hasText: `Meanwhile ${order}` })).toBeVisible();
    await service.release("answer");
    await expect(own).toHaveCSS("color", dark);
    // Leaves time for a second copy to appear before the count is checked.
    await page.waitForTimeout(300);
    await expect(own).toHaveCount(1);
  }
  // 6 from the start, 1 from Ann, and 2 in each of the two rounds make 11.
  await expect(messages(page)).toHaveCount(11);
});

test("what was written while the connection was gone is there when it is back", async ({ page, service }) => {
  const sockets: WebSocketRoute[] = [];
  let comeBack = () => {};
  const back = new Promise<void>((resolve) => {
    comeBack = resolve;
  });
  await page.routeWebSocket("**/graphql", async (socket) => {
    sockets.push(socket);
    // The first connection goes through at once; every later one waits until the test lets it.
    if (sockets.length > 1) await back;
    socket.connectToServer();
  });
  await openRoom(page, 21);
  await expect.poll(() => sockets.length).toBe(1);
  await sockets[0]?.close({ code: 1012 });
  await service.as("ann", "POST", "/posts/21/chat.json", { body: "<p>Can you hear me?</p>" });
  // The new message is stored but can't arrive, so the page still has the first six.
  await expect(messages(page)).toHaveCount(6);
  comeBack();
  // A longer wait, as the app may take a while before it tries to connect again.
  await expect(messages(page).last()).toContainText("Can you hear me?", { timeout: 20_000 });
  await expect(messages(page)).toHaveCount(7);
});

test("what was written while the chat opened is there as soon as it is open", async ({ page, service }) => {
  let connect = () => {};
  const isTime = new Promise<void>((resolve) => {
    connect = resolve;
  });
  let isHearing = false;
  await page.routeWebSocket("**/graphql", async (socket) => {
    await isTime;
    const server = socket.connectToServer();
    // With a handler set, messages from the page are no longer passed on by themselves, so each
    // has to be sent to the server here.
    socket.onMessage((message) => {
      server.send(message);
      // Stays true once the page's subscription to new messages has gone out to the server.
      isHearing ||= String(message).includes("ChatMessageSent");
    });
  });
  const question = { path: "/graphql", operation: "GetChatMessages" };
  await service.rule({ ...question, stored: true, hold: "page" });
  await openApp(page, "/rooms/21/chat");
  await expect
    .poll(async () => (await service.log("/graphql")).some(({ body }) => body?.includes("GetChatMessages")))
    .toBe(true);
  await service.as("ann", "POST", "/posts/21/chat.json", { body: "<p>Are you there?</p>" });
  connect();
  await expect.poll(() => isHearing).toBe(true);
  // The held messages come last, when the subscription already runs, and must not hide the new
  // one.
  await service.release("page");
  await expect(messages(page).last()).toHaveText("Are you there?");
  await expect(messages(page)).toHaveCount(7);
});

test.describe("a message that the service refuses", () => {
  test.use({ expectedErrors: [/500/] });

  test("goes back to where it was written", async ({ page, service }) => {
    await openRoom(page, 21);
    await service.rule({ path: "/graphql", operation: "SendChatMessage", status: 500, json: {} });
    await composer(page).fill("Do not lose me");
    await composer(page).press("Enter");
    await expect(toast(page)).toContainText("Something went wrong");
    await expect(composer(page)).toHaveText("Do not lose me");
    // Still six: the refused message is out of the list and back in the box, so it can be sent
    // again.
    await expect(messages(page)).toHaveCount(6);
  });
});

test.describe("without an answer", () => {
  test.use({ expectedErrors: [/500/] });

  test("the conversation says so, and is asked for again when the app comes back", async ({ page, service }) => {
    await service.rule({ path: "/graphql", operation: "GetChatMessages", status: 500, json: {} });
    await openApp(page, "/rooms/4/chat");
    await expect(page.getByRole("alert").filter({ hasText: "Error Loading Chat messages" })).toBeVisible();
    await page.evaluate(() => document.dispatchEvent(new Event("resume")));
    await expect(messages(page).last()).toBeVisible();

    // Set anew for the second half: this time the older messages are refused, not the first ones.
    await service.rule({ path: "/graphql", operation: "GetChatMessages", status: 500, json: {} });
    await list(page).evaluate((element) => element.scrollTo(0, 0));
    // One refusal is from opening the room and one from scrolling up, so the second has happened
    // once there are two.
    await expect
      .poll(async () => (await service.log("/graphql")).filter(({ status }) => status === 500).length)
      .toBe(2);
    const height = await heightOf(page);
    // After a failed fetch the button must still bring the older messages.
    await more(page).dispatchEvent("click");
    await expect.poll(() => heightOf(page)).toBeGreaterThan(height + 1000);
  });
});

test("links say where they lead, and nothing that a message brings along runs", async ({ page, context }) => {
  const alerts: string[] = [];
  // Any script that a message managed to run would show itself by a dialog. With a listener set,
  // each dialog must be answered, or the page would hang.
  page.on("dialog", (dialog) => {
    alerts.push(dialog.message());
    return dialog.dismiss();
  });
  // Set on the context, so that it also answers for the tab opened further down and nothing goes
  // out to these sites.
  await context.route(/youtube|vimeo|example\.com/, (route) => route.fulfill({ body: "" }));
  await openRoom(page, 4);
  await expect(messages(page).filter({ hasText: "Please read" })).toContainText("quarterly sales plan");
  await expect(messages(page).filter({ hasText: "The rules are on" })).toContainText(
    "The rules are on https://www.example.com/rules, second page.",
  );
  const films = messages(page).filter({ hasText: "Two films" });
  await expect(films.locator("iframe")).toHaveCount(2);
  const code = messages(page).filter({ hasText: "curl" });
  await expect(code).toContainText("curl https://www.example.com/status");
  // Inside code an address stays plain text and becomes neither a link nor a film.
  await expect(code.locator("a, iframe")).toHaveCount(0);
  // Found by what is left of it: the time and the word "more", with nothing else around them.
  const hostile = messages(page).filter({ hasText: /^\s*\d+:\d\d[AP]M\s*more$/ });
  await expect(hostile).toBeVisible();
  await expect(hostile.locator("[onerror], [href], iframe")).toHaveCount(0);
  expect(alerts).toEqual([]);

  // Begins to listen before the click, as the tab could otherwise open unnoticed.
  const opened = context.waitForEvent("page");
  await page.getByRole("link", { name: "https://www.example.com/rules" }).click();
  await expect(await opened).toHaveURL("https://www.example.com/rules");

  // A mark on the window is lost when a page is loaded anew, so finding it later proves that the
  // link was followed inside the app.
  await page.evaluate(() => Object.assign(window, { isSamePage: true }));
  await page.getByRole("link", { name: "Sales <North>", exact: true }).click();
  await expect(page).toHaveURL(/\/rooms\/12\/chat$/);
  expect(await page.evaluate(() => "isSamePage" in window)).toBe(true);
});

test("pictures, films and files can be opened", async ({ page, context }) => {
  await openRoom(page, 21);
  await expectAccessible(page);
  const file = messages(page).filter({ hasText: "Menu.pdf" });
  await expect(file).toContainText("48 KB");
  await expect(file).toContainText("pdf");
  await expect(messages(page).filter({ hasText: "kitchen.mp4" }).getByRole("button")).toBeVisible();
  const picture = messages(page).locator("img");
  await expect(picture).toHaveCount(1);
  // The frame round the picture has a fixed height, so the list need not move when the picture
  // loads.
  expect((await picture.locator("..").boundingBox())?.height).toBe(120);

  const addresses: string[] = [];
  // Collects each tab that opens, which is how the test tells that the file and the picture were
  // opened.
  context.on("page", (opened) => addresses.push(opened.url()));
  await file.getByText("Menu.pdf").click();
  await file.getByRole("button", { name: "Click to download: Menu.pdf" }).click();
  await expect.poll(() => addresses).toHaveLength(1);
  await picture.click();
  await expect.poll(() => addresses).toHaveLength(2);
});

test("files can be dropped anywhere", async ({ page }) => {
  await openRoom(page, 21);
  const notice = page.getByText("Drop files anywhere");
  // Made in the page and kept as a handle, because a DataTransfer can't be passed in from the
  // test.
  const files = await page.evaluateHandle(() => {
    const transfer = new DataTransfer();
    transfer.items.add(new File(["a"], "a.txt"));
    return transfer;
  });
  // The layer isn't there yet. A locator looks for its element only when it is used, after the
  // first dragenter has brought the layer up.
  const [message, layer] = [messages(page).first(), notice.locator("..")];
  await message.dispatchEvent("dragenter", { dataTransfer: files });
  await layer.dispatchEvent("dragenter", { dataTransfer: files });
  // A browser reports entering the new element before leaving the old one. This leave must not
  // remove the notice, as the files are still over the layer.
  await message.dispatchEvent("dragleave", { dataTransfer: files });
  await expect(notice).toBeVisible();
  await layer.dispatchEvent("dragleave", { dataTransfer: files });
  await expect(notice).toHaveCount(0);

  // The files leave the window again before the layer is there to hear of it.
  await message.dispatchEvent("dragenter", { dataTransfer: files });
  await message.dispatchEvent("dragleave", { dataTransfer: files });
  await expect(notice).toHaveCount(0);
  await message.dispatchEvent("dragenter", { dataTransfer: files });
  await expect(notice).toBeVisible();
  // While files are dragged there are no mouse moves, so a move tells that the drag is over even
  // though no leave was reported.
  await page.mouse.move(20, 20);
  await page.mouse.move(30, 30);
  await expect(notice).toHaveCount(0);
});

for (const isClicked of [true, false]) {
  test(`the end stays in view while somebody writes${isClicked ? " into the box that was clicked" : ""}`, async ({
    page,
  }) => {
    await openRoom(page, 9);
    const text = page.locator(".jodit-wysiwyg[aria-label=Message]");
    // The editor takes the focus by itself when it is ready; typing before that would lose
    // letters.
    await expect(text).toBeFocused({ timeout: 20_000 });
    if (isClicked) await text.click();
    await page.keyboard.type("hello");
    await page.keyboard.press("Enter");
    await expect(messages(page).last()).toHaveText(/hello$/);
    // Every new line makes the box higher and the list lower, so the end must be brought back into
    // view each time.
    for (let line = 0; line < 12; line++) {
      await page.keyboard.type("some words");
      await page.keyboard.press("Shift+Enter");
      await expect.poll(() => toEnd(page)).toBe(0);
    }
    // The block of code begins a moment after the key.
    await page.keyboard.type("```");
    await expect(text.locator("pre")).toBeVisible();
    await page.waitForTimeout(200);
    expect(await toEnd(page)).toBe(0);

    const { x = 0, y = 0 } = (await list(page).boundingBox()) ?? {};
    await page.mouse.move(x + 100, y + 50);
    // Scrolls up by hand; from then on the list must keep its place instead of following the end.
    await page.mouse.wheel(0, -200);
    await expect.poll(() => toEnd(page)).toBeGreaterThan(100);
    const top = () => list(page).evaluate((element) => element.scrollTop);
    const place = await top();
    await page.keyboard.type("more");
    await page.keyboard.press("Shift+Enter");
    await page.waitForTimeout(200);
    // The box has grown by a line, but the member who reads further up is not moved.
    expect(await top()).toBe(place);
  });
}

test("another room starts anew, and shows who is there", async ({ page, service }) => {
  await openRoom(page, 4);
  await service.rule({ path: "/graphql", operation: "GetChatMessages", hold: "messages" });
  await navigate(page, "/rooms/9/chat");
  await expect(page.getByAltText("Loading")).toBeVisible();
  // While the new room's messages are held, none of the old room's may be left in the page.
  await expect(messages(page)).toHaveCount(0);
  await service.release("messages");
  await expect(messages(page).last()).toHaveText("Good.");

  // The dot is the span right after the picture, in the latest group that shows this name.
  const dotOf = (name: string) => groups(page).filter({ hasText: name }).last().locator("img + span");
  await expect(dotOf("Peter Plain")).toHaveCSS("background-color", "rgb(39, 197, 39)");
  for (const [type, colour] of [
    ["checkIn", "rgb(39, 197, 39)"],
    ["checkOut", "rgb(162, 160, 160)"],
  ]) {
    // Sent for member 12, who is Ann; each kind of notice must change her dot to its own colour.
    await service.publish("userOnlineNotification", { userId: 12 }, { type, id: 12, timestamp: 1 });
    await expect(dotOf("Ann Lee")).toHaveCSS("background-color", colour ?? "");
  }
  // Peter's dot stays green, so the notices have changed only the member they were about.
  await expect(dotOf("Peter Plain")).toHaveCSS("background-color", "rgb(39, 197, 39)");
});
