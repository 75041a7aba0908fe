/*
 * Checks the post search by running query texts, as a page would send them, against one sample
 * organisation. A table covers words, places, people, times and form fields; the tests after it
 * cover access, member pages, order and time zones. The organisation is shared and created once,
 * so a change made by one test is seen by those after it.
 */
import { expect, test } from "vitest";
import { createOrganisation } from "./organisation.ts";
import { findPosts } from "./searchFilters.ts";

/**
 * Months count from 0 here, so this is 4 March 2026, 15:00 UTC, in seconds. A fixed time keeps the
 * dates in the queries valid.
 */
const t0 = Date.UTC(2026, 2, 4, 15) / 1000;
const organisation = createOrganisation(t0);

/** The ids of the found posts. */
function find(query: string, user_id = 5): number[] {
  const asking = organisation.members.get(user_id) ?? expect.fail(`No member ${user_id}`);
  const parameters = Object.fromEntries(new URLSearchParams(query));
  return findPosts({ organisation, asking, parameters }).map((post) => post.post_id);
}

/**
 * Compares as numbers, since sort would otherwise order them as text and put 10012 before 77.
 */
const sorted = (ids: number[]) => ids.sort((one, other) => one - other);

// The rows compare sorted ids, so they say nothing about order. A star leaves a range open, and a
// bound that cannot be read, as in "a lot", limits nothing. Empty choices and unknown parameters
// do not narrow the result either.
test.each<[string, number[]]>([
  // Words
  ["q=budget", [600, 601, 602]],
  ["q=BUDGET the numbers", [600]],
  ["q=%23budget", [600]],
  ["q=budget&adv_include_archived=1", [600, 601, 602, 604, 605]],
  ["q=budget&adv_loops=1&status=archived", [604, 605]],
  ["q=budget&adv_in_attach=1", [603]],
  ["q=canteen menu", [77]],
  ["q=canteen menu&adv_exclude_comments=1", []],
  // Places, people, times
  ["q=&folder_id_i=102", [700, 701]],
  ["q=&loop_id=1&form_id_i=9", [700, 701]],
  ["q=budget&adv_members=12&txt_adv_members=Ann Lee", [600, 601, 602]],
  ["q=budget&adv_members=ann@acme.test", [600, 601, 602]],
  ["q=budget&adv_members=7", []],
  ["q=budget&adv_start=2026-02-22&adv_end=02/22/2026", [600]],
  ["q=budget&adv_end=2026-02-20", [602]],
  ["q=plan&loop_id=1&adv_has_file=1", [603]],
  ["q=&adv_list_filter=pp", [610, 611, 612]],
  ["q=budget&adv_list_filter=home", [600, 601, 602]],
  // Fields, as either form writes them
  ["q=&form_id_i=9&color=Blue", [701]],
  ["q=&form_id_i=9&color=Red||Blue", [700, 701]],
  ["q=&form_id_i=9&color=,Red", [700, 701]],
  ["q=&form_id_i=9&amount=[6 TO *]", [701]],
  ["q=&form_id_i=9&amount=[* TO 5]", [700]],
  ["q=&form_id_i=9&amount=[a lot TO *]", [700, 701]],
  ["q=&form_id_i=9&ordered_on=[2026-01-23 TO *]", [700, 701]],
  ["q=&form_id_i=9&ordered_on=[01/24/2026 TO *]", []],
  ["q=&form_id_i=9&supplier=S01 || S02&txt_supplier=xxORxx", [700]],
  ["q=&form_id_i=9&contact_person=12,40", [700, 701]],
  ["q=&form_id_i=9&rush=0", [700, 701]],
  ["q=&form_id_i=9&rush=1", []],
  ["q=printer&urgency=||&ticket_status=Open&form_id_i=7", [500, 501, 502]],
  ["q=&form_id_i=7&ticket_status=In Review&adv_loops=15,1", [514, 515, 516, 517]],
  ["q=&form_id_i=18&state=In work", [354]],
  ["q=&form_id_i=4&assigned_to=jdoe", [451, 452]],
  ["q=&form_id_i=8&adv_policy=incomplete", [383]],
  ["q=&form_id_i=6&adv_training=incomplete&loop_id=6", [379]],
  // Unknown parameters
  ["q=budget&nobody=knows&limit=30&constructor=1", [600, 601, 602]],
])("finds by %s", (query, ids) => {
  expect(sorted(find(query))).toEqual(ids);
});

test("reaches no further than the member", () => {
  const rooms = (ids: number[]) => new Set(ids.map((id) => organisation.posts.get(id)?.loop_id));
  expect(rooms(find("q=", 11))).toEqual(new Set([25]));
  // Asking for all rooms does not open room 50 to member 5, whereas member 1 reaches room 201 only
  // by asking so.
  expect(rooms(find("q=&adv_search_all_loops=1")).has(50)).toBe(false);
  expect([find("q=", 1), find("q=&adv_search_all_loops=1", 1)].map((ids) => rooms(ids).has(201))).toEqual([
    false,
    true,
  ]);
});

test("finds members by their pages, others only for who manages them", () => {
  expect(find("q=ann&form_id_i=11")).toHaveLength(3);
  expect(find("q=ann&form_id_i=11&department=Sales&city=Lyon")).toEqual([10_012]);
  // The same query finds nothing for member 5 and one page for member 3.
  expect([5, 3].map((user_id) => find("q=dora&form_id_i=11&adv_search_disabled=1", user_id))).toEqual([[], [10_013]]);
});

test("puts the latest first, or what is named so", () => {
  // Not sorted here, because the order itself is the result.
  expect(find("q=budget")).toEqual([600, 601, 602]);
  expect(find("q=tools&loop_id=1&adv_sort_relevance=1")[0]).toBe(601);
});

test("finds a day by its date, wherever it was picked", () => {
  const order = organisation.posts.get(700)?.values;
  // In winter Berlin is one hour ahead of UTC, so 23:00 on 4 March is already 5 March there, and a
  // search for that single day has to find it.
  const midnightInBerlin = Date.UTC(2026, 2, 4, 23) / 1000;
  // Changes the shared organisation. This test has to stay behind the table, where the range from
  // 24 January expects no order at all.
  Object.assign(order ?? {}, { ordered_on: midnightInBerlin });
  expect(find("q=&form_id_i=9&ordered_on=[2026-03-05 TO 2026-03-05]")).toEqual([700]);
});
