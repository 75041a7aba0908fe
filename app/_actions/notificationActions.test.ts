import { requestOrThrow } from "app/_helpers/request";
import { notificationsReducer } from "app/_reducers/notificationsReducer";
import type { RootState } from "app/_reducers/store";
import { beforeEach, expect, it, vi } from "vitest";
import { updateNotificationCounts } from "./notificationActions";

vi.mock("app/_helpers/request", () => ({ requestOrThrow: vi.fn() }));

const userSettings = { user_id: 5, loops_in_home_feed: "12,15,20", loops_pp: "15" };
const notifications = { unreadCounts: { 12: 3, 15: 1, pp_count: 2 }, halfLife: 0, lastUpdate: 0 };
const dispatch = vi.fn();
const run = (update: object, refresh = false) =>
  updateNotificationCounts(update, refresh)(
    dispatch,
    () => ({ userSettings, notifications }) as unknown as RootState,
    undefined,
  );

beforeEach(() => {
  vi.mocked(requestOrThrow).mockReset().mockResolvedValue({});
  dispatch.mockReset();
  vi.stubGlobal("ZELTO", {
    appRouter: { currentLoop: "21" },
    postList: { postPages: [], refreshList: vi.fn(), lookForNews: vi.fn() },
    postListView: { onAllFolders: 1, showUpdateNotice: vi.fn() },
  });
});

it.each([
  [{}, undefined],
  [{ notification_reason: "other" }, undefined],
  [{ notification_reason: "fetch_all" }, "/tracking_read_posts.json"],
  [{ notification_reason: "read_post" }, undefined],
  [{ notification_reason: "read_post", room_id: 12 }, "/loops/12/tracking_read_posts/1.json"],
  [{ notification_reason: "new_chat_message", room_id: 21 }, undefined],
  [{ notification_reason: "new_chat_message", room_id: 12 }, "/loops/12/tracking_read_posts/1.json"],
  [{ notification_reason: "new_post", room_id: 12, creator_id: "5" }, undefined],
  [{ notification_reason: "new_post", room_id: 12 }, "/loops/12/tracking_read_posts/1.json"],
  [{ notification_reason: "read_pp_post" }, "/pp_loops/1/tracking_read_posts/1.json"],
  [{ notification_reason: "read_inbox_notification" }, "/inbox/1/tracking_read_posts/1.json"],
])("%j asks %s", async (update, path) => {
  await run(update);
  const asked = vi.mocked(requestOrThrow).mock.calls.map(([address]) => address);
  expect(asked).toEqual(path ? [`${path}?notification_reason=${Reflect.get(update, "notification_reason")}`] : []);
  expect(dispatch).not.toHaveBeenCalled();
});

it("new counts join the others, and the total follows", async () => {
  vi.mocked(requestOrThrow).mockResolvedValue({ unread_counts: { 12: 5 } });
  await run({ notification_reason: "fetch_all" }, true);
  const [action] = dispatch.mock.lastCall ?? [];
  expect(notificationsReducer(undefined, action).unreadCounts).toEqual({ 12: 5 });
  expect(notificationsReducer(notifications, action).unreadCounts).toEqual({ 12: 5, 15: 1, pp_count: 2, 0: 7 });
  expect(ZELTO.postList.refreshList).toHaveBeenCalledOnce();
});

it.each([
  ["the home feed", 0, { 12: 5 }, 1],
  ["the room itself", "12", { 12: 5 }, 1],
  ["another room", 15, { 12: 5 }, 0],
  ["the inbox", "notifications", { 12: 5 }, 0],
  ["the home feed, of private posts", 0, { pp_count: 3 }, 1],
  ["the inbox, of private posts", "notifications", { pp_count: 3 }, 0],
  ["the home feed, when posts were read", 0, { 12: 1 }, 0],
  ["the home feed, of a room that was not counted", 0, { 20: 1 }, 0],
])("news are announced over %s", async (_, currentLoop, unread_counts, notices) => {
  ZELTO.appRouter.currentLoop = currentLoop;
  vi.mocked(requestOrThrow).mockResolvedValue({ unread_counts });
  await run({ notification_reason: "fetch_all" });
  expect(ZELTO.postListView.showUpdateNotice).toHaveBeenCalledTimes(notices);
});

it("news that a list may have already are looked for", async () => {
  ZELTO.appRouter.currentLoop = 12;
  vi.mocked(requestOrThrow).mockResolvedValue({ unread_counts: { 12: 5 } });
  const done = run({ notification_reason: "new_post", room_id: 12 });
  ZELTO.postList.postPages = [[]];
  await done;
  expect(ZELTO.postListView.showUpdateNotice).not.toHaveBeenCalled();
  expect(ZELTO.postList.lookForNews).toHaveBeenCalled();
});

it("an answer that a later one has overtaken brings no old counts back", async () => {
  let answerFirst = (_: object) => {};
  vi.mocked(requestOrThrow).mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)));
  const first = run({ notification_reason: "fetch_all" });
  vi.mocked(requestOrThrow).mockResolvedValue({ unread_counts: { 12: 2 } });
  await run({ notification_reason: "read_post", room_id: 12 });
  answerFirst({ unread_counts: { 12: 3, 20: 4 } });
  await first;
  expect(dispatch.mock.calls.map(([action]) => action.updates.unreadCounts)).toEqual([{ 12: 2 }, { 20: 4 }]);
});

it.each([
  ["the home feed", 0, 12, 1],
  ["the room itself", "20", 20, 1],
  ["a room outside the home feed", "21", 21, 1],
  ["the home feed, in a room outside it", 0, 21, 0],
  ["another room", "20", 12, 0],
])("a post that leaves the count as it was is looked for in %s", async (_, currentLoop, room_id, looks) => {
  ZELTO.appRouter.currentLoop = currentLoop;
  vi.mocked(requestOrThrow).mockResolvedValue({ unread_counts: { [room_id]: 3 } });
  await run({ notification_reason: "new_post", room_id });
  expect(ZELTO.postList.lookForNews).toHaveBeenCalledTimes(looks);
});
