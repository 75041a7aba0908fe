/*
 * Runs the list, search, inbox and follow routes against a service that is built anew before each
 * test, so one test's changes never reach the next. Requests go through `ask`, mostly as peter,
 * and come back as parsed answers; a refusal is an answer with `status` 405. The expected ids,
 * counts and titles come from the service's own sample data, so a change there changes the figures
 * here too.
 */
import { beforeEach, describe, expect, it } from "vitest";
import type { Notification } from "../../app/types/inbox.ts";
import type { ListAnswer } from "../../app/types/lists.ts";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

/**
 * Month 2 is March, since `Date.UTC` counts months from 0. The division turns milliseconds into
 * the seconds in which the service keeps time.
 */
const t0 = Date.UTC(2026, 2, 4, 15) / 1000;
let service: Service;

// The fixed time matters for lists that depend on the present, such as upcoming events, overdue
// tasks or tickets of the last 7 days.
beforeEach(() => {
  service = new Service();
  service.reset({ now: t0 });
  // Routes that mark something as read also send news to the member. Here `send` drops it, and any
  // other member of the sockets would be undefined at run time, which the cast hides from the type
  // checker.
  service.sockets = { send() {} } as unknown as Service["sockets"];
});

const ask = (address: string, user = "peter", method = "GET", fields?: Record<string, string>) =>
  askAs(service, user, method, address, fields);
/**
 * An answer without `posts` gives an empty array instead of a failure.
 */
const idsOf = ({ posts = [] }: ListAnswer) => posts.map(({ post_id }) => post_id);

// Each row holds a name for the report, an address and the ids in the order in which they must
// come, as `toEqual` compares position by position. With `type=folders` the number in the address
// is a folder, otherwise a room. The upcoming events come by their start, not by their latest
// comment.
it.each<[string, string, number[]]>([
  ["folder", "/folders/102/posts?", [700, 701]],
  ["drafts", "/posts?&status=draft", [353, 352]],
  ["private posts", "/private_posts?", [612, 611, 610]],
  ["featured posts", "/featured_posts?", [350, 361, 77]],
  ["bookmarks", "/bookmarks/0/posts?", [12004]],
  ["posts of a prerequisite", "/posts?alt_post_id=extinguisher", [379]],
  ["archive", "/search?q=&adv_loops=1&status=archived", [604, 605]],
  ["events to come", "/events/31/posts?type=loops&filter=upcoming_attending", [355, 356]],
  ["events with free seats", "/events/3101/posts?type=folders&filter=upcoming_open", [355, 356, 363, 360, 361]],
  ["some tickets", "/tickets/1501/posts?q=code&type=folders&filter=Open", [502]],
  ["posts for the member", "/targeted/23/posts?type=loops&filter=", [391, 390]],
  ["open tasks", "/postlist/19/tasks?type=tasks&filter=open_tasks_mine&assigned_to=7", [452]],
  ["all tasks", "/postlist/19/tasks?type=tasks&filter=all_tasks_mine&assigned_to=7", [452, 451]],
  ["own questions", "/loops/22/posts?unread_posts=1", []],
])("lists %s", async (_, address, ids) => expect(idsOf(await ask(address))).toEqual(ids));

// Each address is refused as a whole, not answered with an empty list. The last row needs an
// administrator of the room; the test of the help desk below asks the same address as tina and
// gets figures.
it.each([
  ["eve", "/loops/12/posts"],
  ["peter", "/folders/99/posts"],
  ["peter", "/loops/50/members"],
  ["peter", "/tickets/15/posts?type=search_tickets"],
])("%s may not see %s", async (user, address) => expect(await ask(address, user)).toMatchObject({ status: 405 }));

// The room has 65 posts, so offset 60 leaves 5, and offset 65 lies just past the end and gives
// none.
it("gives a room page by page, to an empty one", async () => {
  const pages = await Promise.all([0, 30, 60, 65].map((offset) => ask(`/loops/13/posts?limit=30&offset=${offset}`)));
  expect(pages.map((page) => idsOf(page).length)).toEqual([30, 30, 5, 0]);
  // As the pages hold 65 posts together, 65 different ids prove that no post stands on two pages.
  expect(new Set(pages.flatMap(idsOf)).size).toBe(65);
});

