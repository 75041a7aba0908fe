// @vitest-environment jsdom
import { hooks } from "app/_classes/Hooks";
import { NavItem } from "app/_models/NavItem";
import jQuery from "jquery";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { Comments } from "./Comments";
import { EmailSettings } from "./EmailSettings";
import { NavItems } from "./NavItems";
import { NotificationSettings } from "./NotificationSettings";
import { OnlineMembers } from "./OnlineMembers";
import { Posts } from "./Posts";
import { Profiles } from "./Profiles";
import { Subscribed } from "./Subscribed";

type Answered = (given: object) => void;

let asked: JQueryAjaxSettings[];
const render = vi.fn();
const start = vi.fn();
const ajax = vi.spyOn(jQuery, "ajax");

beforeEach(() => {
  asked = [];
  // Requests are only recorded. Nothing is answered until a test calls `answer`, so the test
  // decides what happens in between. The result needs `abort`, because `displayMember` calls it on
  // its earlier request.
  ajax.mockImplementation(((settings: JQueryAjaxSettings) => {
    asked.push(settings);
    return { abort() {} };
  }) as never);
  render.mockClear();
  start.mockClear();
  window.ZELTO = {
    store: { getState: () => ({ userSettings: { user_id: 5 } }) },
    hooks: { lastRoute: "memberProfile" },
    postList: { loopId: 12 },
    comments: new Comments(),
    posts: new Posts(),
    profiles: new Profiles(),
    subscribed: new Subscribed(),
    notificationSettings: new NotificationSettings(),
    emailSettings: new EmailSettings(),
    navItems: new NavItems(),
    rightPanePostView: { start },
    tweens: { doneInfoLoading() {} },
    routeTweens: { route: vi.fn() },
    subscribeSettingsView: { render },
    appView: { navView: { myPlugins: ["pl7"] } },
    appRouter: { navigate: vi.fn() },
  } as unknown as Zelto;
});

/**
 * Some requests name their verb in `type` instead of `method`. Missing parts are dropped, so a
 * request without data is just a verb and an address.
 */
const requests = () => asked.map(({ url, method, type, data }) => [method ?? type, url, data].filter(Boolean));
/**
 * Answers the latest request only, so it has to be called before the next one goes out.
 */
const answer = (given: object) => (asked.at(-1)?.success as Answered | undefined)?.(given);

it("sends what the member changes", () => {
  const { subscribed, profiles, emailSettings, notificationSettings, posts } = ZELTO;
  subscribed.toHashtag("plan-a1", 1);
  subscribed.toHashtag("R&D", 0);
  subscribed.toSearch(3, true);
  subscribed.deleteSearch(3);
  profiles.deleteMyHash("plan-a1");
  profiles.memberSubscribe(12, 0);
  emailSettings.changeSetting("a", 1);
  notificationSettings.changeSetting("likes_push", 0);
  posts.markAllRead();
  // `loopId` decides what is marked as read: 12 from the setup means that one loop, this text
  // means the notifications, and 0 means everything.
  ZELTO.postList.loopId = "notifications";
  posts.markAllRead();
  ZELTO.postList.loopId = 0;
  posts.markAllRead();
  expect(requests()).toEqual([
    ["POST", "/subscribed/5?hash_tag=plan-a1"],
    ["DELETE", "/subscribed/5?hash_tag=R%26D&is_member_hashtag=1"],
    ["PUT", "/saved_searches/3", { subscribed: 1 }],
    ["DELETE", "/saved_searches/3"],
    ["DELETE", "/subscribed/5?&is_member_hashtag=1&hash_tag=plan-a1"],
    ["DELETE", "/members/12/subscribed/0"],
    ["PUT", "/emails/1/member_settings", { a: 1 }],
    ["PUT", "/notifications/1/member_settings", { likes_push: 0 }],
    ["POST", "/tracking_read_posts?read_type=mark_all_viewed_in_loop&loop_id=12"],
    ["POST", "/tracking_read_posts?read_type=all_notifications"],
    ["POST", "/tracking_read_posts?read_type=everything"],
  ]);
});

it("keeps subscriptions as they come, and shows them", () => {
  ZELTO.subscribed.fetch();
  // The answer also carries posts. Only the `subscribed` part is kept, as plain `data`: the
  // collection gets no models and the posts are not passed on, hence the two zeros.
  answer({ t: 1, subscribed: { loops: [{ loop_id: 1 }] }, posts: [{ post_id: 1 }] });
  expect([ZELTO.subscribed.data, ZELTO.subscribed.length, ZELTO.posts.length]).toEqual([
    { loops: [{ loop_id: 1 }] },
    0,
    0,
  ]);
  expect(render).toHaveBeenCalledOnce();
});

