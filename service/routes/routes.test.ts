/*
 * Checks many routes of the service through whole requests, from refusals to rooms, posts,
 * comments, the menu and unread counts. Most requests go through askAs; a few are built by hand
 * and given to createAnswers, where headers or the raw answer matter. A new Service and an empty
 * list of events precede each test, so the order of the tests does not matter. Within a test it
 * often does, because one request checks what an earlier one has changed.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { createAnswers } from "../app.ts";
import { askAs } from "../askAs.ts";
import type { Sockets } from "../service.ts";
import { Service } from "../service.ts";

let service: Service;
/**
 * What was sent since the test began, as pairs of the receiver's alias and the event.
 */
let told: unknown[][];

beforeEach(() => {
  service = new Service();
  told = [];
  // An event for "all" has no single receiver, so its pair begins with false.
  const send: Sockets["send"] = (to, event) => told.push([to !== "all" && to.alias, event]);
  service.sockets = { send } as Sockets;
});

const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
  askAs(service, user, method, path, fields);

/**
 * Fetching a post also counts as opening it, so a second call can give another answer than the
 * first.
 */
const post = async (user: string, id: number) => (await ask(user, "GET", `/posts/${id}`)).posts[0];

// Refusals all have the status 405. Folder 1201 belongs to room 12, so asking for it under room 13
// is refused as well.
it.each([
  ["eve", "GET", "/loops/12"],
  ["peter", "GET", "/loops/99"],
  ["eve", "GET", "/loops/12/folders/1201"],
  ["peter", "GET", "/loops/13/folders/1201"],
  ["nina", "PUT", "/loops/1/subscribed"],
  ["nina", "PUT", "/folders/1201/subscribed"],
  ["peter", "PUT", "/loops/12/members/12"],
  ["peter", "DELETE", "/loops/12/members/12"],
  ["rosa", "DELETE", "/loops/12/members/11"],
  ["peter", "DELETE", "/loops/12"],
  ["peter", "POST", "/loops/12"],
  ["nina", "POST", "/loops/12/members/10"],
  ["eve", "POST", "/loops/20/members/11"],
  ["peter", "PUT", "/members/12/loops/12"],
  ["eve", "GET", "/calendar/12/events"],
  ["eve", "GET", "/posts/345"],
  ["eve", "PUT", "/posts/345/bookmarks/0"],
  ["ann", "GET", "/posts/345/notifications/5"],
  ["eve", "POST", "/forms"],
  ["peter", "PUT", "/forms/12"],
  ["peter", "DELETE", "/forms/12"],
])("%s may not %s %s", async (user, method, path) => {
  expect(await ask(user, method, path)).toMatchObject({ status: 405 });
});

it("a folder is found in its own room", async () => {
  expect((await ask("peter", "GET", "/loops/12/folders/1201")).folders).toMatchObject([{ folder_id: 1201 }]);
});

it("a room is followed as long as all its folders are", async () => {
  // Gives the mark of the room first and then those of its folders, as numbers.
  const marks = async () => {
    const { loops } = await ask("peter", "GET", "/loops/12");
    const [{ subscribed_to_loop, folders }] = loops;
    const marks = folders.map((folder: { subscribed_to_folder: number }) => folder.subscribed_to_folder);
    return [subscribed_to_loop, ...marks].map(Number);
  };
  await ask("peter", "PUT", "/loops/12/subscribed");
  // A set of one value shows that the room and all its folders agree, however many folders there
  // are.
  expect(new Set(await marks())).toEqual(new Set([1]));
  await ask("peter", "DELETE", "/folders/1201/subscribed");
  // One folder less is enough to end the mark of the room, while the next folder stays followed:
  // room 0, folder 1201 0, the other folder 1.
  expect((await marks()).slice(0, 3)).toEqual([0, 0, 1]);
  await ask("peter", "PUT", "/folders/1201/subscribed");
  expect(new Set(await marks())).toEqual(new Set([1]));
  await ask("peter", "DELETE", "/loops/12/subscribed");
  expect(new Set(await marks())).toEqual(new Set([0]));
});

