/*
 * Checks the rights functions against a sample organisation. Each table row pairs a record's id
 * with exactly the members who should pass, so a right given too widely fails just like one that
 * is missing. The tests share one organisation and only read it, except for the wiki test, which
 * changes a post and so builds its own.
 */
import { expect, test } from "vitest";
import { createOrganisation } from "./organisation.ts";
import { hasLevel, isRoomAdministrator, mayEdit, mayPost, maySee } from "./rights.ts";

const organisation = createOrganisation(1_772_636_400);
const { members, rooms, posts } = organisation;
/**
 * An unknown id fails the test at once with that id in the message, so a wrong number cannot pass
 * as a member without rights.
 */
const of = <Item>(records: Map<number, Item>, id: number) => records.get(id) ?? expect.fail(`Nothing has the id ${id}`);

const [sue, alan, tina, rosa, peter, john, nina, eve, ann] = [1, 2, 3, 4, 5, 7, 10, 11, 12];

/** Those of the listed members who have a right. */
const allowed = (right: typeof maySee, what: Parameters<typeof maySee>[2]) =>
  [sue, alan, tina, rosa, peter, john, nina, eve, ann].filter((id) => right(organisation, of(members, id), what));

// Tina's level is "team", below the "app" that opens rooms to non-members, so room 17 leaves her
// out. Room 26 leaves out even Sue, the highest level, because private posts are refused before
// levels count.
test.each([
  ["a public room, every internal member", 20, [sue, alan, tina, rosa, peter, john, nina, ann]],
  ["a private room, its members and the highest levels", 17, [sue, alan, rosa, peter, john, ann]],
  ["a room with partners, those who are in it", 25, [sue, alan, peter, eve, ann]],
  ["private posts, nobody but those who share them", 26, [peter, john, ann]],
])("see: %s", (_, id, expected) => {
  expect(allowed(maySee, of(rooms, id))).toEqual(expected);
});

// A draft is settled before rooms and levels are looked at, so not even Sue sees post 352. A
// profile has no room, which opens it to everybody, Eve included.
test.each([
  ["a draft, its author", 352, [peter]],
  ["a question to the council, its author and the administrators", 22002, [sue, alan, tina, john]],
  ["a private post", 610, [peter, john, ann]],
  ["a profile, everybody", 10_005, [sue, alan, tina, rosa, peter, john, nina, eve, ann]],
])("see: %s", (_, id, expected) => {
  expect(allowed(maySee, of(posts, id))).toEqual(expected);
});

// Editing needs the right to see, unless the member is the author. That keeps Sue and Alan from
// private post 611. Without a room, the level "team" is enough, so Tina may edit the profile.
test.each([
  ["a post, its author and the administrators", 123, [sue, alan, tina, peter]],
  ["a private post, its author alone", 611, [peter]],
  ["a profile, its owner and team administrators", 10_005, [sue, alan, tina, peter]],
])("edit: %s", (_, id, expected) => {
  const post = of(posts, id);
  const may = [sue, alan, tina, rosa, peter, john, nina, eve, ann].filter((one) =>
    mayEdit(organisation, of(members, one), post),
  );
  expect(may).toEqual(expected);
});

// The post is changed here, so its maps come from a fresh organisation and the shared one stays as
// it was for the other tests.
test("in a wiki every member of the room edits, and nobody from outside", () => {
  const { rooms, posts, members } = createOrganisation(0);
  const post = of(posts, 20001);
  post.wiki = 1;
  const wiki = { ...organisation, rooms, posts, members };
  expect([rosa, peter, nina].map((id) => mayEdit(wiki, of(members, id), post))).toEqual([true, false, false]);
});

// Peter separates the two rooms: he may post in 8 as a plain member, but not in 23. Nina fails in
// both, because without membership the setting makes no difference.
test("only administrators post where the room says so", () => {
  const may = (room: number) =>
    [alan, tina, peter, nina].map((id) => mayPost(organisation, of(members, id), of(rooms, room)));
  expect(may(23)).toEqual([true, true, false, false]);
  expect(may(8)).toEqual([true, true, true, false]);
});

test("a level includes the lower ones, and the two highest administer every room", () => {
  const ids = [sue, alan, tina, peter];
  const withLevel = (level: Parameters<typeof hasLevel>[1]) => ids.filter((id) => hasLevel(of(members, id), level));
  expect([withLevel("team"), withLevel("app"), withLevel("super")]).toEqual([[sue, alan, tina], [sue, alan], [sue]]);
  // Tina is absent because "team" gives no right over a room that does not name her as an
  // administrator.
  expect(ids.filter((id) => isRoomAdministrator(organisation, of(members, id), of(rooms, 12)))).toEqual([sue, alan]);
});
