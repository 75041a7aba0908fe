/*
 * Checks the app's live connection: that it registers, comes back after a loss, and turns the
 * service's events into requests, menu changes and notices. A helper records connections and
 * outgoing events from the browser's side, while the service pushes events or acts for other
 * members. It has to listen before the app opens, and the tests wait for the first registration
 * before they count anything further.
 */
import type { Page } from "@playwright/test";
import { expect, openApp, test } from "./harness.ts";

/** The page's real-time connections, and what it sends over them: event and payload. */
function watchSocket(page: Page) {
  // Both arrays are filled for as long as the page lives. The caller holds the same arrays, so a
  // poll on them sees later entries.
  const addresses: URL[] = [];
  const sent: unknown[][] = [];
  page.on("websocket", (socket) => {
    const address = new URL(socket.url());
    if (!address.pathname.startsWith("/socket.io/")) return;
    addresses.push(address);
    socket.on("framesent", ({ payload }) => {
      // In the Socket.IO protocol an event's frame begins with 42, followed by a JSON array:
      // 42["register",{}] becomes ["register", {}]. Pings and the opening handshake do not match
      // and give no event.
      const [, event] = /^42(\[.*)/.exec(String(payload)) ?? [];
      if (event) sent.push(JSON.parse(event));
    });
  });
  return { addresses, sent };
}

/**
 * Rooms have the key "l" and their id, so room 7 is "l7".
 */
const row = (page: Page, key: string) => page.locator(`#navView [data-key="${key}"]`);

test("the service knows who is there, also after the connection was lost", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/WebSocket connection to .* failed/);
  const { addresses, sent } = watchSocket(page);
  await signIn("peter");
  await openApp(page, "/");
  const register = [
    "register",
    { user_avatar_src: "pics/members/5.png", display_user_name: "Peter Plain", isMobile: false },
  ];
  await expect.poll(() => sent).toEqual([register]);
  expect(addresses).toHaveLength(1);
  const keys = await page.evaluate(() => [localStorage.shared_key, localStorage.session_key]);
  // The keys kept at sign-in have to travel in the address of the connection, under the same
  // names.
  expect(["shared_key", "session_key"].map((name) => addresses[0]?.searchParams.get(name))).toEqual(keys);

  await service.socket({ down: true });
  // A failed try counts as a connection here too, so a second address shows that the app is trying
  // again.
  await expect.poll(() => addresses.length).toBeGreaterThan(1);
  const unread = row(page, "l21").locator(".unreadCountBubble");
  const before = Number(await unread.textContent());
  // Sent while the socket is down, so no event can bring it; the count has to be caught up after
  // the connection returns.
  await service.as("ann", "POST", "/posts/21/chat.json", { body: "Are you there?" });
  await service.socket({ down: false });
  // The client waits between its tries, so this gets more time. The app must register a second
  // time, as the new connection knows nothing of the first.
  await expect.poll(() => sent, { timeout: 15_000 }).toEqual([register, register]);
  // Messages that came meanwhile count as well.
  await expect(unread).toHaveText(String(before + 1));
});

test("an app without a socket server works without one", async ({ page, service, signIn }) => {
  await service.reset({ settings: { realtime_server: null } });
  const { addresses } = watchSocket(page);
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await expect(row(page, "l12")).toBeVisible();
  // That no connection comes can't be waited for, so the app gets half a second after its menu is
  // drawn.
  await page.waitForTimeout(500);
  expect(addresses).toEqual([]);
});

test("rooms come and go in the menu, with those who are in them", async ({ page, service, signIn, expectedErrors }) => {
  const { sent } = watchSocket(page);
  await signIn("peter");
  await openApp(page, "/");
  await expect.poll(() => sent).toHaveLength(1);
  await service.as("ann", "DELETE", "/members/5/chat/7.json");
  await service.as("ann", "PUT", "/members/7/chat.json", { members: [5] });
  await expect(row(page, "l7")).toContainText("Launch");
  const change = (action: string) => ["membershipChanged", { action, roomId: 7, userId: 5 }];
  // The first entry is the registration. Each change has to be told once, in the order in which it
  // happened.
  expect(sent.slice(1)).toEqual([change("left_room"), change("joined_room")]);

  const dot = row(page, "l7").locator(".presenceBubble");
  const tell = (event: string, payload?: object | null) => service.socket({ to: 5, event, payload });
  // The id of the socket tells apart two devices of the same member, and the room comes as a text
  // here.
  const ann = (current_socket_id: string) => ({ user_id: 12, current_socket_id, loop_id: "7" });
  await tell("online_checkin", ann("phone"));
  await tell("online_checkin", ann("desk"));
  // Phone and desk are both checked in; without the phone the desk remains, so the dot must stay.
  await tell("user_logged_off", ann("phone"));
  await expect(dot).toBeVisible();

  // An event that cannot be read does not stop the next ones.
  expectedErrors.push(/null/);
  await tell("user_logged_off", null);
  // The last device leaves, and the dot goes with it. This also shows that the event before, which
  // had no payload, did not stop the listener.
  await tell("user_logged_off", ann("desk"));
  await expect(dot).toHaveCount(0);
});

