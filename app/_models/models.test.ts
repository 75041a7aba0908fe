// @vitest-environment jsdom
import { Folder } from "app/_models/Folder";
import jQuery from "jquery";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { Comment } from "./Comment";
import { EmailSetting } from "./EmailSetting";
import { Form } from "./Form";
import { Loop } from "./Loop";
import { NavItem } from "./NavItem";
import { Notification } from "./Notification";
import { OnlineMember } from "./OnlineMember";
import { Post } from "./Post";
import { Profile } from "./Profile";

/**
 * The stub returns a plain object, so no request leaves the tests. It is installed once for the
 * whole module and keeps recording, which is why its calls are cleared before each test.
 */
const sent = vi.spyOn(jQuery, "ajax").mockReturnValue({} as JQuery.jqXHR);
/**
 * Gives each recorded call as "METHOD url". The default `{}` keeps the destructuring from throwing
 * if `ajax` was called without settings.
 */
const requests = () => sent.mock.calls.map(([{ method, url } = {}]) => `${method} ${url}`);

beforeEach(() => {
  sent.mockClear();
  // A new object for each test also drops what an earlier test added to it, such as
  // `postEditView`. The user id 5 comes back as the last part of the expected member settings and
  // notification addresses.
  window.ZELTO = {
    store: { getState: () => ({ userSettings: { user_id: 5 } }) },
    appSettings: { private_message_form_id: 15, cdn_url: "https://cdn.test" },
  } as unknown as Zelto;
});

it.each([
  [new Loop(), "/loops"],
  [new Loop({ loop_id: 7 }), "/loops/7"],
  [new Folder({ loop_id: 7, folder_id: 9 }), "/loops/7/folders/9"],
  [new Comment({ post_id: 7 }), "/posts/7/comments"],
  [new Comment({ post_id: 7, comment_id: 9 }), "/posts/7/comments/9"],
  [new Post({ post_id: 7 }), "/posts/7"],
  [new Profile({ user_id: 7 }), "/members/7/profiles"],
])("finds %o at %s", (record, address) => expect(record.url()).toBe(address));

it("sends a private message elsewhere while one is written", () => {
  const post = new Post({ post_id: 7 });
  // The post was created before this flag is set, so its address has to be worked out at the time
  // of the call and not in the constructor.
  Object.assign(ZELTO, { postEditView: { isPM: true } });
  expect(post.url()).toBe("/private_posts/7");
  expect(new EmailSetting().url()).toBe("/emails/1/member_settings/5");
});

describe("a post", () => {
  it("saves its marks for the member, and never what an answer brought", () => {
    const post = new Post({ post_id: 7, bookmarked: "0" });
    post.set({ bookmarked: "1" }).saveBookmark();
    // Setting a mark without saving must send nothing: the expected list holds just the two
    // explicit saves, in their order.
    post.set({ bookmarked: "0" });
    post.set({ subscribed: "1" }).saveFollow();
    expect(requests()).toEqual(["PUT /posts/7/bookmarks/0", "PUT /posts/7/subscribed/0"]);
  });

  it("reads as an old one until its record arrives", () => {
    expect(new Post({ post_id: 7 }).toJSON()).toMatchObject({ title: "", unix_created_timestamp: "1577836800" });
  });
});

it("hides rooms of private posts", () => {
  // A room of another kind keeps `hidden` undefined rather than 0, so readers should test for a
  // truthy value.
  expect([new Loop({ visibility: "private_posts" }), new Loop()].map((room) => room.get("hidden"))).toEqual([
    1,
    undefined,
  ]);
});

it("knows private messages once their form is valid", async () => {
  // `flags` belongs to its module and is not reset between tests. The first expectation therefore
  // needs that no earlier test has created a valid form with id 15.
  const { flags } = await import("app/_helpers/y/platform");
  // Each of these two forms meets one condition only: the right id without a status, then a valid
  // status with another id. Neither may raise the flag.
  new Form({ form_id: 15 });
  new Form({ form_id: 1, status: "valid" });
  expect(flags.hasPM).toBe(0);
  new Form({ form_id: 15, status: "valid" });
  expect(flags.hasPM).toBe(1);
});

it("asks for the updates behind a notification by its address, when it has no post", () => {
  const getJson = vi.spyOn(jQuery, "getJSON").mockReturnValue({} as JQuery.jqXHR);
  new Notification({ post_id: 345 }).getMore();
  // The address travels as a query value, so "&" becomes "%26"; left alone, it would cut the value
  // off before "c=". The space becomes "%20" and "%" becomes "%25", while "/", "?" and "=" stay
  // readable.
  new Notification({ content_url: "/search?q=a b&c=100%" }).getMore();
  expect(getJson.mock.calls.map(([url]) => url)).toEqual([
    "/posts/345/notifications/5",
    "/notifications/5?content_url=/search?q=a%20b%26c=100%25",
  ]);
});

it("takes somebody for online for two minutes", () => {
  // With `validate` on, a refused `set` gives a falsy result, which is what the test reads. Ages
  // of 100 and 130 seconds lie on either side of the limit of 120.
  const seen = (age: number) =>
    new OnlineMember().set({ timestamp: Date.now() / 1000 - age }, { validate: true } as never);
  expect([seen(100), seen(130)].map(Boolean)).toEqual([true, false]);
  // The rooms may be one id, a list or absent. Room 13 guards against comparing as text, where
  // "13" would contain "3".
  const isIn = (realtime_loops?: number | number[]) => new OnlineMember({ realtime_loops }).isMemberOfRealtimeRoom(3);
  expect([isIn(3), isIn([1, 3]), isIn(13), isIn()]).toEqual([true, true, false, false]);
});

it("asks for the picture of a menu entry in the size that it shows", () => {
  // The size goes between the name and the extension, and the CDN address from the settings goes
  // in front: "pics/7.png" turns into "pics/7_120c120.png" below it.
  expect(new NavItem({ uid: "l7", iconSrc: "pics/7.png" }).get("iconSrc")).toBe("https://cdn.test/pics/7_120c120.png");
});