describe("the members of a room", () => {
  it("get and lose its administration", async () => {
    const rooms = async () => (await ask("peter", "GET", "/member_settings")).user_settings.loops_admin_of;
    await ask("rosa", "PUT", "/loops/12/members/5", { admin: "1" });
    expect(await rooms()).toBe("12");
    await ask("rosa", "PUT", "/loops/12/members/5", { admin: "0" });
    expect(await rooms()).toBe("");
    // Events may arrive after the answer, so this waits for them. Giving and taking the role tell
    // the member once each, which makes two.
    await vi.waitFor(() => expect(told).toEqual(Array(2).fill(["peter", "userSettingsUpdated"])));
  });

  it("leave when they may, and are told when they may not", async () => {
    // Switches voluntary leaving off, so that the member's own request is turned down while the
    // administrator's still works.
    Object.assign(service.organisation.rooms.get(12) ?? {}, { users_can_leave_voluntarily: 0 });
    expect(await ask("peter", "DELETE", "/loops/12/members/5")).toMatchObject({
      status: 200,
      error: expect.any(String),
    });
    // The comparison is exact, so it also shows that the answer carries no error.
    expect(await ask("rosa", "DELETE", "/loops/12/members/5")).toEqual({ status: 200 });
    expect((await ask("peter", "GET", "/loops")).loops.map((room: { loop_id: number }) => room.loop_id)).not.toContain(
      12,
    );
  });
});

describe("a post", () => {
  it("is read once it was opened, and says when that was", async () => {
    // Holds the clock at the present time, so that the step of 60 seconds below can be checked
    // exactly.
    service.clock.set({ now: service.clock.now() });
    const first = await post("peter", 349);
    service.clock.set({ advance: 60 });
    const second = await post("peter", 349);
    // The second answer gives the time of the first opening, now - 60, and not its own.
    expect([first.read, second.unix_last_viewed_timestamp]).toEqual([1, service.clock.now() - 60]);
    expect(first.unix_last_viewed_timestamp).toBeLessThan(second.unix_last_viewed_timestamp);
  });

  it("keeps bookmarks and subscriptions", async () => {
    await ask("peter", "PUT", "/posts/345/bookmarks/0");
    await ask("peter", "PUT", "/posts/345/subscribed/0");
    // Takes back the subscription made just before, so the final "0" comes from this request while
    // the bookmark stays.
    await ask("peter", "DELETE", "/posts/345/subscribed/0");
    expect(await post("peter", 345)).toMatchObject({ bookmarked: "1", subscribed: "0" });
  });

  it("takes comments: drafts for their author, published ones for all", async () => {
    const { comment_id } = await ask("peter", "POST", "/posts/123/comments", { body: "a", status: "draft" });
    // Picks out what one member sees of the new comment. The result is undefined if the comment is
    // not shown to that member.
    const seen = async (user: string) => {
      const { comments, read } = await post(user, 123);
      const own = comments.find((comment: { comment_id: number }) => comment.comment_id === comment_id);
      return own && [own.content.body, own.draft?.content.body, own.status, read];
    };
    expect([await seen("peter"), await seen("ann")]).toEqual([["a", undefined, "draft", 1], undefined]);
    await ask("peter", "PATCH", `/posts/123/comments/${comment_id}`, { body: "b", status: "visible" });
    // An "edit_draft" leaves the published text alone: everyone still reads "b", and only the
    // author also gets "c" as a draft.
    await ask("peter", "PATCH", `/posts/123/comments/${comment_id}`, { body: "c", status: "edit_draft" });
    expect([await seen("peter"), await seen("ann")]).toEqual([
      ["b", "c", "visible", 1],
      ["b", undefined, "visible", 1],
    ]);
    expect(await ask("peter", "POST", "/posts/350/comments", { body: "a" })).toMatchObject({ status: 400 });
  });
});

it("tells all updates behind a row of the inbox", async () => {
  const { notifications } = await ask("peter", "GET", "/posts/345/notifications/5");
  expect(notifications).toHaveLength(3);
  // The address contains & and = itself. Unescaped, "b=1" would be read as a parameter of the
  // outer request and the address would be cut short.
  const address = encodeURIComponent("/search?q=a&b=1");
  expect((await ask("peter", "GET", `/notifications/5?content_url=${address}`)).notifications).toHaveLength(1);
});

