// @vitest-environment jsdom
import type { Field } from "app/types/forms";
import { expect, test } from "vitest";
import { createQValue, parseUrlParams } from "./searchAddress";
import { emptyState, type FieldValues, type SearchedForm } from "./searchState";

/**
 * The cast is enough because createQValue reads nothing but the names of the fields.
 */
const withFields = (form_id: number | string, ...names: string[]): SearchedForm => ({
  form_id,
  name: "Form",
  fields: names.map((name) => ({ name }) as Field),
});

/**
 * The values are laid over the empty state, so "q" and the sort order come first and a tick such
 * as adv_has_file is written after "&adv_sort_relevance=1".
 */
const written = (values: FieldValues, selectedForm = emptyState.selectedForm) =>
  createQValue({ ...emptyState, fieldValues: { ...emptyState.fieldValues, ...values }, selectedForm });

/**
 * The names hold characters that have a meaning in an address. The comma in "Lunch, tea" must
 * become %2C, while the one between two names stays bare.
 */
const rooms = [
  { id: "2", text: "R&D #1" },
  { id: "5", text: "Lunch, tea" },
];

// Each row has a name, the expected query, the values and perhaps a form. The text "0" is written
// as "&size=0", since only empty values and the number 0 are dropped; color is left out because
// the form has no such field. The form id "-1" gives "&adv_in_attach=1" in place of a form_id_i.
test.each<[string, string, FieldValues, SearchedForm?]>([
  ["nothing", "&adv_sort_relevance=1", {}],
  ["words that look like an address", "a%26b%3D1 %23c 100%25&adv_sort_relevance=1", { q: "a&b=1 #c 100%" }],
  [
    "what was picked first",
    "&adv_loops=2,5&txt_adv_loops=R%26D %231,Lunch%2C tea&adv_sort_relevance=1",
    { adv_loops: rooms },
  ],
  [
    "ticks, but no empty boxes",
    "&adv_sort_relevance=1&adv_has_file=1",
    { adv_has_file: 1, adv_has_image: null, adv_start: "" },
  ],
  [
    "the fields of the form alone",
    "&adv_sort_relevance=1&size=0&form_id_i=9",
    { size: "0", color: "Red" },
    withFields(9, "size"),
  ],
  [
    "every urgency of open tickets",
    "budget&urgency=||&adv_sort_relevance=1&ticket_status=Open&form_id_i=7",
    { q: "budget", ticket_status: "Open" },
    withFields(7, "ticket_status"),
  ],
  ["the insides of attachments", "&adv_sort_relevance=1&adv_in_attach=1", {}, withFields("-1")],
])("writes %s", (_, query, values, form) => {
  expect(written(values, form)).toBe(query);
});

test("says that highlights are off", () => {
  expect(createQValue(emptyState, false)).toBe("&adv_sort_relevance=1&adv_no_highlight=1");
});

// Each row is an address and what is written after reading it. A lone "%" is kept and encoded as
// %25, and a picked id without a name uses the id, so 12 is also its text. With form_id_i=7 the
// ticket_status is lost, because a form read from the address has no fields yet.
test.each([
  [
    "q=budget&adv_members=12&txt_adv_members=Ann&adv_include_archived=1",
    "budget&adv_members=12&txt_adv_members=Ann&adv_sort_relevance=1&adv_include_archived=1",
  ],
  ["q=100%&adv_start=03/07/2021", "100%25&adv_sort_relevance=1&adv_start=03/07/2021"],
  ["q=x&most_recent=1&unknown=1", "x&most_recent=1"],
  ["form_id_i=7&ticket_status=Open", "&adv_sort_relevance=1&form_id_i=7"],
  ["q=&adv_members=12", "&adv_members=12&txt_adv_members=12&adv_sort_relevance=1"],
  // The classic tray writes addresses like the next one.
  [
    "q=&adv_loops=2,5&txt_adv_loops=R%26D%20OR%20Lunch",
    "&adv_loops=2,5&txt_adv_loops=R%26D,Lunch&adv_sort_relevance=1",
  ],
  [
    "q=&adv_loops=2,5&txt_adv_loops=R%26D%20%231,Lunch%2C%20tea",
    "&adv_loops=2,5&txt_adv_loops=R%26D %231,Lunch%2C tea&adv_sort_relevance=1",
  ],
])("reads ?%s back", (query, again) => {
  expect(createQValue(parseUrlParams(`?${query}`))).toBe(again);
});
