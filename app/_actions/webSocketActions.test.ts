// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { flags } from "app/_helpers/y/platform";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import type { ChatSocketMessage } from "app/types/socket";
import jQuery from "jquery";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { appNotificationReceived, chatMsgReceived, scormCompleted } from "./webSocketActions";

// Vitest lifts this above the imports, so the actions under test get the mocks as well and no test
// reaches the network.
vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));

/**
 * The rooms that the stub of ZELTO.loops knows. Room 8 bears the author's name, room 9 holds an
 * entity, and room 6 is absent, so that titleOf finds no name for it.
 */
const names: Record<string, string> = { 7: "Launch", 8: "Ann", 9: "Q&amp;A" };
const notifyBrowser = vi.fn();
let store: AppStore;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(document, "hasFocus").mockReturnValue(true);
  notifyBrowser.mockReset();
  vi.mocked(requestOrThrow).mockReset().mockResolvedValue({ url: "pics/soup.jpg" });
  window.pushNotificationObject = { notifyBrowser };
  // The inner get returns the room's name whichever attribute is asked for. Room 7 is open, but
  // the route is not the chat, so isReading is false until a test changes the route.
  window.ZELTO = {
    loops: { get: (id: number) => names[id] && { get: () => names[id] } },
    routes: { lastRoute: "home" },
    appRouter: { currentLoop: 7 },
  } as never;
  // The real reducer and thunk are used, so the tests can check what the actions leave in the
  // state. A new store for each test starts without posts or typers.
  store = createStore(rootReducer as never, applyMiddleware(thunk)) as never;
  // Makes 5 the member's own number: messages with user_id_from 5 count as own, and those from 12
  // or 40 as somebody else's.
  store.dispatch({ type: "USER_SETTINGS__UPDATE", userSettings: { user_id: 5 } });
});

afterEach(() => {
  vi.useRealTimers();
  // The flags belong to a shared module, so a phone set by one test would silence the notices of
  // the next.
  flags.isNative = false;
});

const fromAnn: ChatSocketMessage = {
  action: "new-post",
  user_id_from: 12,
  display_user_name: "Ann",
  user_avatar_src: "pics/12.png",
  loop_id: 7,
  post_id: 90,
  uuid: "u1",
  body: "<p>Hi <b>there</b></p>",
};
/**
 * Returns the promise of the thunk. Without awaiting it, a test would look before the message has
 * been handled.
 */
const receive = (change: Partial<ChatSocketMessage> = {}) => store.dispatch(chatMsgReceived({ ...fromAnn, ...change }));
const state = () => store.getState();

// Each row ends with the arguments for notifyBrowser: title, text, address and picture. The text
// is "Hi there" because the line break put before the closing p is trimmed away after the tags are
// stripped.
it.each<[string, Partial<ChatSocketMessage>, unknown[]]>([
  ["names author and room", {}, ["Ann via Launch:", "Hi there", "/rooms/7/chat", "pics/12.png"]],
  ["says a name once", { loop_id: 8 }, ["Ann:", "Hi there", "/rooms/8/chat", "pics/12.png"]],
  ["decodes a room's name", { loop_id: 9 }, ["Ann via Q&A:", "Hi there", "/rooms/9/chat", "pics/12.png"]],
  ["leaves the title to the app", { loop_id: 6 }, [undefined, "Hi there", "/rooms/6/chat", "pics/12.png"]],
  [
    "shows a picture that was sent",
    { content_url: "x.png" },
    ["Ann via Launch:", "Hi there", "/rooms/7/chat", "x.png"],
  ],
  ["leads nowhere without a room", { loop_id: undefined }, ["Ann:", "Hi there", undefined, "pics/12.png"]],
])("a notice %s", async (_, change, notice) => {
  await receive(change);
  expect(notifyBrowser.mock.calls).toEqual([notice]);
});

// The last column tells whether the message still reaches the state through NOTIFY. Quiet and
// empty messages are held back only after that dispatch, the other three before it.
it.each<[string, Partial<ChatSocketMessage>, boolean]>([
  ["marked as quiet, with any value", { x_skip_notifications: false }, true],
  ["without a text", { body: "" }, true],
  ["of buttons", { action: "new-buttons" }, false],
  ["that somebody types", { action: "typing" }, false],
  ["that the member sent from elsewhere", { user_id_from: 5 }, false],
])("a message %s is not announced", async (_, change, isNoted) => {
  await receive(change);
  expect(notifyBrowser).not.toHaveBeenCalled();
  expect(state().websocket.msg !== "").toBe(isNoted);
});