it("a phone can be forgotten just after its session has ended", async () => {
  await ask("peter", "POST", "/user_devices", { uuid: "d1", device_token: "t" });
  const { devices } = service.organisation;
  expect(devices.get("d1")).toMatchObject({ user_id: 5, device_token: "t" });
  const path = "/unregister/1/user_devices/1";
  const headers = { yv: "4", "x-zelto-shared-key": "ended", "x-zelto-session-key": "ended" };
  // Built by hand to carry the headers of an ended session. The phone is named by the uuid in the
  // body.
  const request = new Request(`http://local${path}`, { method: "DELETE", headers, body: '{"uuid":"d1"}' });
  expect((await createAnswers(service)(path, true)?.(request))?.status).toBe(200);
  expect(devices.size).toBe(0);
});

// The full picture is 1200 by 750. With x it keeps its shape within the box, so a width of 100
// gives 62.5, rounded to 63; with c it fills the square exactly.
it.each([
  ["_1200x0", '"1200" height="750"'],
  ["_100x100", '"100" height="63"'],
  ["_80c80", '"80" height="80"'],
])("a picture %s has the size %s", async (name, size) => {
  const path = `/cdn/pics/banner${name}.png`;
  const answer = await createAnswers(service)(path, false)?.(new Request(`http://localhost${path}`));
  expect(await answer?.text()).toContain(`width=${size}`);
});

it("the menu keeps what a member arranges, for this member only", async () => {
  const menu = async (user: string) => (await ask(user, "GET", "/menu")).menu;
  // Only l15 may be left after both requests, so the one for l12 has to take it out and not add
  // it.
  for (const linkKey of ["l15", "l12"]) await ask("peter", "PUT", "/favorites/1/menu", { linkKey });
  await ask("peter", "PUT", "/category/1/menu", { categoryKey: "section2", "update[expand]": "1" });
  expect((await menu("peter")).parents.favoritesSection).toEqual(["l15"]);
  expect((await menu("peter")).categories_info.section2.expand).toBe(1);
  // Another member's menu has to stay closed, although both members use the same category.
  expect((await menu("rosa")).categories_info.section2.expand).toBe(0);
});

it("unread posts are counted by room and in all", async () => {
  const counts = async (path: string) => (await ask("peter", "GET", path)).unread_counts;
  const before = await counts("/tracking_read_posts?notification_reason=fetch_all");
  expect(before).toMatchObject({ 30: 150, pp_count: 1 });
  await ask("peter", "POST", "/tracking_read_posts?read_type=mark_all_viewed_in_loop&loop_id=30");
  expect(await counts("/loops/30/tracking_read_posts/1")).toEqual({ 30: 0 });
  // The entry 0 is the sum over the rooms, so it falls by the 150 posts of room 30. All other
  // counts stay, which shows that no other room was marked.
  expect(await counts("/tracking_read_posts")).toEqual({ ...before, 30: 0, 0: before[0] - 150 });
});

it("the home page features no post that the member may not read", async () => {
  // Looks for a post in room 22 by somebody other than the member 5, who asks below.
  const question = [...service.organisation.posts.values()].find((each) => each.loop_id === 22 && each.user_id !== 5);
  Object.assign(question ?? {}, { featured_post: 1 });
  const { home } = await ask("peter", "GET", "/views?home=1");
  // Makes sure that the post really is closed to this member; otherwise its absence from the home
  // page would prove nothing.
  expect(await ask("peter", "GET", `/posts/${question?.post_id}`)).toMatchObject({ status: 405 });
  expect(home.featured_posts.map((each: { loop_id: number }) => each.loop_id)).not.toContain(22);
});

it("switches of notifications are changed by their names, and nothing else is", async () => {
  // The second name splits into "__proto__" and "push". If it were followed like a setting, the
  // value would land on the prototype that plain objects share.
  await ask("peter", "PUT", "/notifications/1/member_settings", { likes_push: "0", __proto___push: "1" });
  const { notification_settings } = await ask("peter", "GET", "/notifications/1/member_settings");
  expect(notification_settings.likes.push).toBe(0);
  // A new empty object would show the property if the shared prototype had been changed.
  expect({}).not.toHaveProperty("push");
});
