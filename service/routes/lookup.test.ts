/*
 * Sends look-ups to the application's answers directly, with the headers of a session that is
 * started for the asking member. The tests compare the ids of the hits in their order, and the
 * total where paging matters. They share one service, so they rely on its initial data staying as
 * it is.
 */
import { expect, test } from "vitest";
import type { SearchLookupReply } from "../../app/types/lookup.ts";
import { createAnswers } from "../app.ts";
import { Service } from "../service.ts";

const service = new Service();
const answerTo = createAnswers(service);

async function lookUp(query: string, user_id = 5) {
  const member = service.organisation.members.get(user_id) ?? expect.fail(`No member ${user_id}`);
  const { shared_key, session_key } = service.sessions.start(member);
  // Without auto=1 the look-up passes the request on to the next handler.
  const address = `http://localhost/search.json?auto=1&${query}`;
  const headers = { yv: "4", "x-zelto-shared-key": shared_key, "x-zelto-session-key": session_key };
  const answer = answerTo(address, true) ?? expect.fail("Nobody answers");
  const response = await answer(new Request(address, { headers }));
  const { search }: SearchLookupReply = await response.json();
  return { total: search.total, ids: search.hits.map((hit) => hit._id) };
}

// The text R%2526D reaches the route as R%26D, and typedText decodes it once more to R&D. The text
// 100%25%25zz arrives as 100%%zz, where no percent sign has two hexadecimal digits after it, so it
// stays as it is.
test.each([
  ["members by name", "type=1&q=ann", ["users-12", "users-14", "users-22"]],
  ["members of the room first", "type=1&q=e&loop_id=7&limit=2", ["users-5", "users-12"]],
  ["a member by his address", "type=1&q=peter%40acme.test", ["users-5"]],
  ["nobody who has left", "type=1&q=dora", []],
  ["text encoded twice", "type=9&q=R%2526D", ["groups-3"]],
  ["text that only looks encoded", "type=9&q=100%25%25zz", []],
  ["hashtags", "type=2&q=BUD", ["hashtag-2"]],
  ["records of a data set", "type=3&data_set_id_i=1&q=M%C3%BCller%20%26%20Co", ["dataset-S01"]],
  ["rooms that he may see", "type=4&q=room", ["loop-17", "loop-43"]],
  ["posts by alternate id", "type=11&q=gearbox&status=visible", ["post-way-of-a-gearbox"]],
  ["members and groups", "type=12&q=night", ["groups-4"]],
])("finds %s", async (_, query, ids) => {
  expect((await lookUp(query)).ids).toEqual(ids);
});

test("counts all matches and gives a page of them", async () => {
  const first = await lookUp("type=1&limit=100&offset=0&q=");
  const last = await lookUp("type=1&limit=100&offset=300&q=");
  expect(first.ids).toHaveLength(100);
  // This holds only while there are between 300 and 400 matches: with 340 the last page has 40,
  // but with more than 400 it would be cut off at 100.
  expect(last.ids).toHaveLength(first.total - 300);
});

test("shows a member from outside only their own rooms", async () => {
  expect((await lookUp("type=4&limit=100&q=", 11)).ids).toEqual(["loop-4", "loop-25"]);
});
