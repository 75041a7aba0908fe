// @vitest-environment jsdom
import { beforeEach, expect, test } from "vitest";
import { postLink } from "./index";
import { concernsMember, type Row, RowDetails } from "./RowDetails";

/**
 * Months count from 0, so this is 4 March 2026, 15:00 UTC, in milliseconds. Passing it to
 * `RowDetails` keeps the results independent of the real clock.
 */
const now = Date.UTC(2026, 2, 4, 15);
const inHours = (hours: number) => String(now / 1000 + hours * 3600);

/**
 * Wraps each value in the record that `fieldValue` reads. The author, 12, is not the signed-in
 * member, 5, so `mayChange` can't come from having created the post.
 */
const form = (values: object): Row => ({
  user_id: 12,
  form_id: 5,
  content: {
    form: Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { name, value }])),
  } as Row["content"],
});
const details = (values: object) => new RowDetails(form(values), now);

let groups_allowed: string | number[];

beforeEach(() => {
  groups_allowed = "1,4";
  const fields = [{ name: "viewer_input", options: { values: ["Not Started", "Completed"] } }];
  // `getState` reads `groups_allowed` at each call, so a test can reassign the variable without
  // building a new store.
  window.ZELTO = {
    appRouter: { currentLoop: 14 },
    forms: { get: () => ({ get: () => fields }) },
    store: { getState: () => ({ userSettings: { user_id: 5, groups_allowed, loops_admin_of: "14" } }) },
  } as never;
});

const soon = { start_datetime: inHours(2), end_datetime: inHours(3) };
const over = { start_datetime: inHours(-3), end_datetime: inHours(-2) };
const running = { start_datetime: inHours(-1), end_datetime: inHours(1) };

// A limit of "0" means no limit, while 2 of 2 is full. The member's own answer goes before "At
// Capacity", and "Past Event" before both, though the class still shows that the member attended.
test.each([
  [soon, undefined, "No Response", "Cancel"],
  [soon, { max_responses: "2", total_attending: 2 }, "At Capacity", "Cancel"],
  [soon, { max_responses: "0", total_attending: 0 }, "No Response", "Cancel"],
  [soon, { viewer_input: "Attending", max_responses: "2", total_attending: 2 }, "Attending", "Complete"],
  [running, "Not%20Attending", "Not Attending", "Incomplete"],
  [over, { viewer_input: "Attending" }, "Past Event", "Complete"],
  [over, undefined, "Past Event", "Cancel"],
])("event %j answered %j: %s", (event_datetime, viewer_input, answer, state) => {
  const event = details({ event_datetime, viewer_input }).event();
  expect(event).toMatchObject({ answer, className: `eventFormStatus${state}` });
});

const open = [{ completed: true }, { completed: false }];

// One open prerequisite is enough to block, but not once the answer is 1. "pending" counts as
// unticked for a policy, whereas `training` checks it before the prerequisites.
test.each([
  [1, open, "Accepted", "Complete"],
  [{ viewer_input: 1 }, undefined, "Accepted", "Complete"],
  [undefined, open, "Prerequisite Not Fulfilled", "Prerequisite Not Fulfilled"],
  ["pending", open, "Prerequisite Not Fulfilled", "Pending Approval"],
  [{ viewer_input: "pending", require_approval: 1 }, undefined, "Unacknowledged", "Pending Approval"],
  [{ viewer_input: 0 }, undefined, "Unacknowledged", "Incomplete"],
])("answer %j with prerequisites %j: policy %s, lesson %s", (viewer_input, prereq_ids, policy, training) => {
  const row = details({ viewer_input, prereq_ids });
  expect([row.policy().text, row.training().text]).toEqual([policy, training]);
});

const yesterday = Date.UTC(2026, 2, 3) / 1000;
/** The next day has begun there, and not yet here. */
const tomorrowInSydney = Date.UTC(2026, 2, 4, 13) / 1000;

// Without `done` a task counts as a group task, where only assignees may change the status. An
// empty answer from an assignee falls back to the first choice, "Not Started".
test.each([
  [{ done: "in%20progress", due_date: yesterday }, "in progress", true, true],
  [{ done: "in progress", due_date: tomorrowInSydney }, "in progress", false, true],
  [{ done: "completed", due_date: yesterday }, "completed", false, true],
  // Administrators can change the status of a task, but not the answers of those whom a group task is assigned to.
  [{ viewer_input: { viewer_input: "In Progress" }, due_date: yesterday }, "In Progress", true, false],
  [{ viewer_input: "Completed", assigned_to: [undefined, { group_id: 4 }] }, "Completed", false, true],
  [{ viewer_input: "", assigned_to: [{ user_id: 5, alias: "peter" }] }, "Not Started", false, true],
])("task %j: %s", (values, status, isOverdue, mayChange) => {
  expect(details(values).task()).toMatchObject({ status, isOverdue, mayChange });
});

test("group tasks offer the answers of their form", () => {
  expect(details({ viewer_input: "" }).task().choices).toEqual(["Not Started", "Completed"]);
});

test("groups come as text and as a list", () => {
  const entries = [{ group_id: 4, group_name: "" }];
  expect(concernsMember(entries)).toBe(true);
  groups_allowed = [1, 4];
  expect(concernsMember(entries)).toBe(true);
  // Ids are compared whole: 14 contains the digit 4 but must not match group 4.
  groups_allowed = [14];
  expect(concernsMember(entries)).toBe(false);
});

test("a link holds the words of the title", () => {
  // Quotes, comma, backslash and exclamation mark disappear and spaces become hyphens, while
  // brackets, underscore, backtick and caret stay.
  expect(postLink({ post_id: 7, title: 'Hello, "Wor\\ld"! [2021]_`^' })).toBe("/posts/7-Hello-World-[2021]_`^");
});
