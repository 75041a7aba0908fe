/*
 * Pins down the content of the generated demo organisation, so that a change to its data shows up
 * here first. One organisation is created for a fixed time and shared by all the tests, which read
 * it directly or through the functions that present it and check rights. The helpers at the top
 * pick out posts and count them, mostly from the view of Peter, member 5. Nothing here may change
 * the records, since the last test compares them with a second organisation.
 */
import { describe, expect, it, test } from "vitest";
import { answerOf, assigneesOf, concerns, hasCompleted, isOfType } from "./answers.ts";
import { createOrganisation, postsOf } from "./organisation.ts";
import { presentForm } from "./present/forms.ts";
import { inboxOf } from "./present/inbox.ts";
import { profileLists } from "./present/profiles.ts";
import { presentRoom } from "./present/rooms.ts";
import type { PostRecord } from "./records.ts";
import { roomsAdministeredBy, roomsOf } from "./rights.ts";

/**
 * In seconds, like the times in the records. Months count from 0, so 2 is March, and the day is a
 * Wednesday. The fixed time keeps counts such as the overdue tasks the same on every day.
 */
const t0 = Date.UTC(2026, 2, 4, 15) / 1000;
const organisation = createOrganisation(t0);
const { members, posts, rooms } = organisation;

/**
 * A wrong id stops with a clear message here, instead of an undefined value that might pass
 * further on.
 */
const member = (id: number) => members.get(id) ?? expect.fail(`No member ${id}`);
const room = (id: number) => rooms.get(id) ?? expect.fail(`No room ${id}`);
const post = (id: number) => posts.get(id) ?? expect.fail(`No post ${id}`);
const peter = member(5);

const visible = [...posts.values()].filter((each) => each.status === "visible");
/**
 * Posts in rooms that Peter does not belong to are left out, even if he could open those rooms.
 */
const forPeter = visible.filter((each) => rooms.get(each.loop_id)?.members.has(5));
/**
 * Takes any iterable, such as the values of a map. An iterator is used up by one count, so callers
 * ask the map for a new one each time.
 */
const count = <Item>(items: Iterable<Item>, test: (item: Item) => unknown) => [...items].filter(test).length;
/**
 * Counts how often each value occurs: ["a", "b", "a"] gives { a: 2, b: 1 }. The values become keys
 * of an object, so numbers turn into strings, which the expected objects do as well.
 */
const sizes = (values: unknown[]) =>
  Object.fromEntries([...new Set(values)].map((value) => [value, count(values, (each) => each === value)]));

/**
 * Counts members, not matches: someone whose name and alias both contain the text counts once. The
 * text has to be in lower case, and the domain of the email is cut off so that it cannot match.
 */
const found = (text: string) =>
  count(members.values(), (each) =>
    [each.display_user_name, each.alias, each.email.split("@")[0]].some((name) => name?.toLowerCase().includes(text)),
  );
/**
 * Includes completed tasks and is not limited to the member's rooms; a task counts if its
 * assignees concern the member.
 */
const tasksOf = (id: number) =>
  visible.filter((each) => isOfType(organisation, each, "task") && concerns(member(id), each.values.assigned_to));
/**
 * Asks about Peter, whoever the post is assigned to. For other people `hasCompleted` has to be
 * called with their own record, as for John below.
 */
const isOpen = (each: PostRecord) => !hasCompleted(organisation, peter, each);
/**
 * The type is taken from the third parameter of `isOfType`, so a misspelt one does not compile.
 */
const ofType = (type: Parameters<typeof isOfType>[2]) => forPeter.filter((each) => isOfType(organisation, each, type));
/**
 * Goes through all rooms, with or without Peter; he is only the one for whom they are presented.
 */
const trainingRooms = [...rooms.values()].filter((each) => presentRoom(organisation, peter, each).contains_training);