describe("opening a post", () => {
  const marks = (id: number) => ZELTO.posts.get(id).pick("selected", "read");

  it("marks it, once, and takes the mark from the one before", () => {
    const { posts } = ZELTO;
    posts.add([{ post_id: 1 }, { post_id: 2 }]);
    posts.loadPost(1);
    // Puts the mark back by hand. If opening the same post again did its work a second time,
    // `read` would become 1 and the next check would fail.
    posts.get(1).set({ read: 0 });
    // The id as text counts as the same post as the number.
    posts.loadPost("1");
    expect(marks(1)).toEqual({ selected: true, read: 0 });
    // The post before loses `selected` but keeps its `read` value of 0; only the newly opened one
    // is marked as read.
    posts.loadPost(2, true);
    expect([marks(1), marks(2)]).toEqual([
      { selected: false, read: 0 },
      { selected: true, read: 1 },
    ]);
    expect(start).toHaveBeenLastCalledWith(posts.get(2), true);
  });

  it("works with one that no list has brought", () => {
    // The post is not in the collection, so it is asked for by id. The address of the comments
    // already follows it before that answer arrives.
    ZELTO.posts.loadPost("7");
    expect(requests()).toEqual([["GET", "/posts/7"]]);
    expect(ZELTO.comments.url()).toBe("/posts/7/comments");
  });
});

describe("a member's page", () => {
  // The record carries its own `post_id`, under which `displayMember` puts it among the posts.
  const profile = { t: 1, profiles: [{ user_id: 12, post_id: 10_012, title: "Ann Lee" }] };

  it("is fetched at each visit, and opens as a post", () => {
    const { profiles } = ZELTO;
    profiles.displayMember("12");
    // The answer adds the profile and calls `displayMember` again with `cached`, which opens post
    // 10012 and so sends the second request.
    answer(profile);
    // The record is present by now, but without `cached` it is fetched again, which gives the
    // third request.
    profiles.displayMember(12);
    expect(requests().map(([, url]) => url)).toEqual(["/members/12/profiles", "/posts/10012", "/members/12/profiles"]);
    expect(start).toHaveBeenCalledWith(ZELTO.posts.get(10_012), true);
    expect(ZELTO.posts.get(10_012).get("title")).toBe("Ann Lee");
  });

  it("stays closed when the member has gone elsewhere meanwhile", () => {
    ZELTO.profiles.displayMember(12);
    // Leaving before the answer makes `here.aborted` true in `displayMember`, so the success
    // handler only ends the loading and opens nothing.
    hooks.route("home");
    answer(profile);
    expect(start).not.toHaveBeenCalled();
  });
});

it("lists who is online, the latest first", () => {
  const members = new OnlineMembers();
  const seen = (user_id: number, timestamp: number) => ({ user_id, timestamp, realtime_loops: [4, user_id] });
  members.apiSet([seen(1, 100), seen(2, 300), seen(3, 200)], { parsed: true });
  // Member 1 moves from time 100 to 400 and so from the last place to the first. Without sorting
  // again after the change, the order would stay 2, 3, 1.
  members.apiSet([seen(1, 400)], { parsed: true });
  expect(members.getMembersOfLoop(4).map(({ id }) => id)).toEqual([1, 2, 3]);
  // Everyone is in loop 4 and in the loop that has their own number, so room 3 holds member 3
  // alone.
  expect(members.getMembersOfRealtimeRoom(3).map(({ id }) => id)).toEqual([3]);
});

it("orders the classic menu: what is listed first, newcomers at their place", () => {
  const { navItems } = ZELTO;
  const entries = [
    { uid: "home" },
    { uid: "l1", isLoop: 1, parent: "loops" },
    { uid: "l2", isLoop: 2, parent: "loops" },
    { uid: "loopsUnsorted", parent: "section1" },
    { uid: "pl7", type: "plugin" as const },
    { uid: "pluginsUnsorted", parent: "section2" },
  ];
  // Finds no loop for any id, so the order has to come from the entries and the list alone.
  window.ZELTO.loops = { get: () => undefined } as never;
  navItems.add(entries.map((entry) => new NavItem(entry)));
  // `gone` has no entry and must do no harm. `l1`, `pl7` and `home` are not in the list.
  navItems.newSortOrder(["l2", "gone", "pluginsUnsorted", "loopsUnsorted"]);
  navItems.sort();
  // `l2` is listed first. `pl7` is a newcomer, so it goes right before `pluginsUnsorted` and takes
  // over its parent, `section2`; `l1` does the same at `loopsUnsorted`. `home` has no such place
  // and ends up last.
  expect(navItems.map((item) => `${item.id} ${item.get("parent")}`)).toEqual([
    "l2 loops",
    "pl7 section2",
    "pluginsUnsorted section2",
    "l1 section1",
    "loopsUnsorted section1",
    "home 0",
  ]);
});