it("sorts a room by title where it wants that", async () => {
  const { posts } = (await ask("/loops/27/posts")) as ListAnswer;
  const titles = posts?.map(({ title }) => title) ?? [];
  // A list of no titles or one title would count as sorted whatever the order.
  expect(titles.length).toBeGreaterThan(2);
  // The copy is needed because `sort` changes its array in place; without it the titles would be
  // compared with themselves.
  expect(titles).toEqual([...titles].sort((one, other) => one.localeCompare(other)));
});

it("tells at home what waits for the member", async () => {
  expect((await ask("/posts?limit=30&offset=0")).hfh).toEqual({
    training: { recommended: 2, required: 0 },
    policies: 1,
    tickets: 0,
    tasks: 45,
    overdue_tasks: 5,
    unread_mentions: 3,
    attending_events: 2,
    help_desk_statuses: ["Open", "Assigned", "In Review"],
  });
  // Only the first page carries the figures; a page further down leaves the key out altogether.
  expect(await ask("/posts?limit=30&offset=30")).not.toHaveProperty("hfh");
});

// The limit of 100 lies above every expected figure, so the length of one page is the whole count.
it("shows the tickets behind each figure of a help desk", async () => {
  const count = async (query: string) =>
    idsOf(await ask(`/tickets/15/posts?type=search_tickets&limit=100&${query}`, "tina")).length;
  const queries = [
    "days_back=all&filter=dashboard_header&value=not_yet_closed",
    "days_back=7&filter=dashboard_header&value=closed_tickets",
    "days_back=all&filter=status&value=In%20Review",
    "days_back=all&filter=urgency&value=",
    "days_back=all&filter=folders&value=1520",
    "days_back=all&filter=responders&value=40",
  ];
  // `Promise.all` keeps the order of the queries, so the fourth figure, 1, belongs to the urgency
  // with an empty value.
  expect(await Promise.all(queries.map(count))).toEqual([18, 4, 4, 1, 2, 3]);
});

describe("the inbox", () => {
  it("goes on at its key, and ends at none", async () => {
    const keys: (number | null)[] = [];
    const rows: Notification[] = [];
    // The update step runs after the body, so it stores the key just received: 0 brings 30, 30
    // brings 60, and 60 brings no key, which is stored as null and ends the loop. The three pages
    // hold 65 rows together.
    for (let key: number | null = 0; key !== null; keys.push(key)) {
      const answer: ListAnswer = await ask(`/notifications?&type=detailed&limit=30&offset=${key}&last_key=${key}`);
      rows.push(...(answer.notifications ?? []));
      key = answer.last_key ?? null;
    }
    expect([keys, rows.length]).toEqual([[30, 60, null], 65]);
  });

  // The type `priority` gives 20 rows, 6 of them unread. Marking all notifications as read must
  // bring the unread ones to 0.
  it("shows posts about the member, and posts that they have not read", async () => {
    const count = async (query: string) => (await ask(`/notifications?&type=priority${query}`)).notifications.length;
    expect([await count(""), await count("&unread_posts=1")]).toEqual([20, 6]);
    await ask("/tracking_read_posts?read_type=all_notifications", "peter", "POST");
    expect(await count("&unread_posts=1")).toBe(0);
  });
});