test("each event asks for what it is about, and for nothing else", async ({ page, service, signIn }) => {
  const { sent } = watchSocket(page);
  await signIn("peter");
  await openApp(page, "/");
  await expect.poll(() => sent).toHaveLength(1);
  // The page asks for the menu when it starts, and last of all when it is connected.
  await expect.poll(() => service.log("/menu.json")).toHaveLength(2);
  const counts = "/tracking_read_posts.json?notification_reason=fetch_all";
  for (const [event, payload, asked] of [
    ["userSettingsUpdated", {}, ["/member_settings.json"]],
    ["menuInfoUpdated", {}, [counts, "/menu.json"]],
    ["roomMemberChange", { room_change_action: "painted" }, ["/loops"]],
    [
      "pluginUpdateRequest",
      { room_change_action: "plugins_update" },
      ["/loops", "/plugins.json?client=1", counts, "/menu.json"],
    ],
    [
      "notificationUpdateCount",
      { notification_reason: "new_comment", room_id: 12 },
      ["/loops/12/tracking_read_posts/1.json?notification_reason=new_comment"],
    ],
  ] as const) {
    // Marks where the log stands, so that requests from the start or an earlier event are not
    // counted for this one.
    const before = (await service.questions()).length;
    await service.socket({ to: 5, event, payload });
    const news = async () => (await service.questions()).slice(before).map(({ address }) => address);
    // Requests may go out in any order, so both sides are sorted. Comparing whole lists also
    // catches a request too many.
    await expect.poll(async () => (await news()).sort()).toEqual([...asked].sort());
  }
  for (const event of ["setRoomPermissionsNeeded", "checkOnlineStatusImproved"]) await service.socket({ to: 5, event });
  await expect
    .poll(() => sent.slice(1))
    .toEqual([
      ["setRoomPermissions", {}],
      ["checkOnlineStatusImproved", {}],
    ]);
});

test("a message in another room is announced, and leads there", async ({ page, service, signIn }) => {
  // Runs before the page's own scripts, so the app finds the recorder where it looks for the
  // browser's `Notification`.
  await page.addInitScript(() => {
    const shown: Notification[] = [];
    class Recorder {
      static permission = "granted";
      onclick?: () => void;
      close(): void {}
      constructor(
        readonly title: string,
        readonly options: object,
      ) {
        shown.push(this as never);
      }
    }
    Object.assign(window, { Notification: Recorder, shown });
  });
  // The round trip through JSON drops the click handler and leaves the title and options, which
  // can be compared.
  const notices = () => page.evaluate(() => JSON.parse(JSON.stringify((window as never as { shown: [] }).shown)));
  const { sent } = watchSocket(page);
  await signIn("peter");
  await openApp(page, "/");
  await expect.poll(() => sent).toHaveLength(1);
  const say = (user: string, body: string) => service.as(user, "POST", "/posts/7/chat.json", { body });
  // His own message, sent from elsewhere, must not be announced: the list below has Ann's alone.
  await say("peter", "<p>From my phone</p>");
  await say("ann", "<p>Are you <b>ready</b>?</p><p>Go!</p>");
  const picture = expect.stringMatching(/^http.*\/cdn\/pics\/members\/12\.png$/);
  // The markup becomes plain text: the bold tag vanishes, and the border between the two
  // paragraphs becomes a line break.
  const options = { body: "Are you ready?\nGo!", icon: picture, data: { url: "/rooms/7/chat" } };
  await expect.poll(notices).toEqual([{ title: "Ann Lee via Launch:", options }]);

  await page.evaluate(() => (window as never as { shown: { onclick(): void }[] }).shown[0]?.onclick());
  await expect(page).toHaveURL("/rooms/7/chat");
  // A message in the open room is read as it comes, and not announced.
  await say("ann", "<p>Seen?</p>");
  const lastMessage = () => page.evaluate(() => ZELTO.store.getState().websocket.msg);
  // The message has to have arrived before the notices are counted, or the count would prove
  // nothing.
  await expect.poll(lastMessage).toMatchObject({ body: "<p>Seen?</p>" });
  expect(await notices()).toHaveLength(1);
});
