// @vitest-environment jsdom
import jQuery from "jquery";
import { beforeEach, expect, it, vi } from "vitest";
import { AutoCompleteCollection } from "./AutoCompleteCollection";

/**
 * The settings of each request, and the events in their order with the ids they carried.
 */
let asked: JQueryAjaxSettings[];
let told: [string, unknown][];
let suggestions: AutoCompleteCollection;

beforeEach(() => {
  asked = [];
  told = [];
  // Nothing is answered by itself: a test calls `success` when it wants, even after a later
  // request. The mock reads `asked` at each call, so `type` can replace the array.
  vi.spyOn(jQuery, "ajax").mockImplementation(((settings: JQueryAjaxSettings) => asked.push(settings)) as never);
  suggestions = new AutoCompleteCollection();
  for (const event of ["visible:local", "visible:add", "empty"]) {
    suggestions.on(event, (given?: (number | { id: number })[]) =>
      told.push([event, given?.map((each) => (typeof each === "object" ? each.id : each))]),
    );
  }
});

const member = (user_id: number, first_name: string) => ({
  type: "users",
  _id: `users-${user_id}`,
  user_id,
  first_name,
  last_name: "Lee",
  alias: `m${user_id}`,
});
/**
 * The suggestion takes `_id` as its id, while a member's is the bare number. Hashtag 1 and member
 * 1 can therefore both be in the collection.
 */
const hashtag = (interest_id_i: number, name: string) => ({
  type: "hashtag",
  _id: `hashtag-${interest_id_i}`,
  interest_id_i,
  hashtag: name,
});

/** Types a word and says which requests went out and what the list was told meanwhile. */
function type(word: string, trigger?: string) {
  asked = [];
  told = [];
  suggestions.autoComplete(word, trigger);
  return [asked.map(({ url }) => url?.replace("/search.json?auto=1&", "")), told];
}

/**
 * Without a request given, it answers the first one since the last `type`. Without a total, the
 * hits count as all there are.
 */
function answer(hits: object[], total = hits.length, request = asked[0]) {
  told = [];
  (request?.success as ((reply: object) => void) | undefined)?.({ search: { total, hits } });
  return told;
}

it("asks no more while it knows all that begins like the word", () => {
  // "empty" comes twice: once because the word does not continue an earlier one, once because no
  // known suggestion fits.
  expect(type("an", "@")).toEqual([
    ["q=an&type=1"],
    [
      ["empty", undefined],
      ["empty", undefined],
    ],
  ]);
  expect(answer([member(1, "Ann"), member(2, "Anna")])).toEqual([["visible:add", [1, 2]]]);
  // The total of 2 was within the limit of 10, so all matches for "an" are known and "anna" is
  // only filtered from them.
  expect(type("anna", "@")).toEqual([[], [["visible:local", [2]]]]);
  // After going back to one letter, no list is known to be complete.
  expect(type("a", "@")[0]).toEqual(["q=a&type=1"]);
});

it("goes on asking after an answer with more than one page, and announces only what is new", () => {
  type("an", "@");
  // A total of 11 is one above the limit, so the list for "an" does not count as complete.
  answer([member(1, "Ann"), member(2, "Anna")], 11);
  expect(type("ann", "@")).toEqual([["q=ann&type=1"], [["visible:local", [1, 2]]]]);
  // Member 1 was announced before and is left out. Hannah fits because the word may stand anywhere
  // in the text.
  expect(answer([member(1, "Ann"), member(3, "Hannah")])).toEqual([["visible:add", [3]]]);
});

it("asks anew when the sign before the word has changed, and keeps members and hashtags apart", () => {
  type("an", "@");
  answer([member(1, "Ann")]);
  expect(type("an", "#")[0]).toEqual(["q=an&type=2"]);
  expect(answer([hashtag(1, "plan-a1")])).toEqual([["visible:add", ["hashtag-1"]]]);
  expect(type("an")[1]).toContainEqual(["visible:local", [1, "hashtag-1"]]);
});

it("shows a late answer only as far as it fits what was typed meanwhile", () => {
  type("an", "@");
  const [slow] = asked;
  type("jo", "@");
  // Both members are added, but only the second has "jo" in the text. An empty late answer must
  // not report "empty" for the present word.
  expect(answer([member(1, "Ann"), member(2, "Jo Anna")], 2, slow)).toEqual([["visible:add", [2]]]);
  expect(answer([], 0, slow)).toEqual([]);
  // The late answer was for another word, so the service is asked for this one.
  expect(type("jon", "@")[0]).toEqual(["q=jon&type=1"]);
});

// Without a sign a word needs two letters; after a sign one is enough. Characters such as & and #
// are encoded, or they would cut the query short.
it.each([
  ["a", undefined, []],
  ["ab", undefined, ["q=ab&type=0"]],
  ["(", "@", ["q=(&type=1"]],
  ["R&D #1", "@", ["q=R%26D%20%231&type=1"]],
])("types %s after %s", (word, trigger, requests) => expect(type(word, trigger)[0]).toEqual(requests));
