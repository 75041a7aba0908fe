import type { PostForm } from "app/types/posts";
import { expect, it } from "vitest";
import { dayIn, standingOf } from "./taskLine";

const task = (values: Record<string, unknown>) => {
  const form = Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { name, value }])) as PostForm;
  return { content: { form, tags: [], mentions: [], loop_mention: 0 as const } };
};

it.each([
  ["03/15/2026", true],
  ["3/15/2026", true],
  ["3.15.2026", true],
  ["2026-03-15", true],
  ["15/3/2026", false],
  ["02/30/2026", false],
  ["", false],
])("reads %j as a day: %s", (text, isDay) => {
  expect(dayIn(text)).toBe(isDay ? new Date(2026, 2, 15).getTime() / 1000 : undefined);
});

it.each([
  [
    { done: "in progress", due_date: 999 },
    { isOverdue: true, isCompleted: false },
  ],
  [{ done: "in progress", due_date: 1001 }, { isOverdue: false }],
  [{ done: "in progress" }, { isOverdue: false, dueDate: "", priority: "0" }],
  [
    { done: "completed", due_date: 999 },
    { isOverdue: false, isCompleted: true },
  ],
  // A title is struck out only by the task's own status, not by the member's answer.
  [
    { viewer_input: { viewer_input: "Completed" }, due_date: 999 },
    { isOverdue: true, isCompleted: false },
  ],
  [
    { done: "In%20Progress", priority: "High" },
    { status: "In Progress", priority: "high" },
  ],
])("the state of the task %j", (values, standing) => {
  expect(standingOf(task(values), 1_000_000)).toMatchObject(standing);
});
