// @vitest-environment jsdom
import { requestOrThrow } from "app/_helpers/request";
import { atomIdOf, type ChatMsg } from "app/_reducers/chatReducer";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { applyMiddleware, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { beforeEach, expect, it, vi } from "vitest";
import {
  fetchMoreMessages,
  leaveChat,
  loadChatRoom,
  renameChat,
  sendChat,
  subscribeToggle,
  uploadFile,
} from "./chatActions";
import { addMembers, getMoreMembers, removeMember } from "./chatMembersActions";

// Vitest lifts this call above the imports, so the actions already receive the mocks when they
// load. Both functions are replaced, and no test reaches the network.
vi.mock("app/_helpers/request", () => ({ request: vi.fn(), requestOrThrow: vi.fn() }));

let store: AppStore;
const asked = vi.mocked(requestOrThrow);
const navigate = vi.fn();
const setTitle = vi.fn();
const refused = new Error("Refused");

// Clearing forgets the recorded calls of all mocks. The reset of `asked` also drops its answers,
// because some tests below set a lasting one that would otherwise leak into the next test.
beforeEach(() => {
  vi.clearAllMocks();
  asked.mockReset();
  // `loops.get` finds no room, so opening one goes through `loops.add`, whose model answers 1 to
  // every `get`. That is where `subscribed: 1` comes from in the first test.
  window.ZELTO = {
    loops: { get: () => undefined, add: () => ({ get: () => 1 }) },
    appRouter: { navigate, setTitle },
  } as never;
  store = createStore(rootReducer as never, applyMiddleware(thunk)) as never;
  // The id 5 appears again in the path that `leaveChat` requests.
  store.dispatch({ type: "USER_SETTINGS__UPDATE", userSettings: { user_id: 5, display_user_name: "Peter" } });
});

const chat = () => store.getState().chatReducer;
const message = (post_id: number): ChatMsg => ({ message_content: `m${post_id}`, post_id });
/**
 * A message that was sent from here is listed by its text, since it carries no `post_id` of its
 * own.
 */
const listed = () => chat().posts.map((post) => post.post_id ?? post.message_content);

/**
 * The answer has to be queued before the dispatch, because the request starts synchronously inside
 * it. The state checked straight after the dispatch is the one before the answer; the wait then
 * lets the answer arrive.
 */
async function open(room: number, ...newestFirst: number[]): Promise<void> {
  asked.mockResolvedValueOnce({ chat_name: `Room ${room}`, members_count: 3, posts: newestFirst.map(message) });
  store.dispatch(loadChatRoom(room));
  expect(chat()).toMatchObject({ chatRoomId: room, roomLoader: true, posts: [] });
  await vi.waitFor(() => expect(chat().roomLoader).toBe(false));
}

it("a room opens with its oldest message first, and only the one that was asked for last", async () => {
  let answerFirst = (_: object) => {};
  // The request for room 4 stays open until its signal aborts and then fails, as a cancelled fetch
  // does. Resolving with a rejected promise makes the outer promise reject too.
  asked.mockImplementationOnce((_, options) => {
    options?.signal?.addEventListener("abort", () => answerFirst(Promise.reject(refused)));
    return new Promise((resolve) => (answerFirst = resolve)) as never;
  });
  store.dispatch(loadChatRoom(4));
  await open(7, 3, 2, 1);
  expect(listed()).toEqual([1, 2, 3]);
  // A single title shows that the replaced request for room 4 did not get as far as `setTitle`.
  expect(setTitle.mock.calls).toEqual([["Room 7"]]);
  expect(chat()).toMatchObject({ subscribed: 1, settings: { members_count: 3 } });
});

it("a message shows while it is sent, and stays when it could not be", async () => {
  asked.mockResolvedValueOnce({ post_id: 90 });
  // Not awaited yet, so that the next line sees the state between the request and its answer.
  const sending = store.dispatch(sendChat(7, "Hello"));
  expect(chat()).toMatchObject({ loading: true, errorMsg: "sending your message..." });
  await sending;
  expect(chat()).toMatchObject({ loading: false, errorMsg: false, newMsgId: 90 });
  const [path] = asked.mock.lastCall ?? [];
  // The address and the listed message must carry the same uuid, since it is what links the answer
  // to the message.
  expect(path).toBe(`/posts/7/chat.json?uuid=${chat().posts[0]?.uuid}`);
  asked.mockRejectedValueOnce(refused);
  await store.dispatch(sendChat(7, "Again"));
  expect(chat()).toMatchObject({ loading: false, errorMsg: refused });
  expect(listed()).toEqual(["Hello", "Again"]);
});

it("older messages come before the others, and only while their room is open", async () => {
  await open(7, 9);
  // The service gives the newest first, so 8 and 7 are turned round and put before 9, which makes
  // 7, 8, 9.
  asked.mockResolvedValueOnce({ posts: [message(8), message(7)] });
  const fetching = store.dispatch(fetchMoreMessages(7, 1, 640));
  expect(chat()).toMatchObject({ fetchingMore: true, type: "no-scroll" });
  await fetching;
  expect(listed()).toEqual([7, 8, 9]);
  expect(chat()).toMatchObject({ fetchingMore: false, prevScrollHeight: 640 });

  asked.mockResolvedValueOnce({ posts: [message(6)] });
  // This fetch takes the queued answer at once, so `open` can queue its own behind it. By the time
  // message 6 is handled the chat shows room 4, not 7, and the message is dropped.
  const late = store.dispatch(fetchMoreMessages(7, 3, 900));
  await open(4, 50);
  await late;
  expect(listed()).toEqual([50]);

  // An empty page dispatches nothing, so the state stays as FETCH_MORE_MESSAGES left it.
  asked.mockResolvedValueOnce({ posts: [] });
  await store.dispatch(fetchMoreMessages(4, 1, 0));
  expect(chat().fetchingMore).toBe(true);
});

const file = (name: string) => new File(["x"], name);
/**
 * Atom 3, for example, comes back in post 103 with the address "3.png".
 */
const uploaded = (atom_id: number) => ({ atom_id, post_id: 100 + atom_id, atom_content: { url: `${atom_id}.png` } });
const atoms = () => chat().posts.map(atomIdOf);

it("each file is a message, in the order of the answers", async () => {
  // Each mock turns into the resolver of one request, which lets the test answer the requests in
  // an order of its choice. Request and file match by position, because the uploads start in the
  // order of the files.
  const answers = [vi.fn(), vi.fn(), vi.fn()];
  for (const answer of answers) {
    asked.mockImplementationOnce(() => new Promise((resolve) => answer.mockImplementation(resolve)) as never);
  }
  const sending = store.dispatch(uploadFile(7, { files: ["a", "b", "c"].map(file), type: "multi", tempId: 1 }));
  expect(chat()).toMatchObject({ loading: true, uploadingAttachment: 3 });
  // The socket tells of the second file before its answer arrives.
  store.dispatch({
    type: "ADD_OR_APPEND_ATOM",
    msg: { message_content: { atom_content: { atom_id: 2 } } },
    scrollType: "ask",
  });
  // Answers 3, 2, 1 arrive after the socket has listed atom 2. Atom 3 is added, the answer for 2
  // adds nothing, and 1 comes last, hence 2, 3, 1.
  for (const atom_id of [3, 2, 1]) answers[atom_id - 1]?.(uploaded(atom_id));
  await sending;
  expect(atoms()).toEqual([2, 3, 1]);
  expect(chat()).toMatchObject({ loading: false, uploadingAttachment: false, type: "scroll" });
  // Three different paths prove that each file has a uuid of its own.
  expect(new Set(asked.mock.calls.map(([path]) => path)).size).toBe(3);
});

it("a refused file adds nothing, and the loader goes on", async () => {
  asked.mockRejectedValueOnce(refused);
  await store.dispatch(uploadFile(7, { files: [file("a")], type: "image", tempId: 1 }));
  expect(chat()).toMatchObject({ posts: [], loading: true, uploadingAttachment: 1 });
});

// Runs once with the video unknown and once with the socket having told of it first. Either way
// there must be one entry for atom 3 and no placeholder left; the undefined is message 1, which
// has no atom.
it.each([false, true])("a video takes the place that was kept for it (known from the socket: %s)", async (isKnown) => {
  await open(7, 1);
  asked.mockResolvedValueOnce(uploaded(3));
  const sending = store.dispatch(uploadFile(7, { files: [file("a")], type: "video", tempId: 77 }));
  expect(listed()).toEqual([1, "temp77"]);
  const msg = { message_content: { atom_content: { atom_id: 3 } } };
  if (isKnown) store.dispatch({ type: "ADD_OR_APPEND_ATOM", msg, scrollType: "ask" });
  await sending;
  expect(atoms()).toEqual([undefined, 3]);
});

it("a video takes no other message away", async () => {
  await open(7, 1);
  const earlier = { post_id: 2, message_content: { atom_content: { atom_id: 3 } } };
  store.dispatch({ type: "ADD_OR_APPEND_ATOM", msg: earlier, scrollType: "ask" });
  // The first answer has the atom id of an earlier message but belongs to post 103, so both stay.
  // The second has no atom id at all, which gives the last undefined and must not remove message
  // 1, which has none either.
  for (const answer of [uploaded(3), { post_id: 5 }]) {
    asked.mockResolvedValueOnce(answer);
    await store.dispatch(uploadFile(7, { files: [file("a")], type: "video", tempId: 77 }));
  }
  expect(atoms()).toEqual([undefined, 3, 3, undefined]);
});

it("a subscription that could not be changed says why", async () => {
  asked.mockRejectedValueOnce(refused);
  // Checked before awaiting, while the request is still under way.
  const changing = store.dispatch(subscribeToggle(7, "PUT"));
  expect(chat().subscribing).toBe(true);
  await changing;
  expect(chat()).toMatchObject({ subscribed: 1, subscribing: false, errorMsg: refused });
});

it("a member who leaves a room is led home, unless the service refuses", async () => {
  asked.mockRejectedValueOnce(refused);
  await store.dispatch(leaveChat(7));
  expect(navigate).not.toHaveBeenCalled();
  // An empty object is truthy, which is enough for `isDone` to report success. The answer is
  // lasting, so it serves both `leaveChat` and `renameChat`.
  asked.mockResolvedValue({});
  await store.dispatch(leaveChat(7));
  expect(asked.mock.lastCall?.[0]).toBe("/loops/7/members/5.json");
  expect(navigate).toHaveBeenCalledWith("/", { trigger: true });
  await store.dispatch(renameChat(7, "Lift-off"));
  expect(chat().settings.chat_name).toBe("Lift-off");
});

it("members are listed, added and removed; a failure leaves its loader", async () => {
  const members = (...ids: number[]) => ({ members: ids.map((user_id) => ({ user_id })), total_count: 40 });
  const state = () => store.getState().chatMembers;
  const ids = () => state().members.map(({ user_id }) => user_id);
  // Adding makes two requests: the first answer is for the PUT, the second for the list that is
  // loaded after it.
  asked.mockResolvedValueOnce({}).mockResolvedValueOnce(members(5, 12));
  await store.dispatch(addMembers([12], 7));
  expect(store.getState().modals.modalType).toBe("MEMBERS");
  expect(chat().settings.members_count).toBe(40);
  asked.mockResolvedValueOnce(members(40));
  await store.dispatch(getMoreMembers(7, 2));
  expect(ids()).toEqual([5, 12, 40]);
  // No answer is queued here, so the mock gives undefined; `removeMember` ignores the content of
  // the reply.
  await store.dispatch(removeMember(12, 7));
  expect(ids()).toEqual([5, 40]);
  expect(chat().settings.members_count).toBe(2);
  expect(state()).toMatchObject({ room_id: 7, addLoading: false, itemLoading: false, fetchMoreLoader: false });

  // A lasting refusal, because three actions run side by side and each needs its own failure. The
  // list must stay as it was.
  asked.mockRejectedValue(refused);
  await Promise.all([
    store.dispatch(addMembers([12], 7)),
    store.dispatch(getMoreMembers(7, 2)),
    store.dispatch(removeMember(5, 7)),
  ]);
  expect(ids()).toEqual([5, 40]);
  expect(state()).toMatchObject({ addLoading: true, itemLoading: true, fetchMoreLoader: true });
});