it("a member who has the chat open or uses a phone gets no notice", async () => {
  ZELTO.routes.lastRoute = "chatPage";
  await receive();
  expect(notifyBrowser).not.toHaveBeenCalled();
  // Route, room and focus must all fit for the member to count as reading, so losing the focus
  // alone brings the notice back.
  vi.mocked(document.hasFocus).mockReturnValue(false);
  await receive();
  expect(notifyBrowser).toHaveBeenCalledOnce();
  flags.isNative = true;
  await receive();
  store.dispatch(appNotificationReceived({ body: "x" }));
  expect(notifyBrowser).toHaveBeenCalledOnce();
});

it("the app's own notices come as they are, but for quiet ones", () => {
  store.dispatch(
    appNotificationReceived({ title: "Fire drill", body: "<i>At ten</i>", url: "/posts/1", icon: "i.png" }),
  );
  // The value 0 silences the notice as well, because isQuiet asks only whether the field is there.
  store.dispatch(appNotificationReceived({ body: "x", x_skip_notifications: 0 }));
  expect(notifyBrowser.mock.calls).toEqual([["Fire drill", "At ten", "/posts/1", "i.png"]]);
});

it("the older chat lists what comes for its room, each message once", async () => {
  store.dispatch({ type: "LOAD_CHAT_ROOM", chatRoomId: 7 });
  await receive({ loop_id: 9 });
  // The number comes as a string here and still matches room 7, because rooms are compared
  // loosely. The message for room 9 before it is not listed.
  await receive({ loop_id: "7" });
  await receive({ user_id_from: 5, post_id: 91, uuid: "u2" });
  // The echoes of the member's own messages, recognised by their number and by the sender's mark.
  await receive({ user_id_from: 5, post_id: 91, uuid: "" });
  await receive({ user_id_from: 5, post_id: 92, uuid: "u2" });
  expect(state().chatReducer.posts).toMatchObject([
    { user_id: 12, message_content: fromAnn.body, uuid: "u1" },
    { user_id: 5, post_id: 91 },
  ]);
  expect(state().chatReducer.type).toBe("ask");

  const file = { action: "new-atom", atom_id: 3, post_id: 93 } as const;
  // Both calls wait for the address before they look for the file among the posts. The second
  // therefore finds what the first has just added, and atom 3 is listed once.
  await Promise.all([receive(file), receive(file)]);
  vi.mocked(requestOrThrow).mockRejectedValue(new Error("gone"));
  notifyBrowser.mockReset();
  // The rejected request ends chatMsgReceived in its catch, before NOTIFY and the notice, and
  // nothing is added to the posts.
  await receive({ ...file, atom_id: 4 });
  expect(notifyBrowser).not.toHaveBeenCalled();
  const atom_content = { atom_id: 3, url: "pics/soup.jpg" };
  expect(state().chatReducer.posts.slice(2)).toMatchObject([{ message_content: { atom_content } }]);
});

it("who types is listed until nobody has typed for two seconds", async () => {
  // Typing is handled only for the room that the older chat has loaded, so without this nobody
  // would be listed.
  store.dispatch({ type: "LOAD_CHAT_ROOM", chatRoomId: 7 });
  const typers = () => state().websocket.typers.map(({ user_id }) => user_id);
  await receive({ action: "typing" });
  vi.advanceTimersByTime(1500);
  await receive({ action: "typing", user_id_from: 40 });
  await receive({ action: "typing", user_id_from: 40 });
  await receive({ action: "typing", user_id_from: 5 });
  // 3499 ms after member 12 typed, they are still listed: member 40 restarted the one shared timer
  // at 1500, so it ends at 3500 for both.
  vi.advanceTimersByTime(1999);
  expect(typers()).toEqual([12, 40]);
  vi.advanceTimersByTime(1);
  expect(typers()).toEqual([]);
});

it("a finished course tells the open post to look again", () => {
  const look = vi.fn();
  // The handler is bound with jQuery, as scormCompleted triggers the event with jQuery, too.
  jQuery("<div class='requireOverlay'>").appendTo(document.body).on("complete", look);
  store.dispatch(scormCompleted());
  expect(look).toHaveBeenCalledOnce();
});