// Each row holds a label, the actual value and the expected one. The actual values are worked out
// while the table is built, before any of its tests runs, so an exception in one row stops all of
// them and not just its own test.
describe("the demo organisation", () => {
  // Journeys and the documentation rely on these numbers.
  test.each<[string, unknown, unknown]>([
    ["look-up of a few members", found("an") <= 10, true],
    ["look-up of three members", found("ann"), 3],
    ["look-up of more than a page", found("e") > 100, true],
    ["groups", organisation.groups.size, 41],
    [
      "members with a picture among the generated",
      count(members.values(), (each) => each.user_id > 100 && each.user_avatar_src),
      150,
    ],
    ["rooms that Tina administers", roomsAdministeredBy(organisation, member(3)), [1, 2, 15, 22, 23, 27, 28]],
    ["rooms that Rosa administers", roomsAdministeredBy(organisation, member(4)), [3, 12]],
    ["rooms of the newcomer", roomsOf(organisation, member(10)), []],
    ["rooms of the outsider", roomsOf(organisation, member(11)).map((each) => each.loop_id), [4, 25]],
    ["public and private rooms without Peter", [8, 20, 50].filter((id) => !room(id).members.has(5)), [20, 50]],
    [
      "members by room",
      [4, 7, 9, 10, 21, 24, 25, 26, 29, 31].map((id) => room(id).members.size),
      [24, 2, 5, 6, 4, 1, 5, 3, 120, 120],
    ],
    ["learners of the great course", room(50).members.size - room(50).admins.size, 250],
    [
      "posts by room",
      [1, 2, 5, 6, 8, 10, 11, 12, 13, 14, 15, 16, 18, 19, 30, 38, 50].map(
        (id) => postsOf(organisation, room(id)).length,
      ),
      [12, 6, 8, 2, 0, 4, 0, 75, 65, 6, 40, 0, 45, 9, 150, 4, 3],
    ],
    [
      "chat messages",
      sizes([...organisation.messages.values()].map((each) => each.loop_id)),
      { 4: 120, 7: 3, 9: 20, 21: 6, 29: 49 },
    ],
    ["unread posts of the road map", presentRoom(organisation, peter, room(30)).unread, 150],
    ["Peter's open tasks", tasksOf(5).filter(isOpen).length, 45],
    ["his overdue tasks", count(tasksOf(5), (each) => Number(each.values.due_date) < t0), 5],
    ["his tasks without a date", count(tasksOf(5), (each) => !each.values.due_date), 10],
    ["John's tasks", tasksOf(7).map((each) => hasCompleted(organisation, member(7), each)), [true, false, true]],
    [
      "completed jobs of the office",
      count(postsOf(organisation, room(19)), (each) => each.values.done === "completed"),
      7,
    ],
    ["assignees by name and group", assigneesOf(organisation, post(450)).length > 6, true],
    ["Ann's answer to a new group task", answerOf(member(12), post(461)), undefined],
    ["Peter's lessons", [5, 6].map((id) => presentRoom(organisation, peter, room(id)).total_training_complete), [3, 1]],
    ["policies that he has not accepted", ofType("policy").filter(isOpen).length, 1],
    [
      "training rooms: all, Lena's, Peter's",
      [trainingRooms, ...[8, 5].map((id) => trainingRooms.filter((each) => each.members.has(id)))].map(
        (all) => all.length,
      ),
      [60, 45, 2],
    ],
    [
      "events that he will attend",
      count(
        ofType("event"),
        (each) => answerOf(peter, each) === "Attending" && Number(each.values.event_datetime?.start_datetime) > t0,
      ),
      2,
    ],
    ["events that he attended", profileLists(organisation, peter, peter, t0).events_attended.length, 13],
    ["rooms shared with the newcomer", profileLists(organisation, member(10), peter, t0).shared_loops, []],
    ["event rooms", new Set([...ofType("event"), ...ofType("event_vo")].map((each) => each.loop_id)).size, 9],
    [
      "answers to the works meeting",
      sizes([...post(361).answers.values()].map((each) => each.value)),
      { Attending: 70, "Not Attending": 10 },
    ],
    ["featured posts", count(forPeter, (each) => each.featured_post), 3],
    [
      "tickets by status",
      sizes(postsOf(organisation, room(15)).map((each) => each.values.ticket_status)),
      { Open: 6, Assigned: 8, "In%20Review": 4, Closed: 22 },
    ],
    [
      "open tickets about printers",
      count(
        postsOf(organisation, room(15)),
        (each) => each.values.ticket_status === "Open" && /printer/i.test(each.title),
      ),
      3,
    ],
    [
      "who answers tickets",
      new Set(postsOf(organisation, room(15)).map((each) => JSON.stringify(each.values.assigned_to))).size,
      12,
    ],
    ["rows of Peter's inbox", inboxOf(organisation, peter).length, 65],
    ["rows about himself", count(inboxOf(organisation, peter), ([latest]) => latest?.priority), 20],
    [
      "the first row",
      inboxOf(organisation, peter)[0]?.map((each) => [each.post_id, each.viewed, each.comment_id > 0]),
      [
        [345, 0, true],
        [345, 0, false],
        [345, 0, false],
      ],
    ],
    [
      "unread mentions",
      count(organisation.notifications.values(), (each) => each.type === "mentioned" && !each.viewed),
      3,
    ],
    [
      "rooms by form",
      [4, 7, 12]
        .map((id) => organisation.forms.get(id))
        .map((form) => form && presentForm(organisation, form).loops.length),
      [3, 1, 0],
    ],
  ])("%s", (_, actual, expected) => {
    expect(actual).toEqual(expected);
  });

  it("spreads the sales posts over today, yesterday, Monday, last week and the time before", () => {
    // The starts of today, yesterday, Monday and the week before, newest first. Day -5 counts back
    // from the end of February, to the Monday one week before day 2.
    const starts = [4, 3, 2, -5].map((day) => Date.UTC(2026, 2, day) / 1000);
    // Because the starts descend, the first one that is not after the last comment names the
    // period. A comment from yesterday noon fails for index 0 and gives 1; anything older than all
    // four gives -1.
    const bucket = ({ last_comment }: PostRecord) => starts.findIndex((start) => last_comment >= start);
    // The five numbers add up to 75, the number of posts that the table above expects in this
    // room.
    expect(sizes(postsOf(organisation, room(12)).map(bucket))).toEqual({ 0: 5, 1: 4, 2: 3, 3: 10, "-1": 53 });
  });

  it("speaks of a budget only where searches shall find it", () => {
    // Collects the text of each post under its id: title, tags and body first, then comments and
    // atoms. A word in a comment therefore counts for its post.
    const words = new Map(
      [...posts.values()].map((each) => [each.post_id, JSON.stringify([each.title, each.tags, each.values.body])]),
    );
    for (const { post_id, body } of organisation.comments.values()) words.set(post_id, words.get(post_id) + body);
    for (const { post_id, text } of organisation.atoms.values()) words.set(post_id, words.get(post_id) + text);
    const ids = [...words].filter(([, text]) => /budget/i.test(text)).map(([id]) => id);
    // Without a comparator the ids are sorted as text, which is also their numerical order as long
    // as they have the same number of digits.
    expect(ids.sort()).toEqual([600, 601, 602, 603, 604, 605]);
  });

  it("is the same at every start and shares nothing with the one before", () => {
    // Collects every object that can be reached from a value. `seen` is both the result and the
    // guard against endless loops, as records may refer to each other. The keys of maps are not
    // followed, only their values.
    const reached = (value: unknown, seen = new Set<unknown>()): Set<unknown> => {
      if (typeof value !== "object" || value === null || seen.has(value)) return seen;
      seen.add(value);
      const inside = value instanceof Map || value instanceof Set ? value.values() : Object.values(value);
      for (const each of inside) reached(each, seen);
      return seen;
    };
    const other = createOrganisation(t0);
    // Also fails if one of the tests above has changed the first organisation.
    expect(other).toEqual(organisation);
    const before = reached(organisation);
    // Compares by identity, not by content: equal copies pass, but a single array or record used
    // by both organisations would be listed. Changes made in one would then show up in the other.
    expect([...reached(other)].filter((each) => before.has(each))).toEqual([]);
  });
});