describe("a search", () => {
  it("marks the words where they stand, in posts and in files", async () => {
    const [first] = (await ask("/search?&q=hand%20tools")).posts;
    expect(first.search_highlight).toEqual([
      "<em>Hand</em> <em>tools</em> come out of the team's own budget, machines do not.",
    ]);
    // A search in attachments groups its marked passages by post id first, here 603.
    expect(await ask("/search?&q=budget&adv_in_attach=1")).toMatchObject({
      search_total: 1,
      file_highlights: { 603: { 3: { post_id: 603, blurbs: [expect.stringContaining("<em>budget</em>")] } } },
    });
  });

  // A saved search is found by its query, without regard to the page asked for. An unsaved one
  // gives an empty object on the first page, and later pages leave the key out.
  it("is recognised when it was saved, on its first page", async () => {
    const saved = async (query: string) => (await ask(`/search?${query}`)).saved_searches;
    expect(await saved("&q=team%20lunch&limit=30&offset=0")).toEqual({
      search_id: 1,
      name: "Team Lunch",
      subscribed: 1,
    });
    // The bare percent sign is not a valid escape in an address, yet the search has to be
    // recognised.
    expect(await saved("&q=100%&limit=30&offset=0")).toMatchObject({ search_id: 2 });
    expect(await saved("&q=lunch&limit=30&offset=0")).toEqual({});
    expect(await saved("&q=lunch&limit=30&offset=30")).toBeUndefined();
    const { search_id } = await ask("/saved_searches", "peter", "POST", {
      params: "&q=lunch",
      name: "L",
      subscribed: "1",
    });
    await ask(`/saved_searches/${search_id}`, "peter", "PUT", { subscribed: "0" });
    // Without limit and offset the request still counts as a first page. The fields were sent as
    // strings, but `subscribed` comes back as a number.
    expect(await saved("&q=lunch")).toEqual({ search_id, name: "L", subscribed: 0 });
    // A saved search belongs to the member who made it, so ann may not delete peter's.
    expect(await ask(`/saved_searches/${search_id}`, "ann", "DELETE")).toMatchObject({ status: 405 });
  });

  // The rows are told apart by title. "ann" also matches inside a name, as in Hannah, and
  // regardless of case.
  it("finds rooms and members as rows of their own", async () => {
    const titles = async (query: string) => (await ask(query)).posts.map((row: { title: string }) => row.title);
    expect(await titles("/search?q=&form_id_i=13&adv_training=incomplete")).toEqual(["Fire safety", "First steps"]);
    expect(await titles("/search?q=ann&form_id_i=11")).toEqual(["Ann Lee", "Anna Berg", "Hannah Cole"]);
    expect(await titles("/loops?q=house&my=0")).toEqual(["Open house"]);
    expect(await titles("/loops/1/chat?q=&my=4&limit=2")).toEqual(["All hands", "Ann Lee, Peter Plain"]);
    expect(await titles("/loops/12/members?q=ann")).toEqual(["Ann Lee", "Anna Berg", "Hannah Cole"]);
  });
});

it("completes titles", async () => {
  const { posts } = await ask("/search.json?q=title:quarter&limit=30&offset=0&autosearch=1");
  expect(posts).toMatchObject([{ item_text: "Quarterly report", url: "/posts/345", post_list_url: false }]);
});

it("marks all posts of a list as read", async () => {
  // The limit has to exceed the 150 unread posts, or the count would stop at the page size.
  const unread = async () => idsOf(await ask("/loops/30/posts?unread_posts=1&limit=200")).length;
  expect(await unread()).toBe(150);
  await ask("/tracking_read_posts?read_type=mark_all_viewed_in_loop&loop_id=30", "peter", "POST");
  expect(await unread()).toBe(0);
  // A post in another room stays unread, so the marking did not reach beyond room 30.
  expect(idsOf(await ask("/private_posts?unread_posts=1"))).toEqual([612]);
});

// One member is added and another removed, so exactly one alias is left.
it("keeps what the member follows", async () => {
  await ask("/members/7/subscribed/0", "peter", "POST");
  await ask("/members/12/subscribed/0", "peter", "DELETE");
  await ask("/subscribed/5?hash_tag=paint", "peter", "POST");
  const { subscribed } = await ask("/subscribed");
  expect(subscribed.members.map(({ alias }: { alias: string }) => alias)).toEqual(["jdoe"]);
  // Following a room and following its folders are separate: the room is not followed, while two
  // of its three folders are.
  expect(subscribed.loops.find(({ loop_id }: { loop_id: number }) => loop_id === 12)).toMatchObject({
    loop_subscribed: 0,
    folders: [{ folder_subscribed: 1 }, { folder_subscribed: 0 }, { folder_subscribed: 1 }],
  });
  expect((await ask("/members/7/profiles")).profiles).toMatchObject([{ user_id: 7, is_subscribed: 1 }]);
  // The same tag was accepted under 5 above and is refused under 12.
  expect(await ask("/subscribed/12?hash_tag=paint", "peter", "POST")).toMatchObject({ status: 405 });
});
