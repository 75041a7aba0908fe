/*
 * Checks how typed days are read and how a task's stored fields become the state that its row
 * shows. Days are compared by what the row would write for them, and the state is computed for a
 * fixed present time, so that the results do not depend on the day of the run.
 */
import { unixDateToSlashDate } from "app/_helpers/y/format";
import type { PostForm } from "app/types/posts";
import { expect, it } from "vitest";
import { dayIn, standingOf } from "./taskLine";

const task = (values: Record<string, unknown>) => {
  const form = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { name, value }])) as PostForm;
  return { content: { form, tags: [], mentions: [], loop_mention: 0 as const } };
};

it.each([
  ["03/15/2026", "3/15/2026"],
  ["3/4/2026", "3/4/2026"],
  // With dots the day comes first everywhere.
  ["3.4.2026", "4/3/2026"],
  ["15/3/2026", "3/15/2026"],
  ["2026-03-15", "3/15/2026"],
  ["02/30/2026", ""],
  ["soon", ""],
  ["", ""],
])("reads %j as the day that the row writes as %j", (text, written) => {
  // A text that is no day gives undefined, which becomes 0 here and is written as an empty text,
  // as for a task without a due date.
  expect(unixDateToSlashDate(dayIn(text) ?? 0)).toBe(written);
});

const now = Date.UTC(2026, 2, 4, 12);
/**
 * Midnight UTC on 3 and 5 March 2026 in seconds, as due dates are stored, while the present time
 * is in milliseconds.
 */
const [yesterday, tomorrow] = [3, 5].map((date) => Date.UTC(2026, 2, date) / 1000);

it.each([
  [
    { done: "in progress", due_date: yesterday },
    { isOverdue: true, isCompleted: false },
  ],
  [{ done: "in progress", due_date: tomorrow }, { isOverdue: false }],
  [{ done: "in progress" }, { isOverdue: false, dueDate: "", priority: "0" }],
  [
    { done: "completed", due_date: yesterday },
    { isOverdue: false, isCompleted: true },
  ],
  // A title is struck out only by the task's own status, not by the member's answer.
  [
    { viewer_input: { viewer_input: "Completed" }, due_date: yesterday },
    { isOverdue: true, isCompleted: false },
  ],
  [
    { done: "In%20Progress", priority: "High" },
    { status: "In Progress", priority: "high" },
  ],
])("the state of the task %j", (values, standing) => {
  expect(standingOf(task(values), now)).toMatchObject(standing);
});
