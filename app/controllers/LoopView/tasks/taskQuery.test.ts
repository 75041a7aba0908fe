/*
 * Checks which search parameters follow from the chosen filters, the typed text and the kind of
 * task. Each case changes a few of the initial options and lists the parameters that must result,
 * so an unexpected extra one fails too.
 */
import { expect, it } from "vitest";
import { initialOptions, type TaskOptions } from "./options";
import { taskQuery } from "./taskQuery";

const now = Date.UTC(2026, 2, 4, 12);

/**
 * Checks the four parameters that are the same in each case and returns the rest. The limit of 10
 * is the initial currentTaskLimit, not initialTaskLimit.
 */
const asked = (options: Partial<TaskOptions>, isGroupTask = false) => {
  const query = taskQuery({ ...initialOptions(), ...options }, { loop_id: 18, user_id: 5, isGroupTask, now });
  const { loop_id, adv_custom_sort, offset, limit, ...choices } = Object.fromEntries(query);
  expect([loop_id, adv_custom_sort, offset, limit]).toEqual(["18", "due_date:asc", "0", "10"]);
  return choices;
};

const open = "not started||in progress";

// A typed assignee takes the place of the member's own id and of the free text: "oil Assigned to:
// Anna : x" is split at the colons, and the trimmed second piece is "Anna". Without a name after
// the words, neither assigned_to nor q is sent.
it.each([
  [{}, { done: open }],
  [{ currentSelectedStatus: "all" }, {}],
  [{ currentSelectedStatus: "in progress" }, { done: "in progress" }],
  [{ currentSelectedStatus: "overdue" }, { done: open, due_date: "[* TO 2026-03-04T10:00:00.000Z]" }],
  [
    { currentSelectedPriority: "high", currentSelectedFolder: "1801" },
    { done: open, priority: "high", folder_id_i: "1801" },
  ],
  [{ mineOnly: true }, { done: open, assigned_to: "5" }],
  [
    { mineOnly: true, currentKeyword: "lathe" },
    { done: open, assigned_to: "5", q: "lathe" },
  ],
  [
    { mineOnly: true, currentKeyword: "oil Assigned to:  Anna : x" },
    { done: open, assigned_to: "Anna" },
  ],
  [{ currentKeyword: "Assigned to: " }, { done: open }],
])("asks for what is chosen: %j", (options, query) => {
  expect(asked(options)).toEqual(query);
});

it.each([
  ["incomplete", "all"],
  ["all", "all"],
  ["In Progress", "In Progress"],
  ["blocked", "all"],
])("group tasks are only searched by their three answers: %s", (currentSelectedStatus, done) => {
  expect(asked({ currentSelectedStatus }, true)).toEqual({ done });
});
