// @vitest-environment jsdom
import type { Field, Form } from "app/types/forms";
import type { Post } from "app/types/posts";
import { beforeEach, expect, it, test, vi } from "vitest";
import { getFilterSortOptions, getListItemOptions, getProfileAttributes } from "./options";
import { cleanTaskData, type DashboardTask, getDueDateColor } from "./tasks";
import { getAssignedToParams, getValueChangeParams, savedValues, type TaskEdit } from "./updates";

const now = Date.UTC(2026, 2, 4, 12);
const [yesterday, tomorrow] = [3, 5].map((date) => Date.UTC(2026, 2, date) / 1000);

beforeEach(() => {
  vi.useFakeTimers({ now });
  window.ZELTO = {
    ___: { t: (key: string) => key },
    userSettingsUtils: { isAdminOfRoom: (room: number) => room === 3 },
    store: { getState: () => ({ userSettings: { user_id: 5, groups_allowed: "1,4" } }) },
  } as never;
});

const field = (name: string, values: string, more: Partial<Field> = {}) =>
  ({ name, type: "dropdown", values, ...more }) as Field;
const form = (form_id: number, form_type_name: string, fields: Field[]) =>
  ({ form_id, form_type_name, fields }) as Form;

const forms = [
  form(4, "task", [field("priority", "high,low"), field("done", "not%20started,in_progress,completed")]),
  form(5, "task", [
    field("priority", "High,medium"),
    field("viewer_input", "", { type: "viewer_input", options: { values: ["Not Started", "Completed"] } }),
  ]),
  form(11, "profile", [
    field("department", "", { type: "input", label: "Department" }),
    field("city", "", { type: "input", label: { input: "City", post: "Lives in", search: "" } }),
    field("cost_center", "", { type: "input", es_type: "none" }),
    field("born", "", { type: "date" }),
  ]),
];

it("offers what the forms say, written alike and each once", () => {
  const valuesOf = (options: { value: string }[] = []) => options.map(({ value }) => value);
  expect(valuesOf(getFilterSortOptions(forms).priority)).toEqual(["all", "High", "Low", "Medium"]);
  const { statusOptions, priorityOptions } = getListItemOptions(forms);
  expect(valuesOf(statusOptions[4])).toEqual(["Not Started", "In Progress", "Completed"]);
  expect(valuesOf(statusOptions[5])).toEqual(["Not Started", "Completed"]);
  expect(valuesOf(priorityOptions[5])).toEqual(["High", "Medium"]);
  expect(getProfileAttributes(forms).map(({ key, label }) => [key, label])).toEqual([
    ["department", "Department"],
    ["city", "City"],
  ]);
  expect([getFilterSortOptions([]).priority.length, getProfileAttributes([])]).toEqual([1, []]);
});

const task = (values: Record<string, unknown>, more: Partial<Post> = {}) =>
  cleanTaskData({
    title: "A",
    user_id: 1,
    loop_id: 2,
    content: { form: Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { name, value }])) },
    ...more,
  } as Post);

const green = "#28c527";
const red = "#d82a26";
const groupTask = (total_percentage: string, response?: string) =>
  ({ is_group_task: 1, group_task: { total_percentage, memberStatus: response && { response } } }) as Partial<Post>;

test.each([
  ["late", { due_date: yesterday }, {}, red],
  ["due tomorrow", { due_date: tomorrow }, {}, undefined],
  ["without a date", {}, {}, undefined],
  ["late, but done", { due_date: yesterday, done: "completed" }, {}, green],
  ["done by all", { due_date: yesterday }, groupTask("100%"), green],
  ["done by the member whose list it is", {}, groupTask("50%", "Completed"), green],
  ["done by all but him", { due_date: yesterday }, groupTask("100%", "Not Started"), red],
])("a task that is %s has its colour", (_, values, more, background) => {
  expect(getDueDateColor(task(values, more))?.background).toBe(background);
});

test.each([
  ["nobody", { assigned_to: "" }, {}, [false, false]],
  ["an assignee", { assigned_to: [{ user_id: 5, alias: "peter" }] }, {}, [true, false]],
  ["one of an assigned group", { assigned_to: [null, { group_id: 4, group_name: "Night" }] }, {}, [true, false]],
  ["the author", {}, { user_id: 5 }, [true, true]],
  ["an administrator of the room", {}, { loop_id: 3 }, [true, true]],
])("%s may change the status, and the rest", (_, values, more, rights) => {
  const { canEdit, isAdmin } = task(values, more);
  expect([canEdit, isAdmin]).toEqual(rights);
});

it("shows a status where nobody gave one, and choices that were stored encoded", () => {
  expect(task({}, { content: undefined }).status).toBe("Not Started");
  expect(task({}, { is_group_task: 1 }).status).toBe("Not Started");
  expect(task({ done: "in%20progress", priority: "high" })).toMatchObject({ status: "In Progress", priority: "High" });
});

it("names a task by its text, or as it was typed where it is only markup", () => {
  expect(task({}, { title: "<b>Order</b> <i>ink</i>" }).title).toBe("Order ink");
  expect(task({}, { title: "<img src=x>" }).title).toBe("<img src=x>");
});

const row = { postId: 1, formId: 5, assignedTo: [{ user_id: 5 }, { group_id: 2 }] } as DashboardTask;
const choice = (key: string, value: string) => ({ label: value, key, value });

test.each<[TaskEdit, boolean, object]>([
  [{ status: choice("in progress", "In Progress") }, false, { done: "in progress", changeStatusOnly: 1 }],
  [
    { status: choice("In Progress", "In Progress") },
    true,
    { viewer_input: "In Progress", form_id: 5, is_group_task: true },
  ],
  [{ priority: choice("High", "High") }, false, { priority: "high" }],
  [{ priority: choice("High", "High") }, true, { priority: "High" }],
  [{ dueDate: null }, false, { due_date: null }],
])("saves %j (group task: %s) with all assignees", (edit, isGroupTask, expected) => {
  const params = getValueChangeParams({ ...row, isGroupTask }, edit);
  expect(params).toEqual({ edited_timestamp_ignore: 1, assigned_to: ["users-5", "groups-2"], ...expected });
});

it("assigns neither removed members nor people who have only an address", () => {
  const picked = [{ user_id: 7 }, { user_id: 5 }, { type: "unknown" } as object];
  const { assigned_to } = getAssignedToParams(picked, row.assignedTo, ["users-5"]);
  expect(assigned_to).toEqual(["users-7", "groups-2"]);
});

it("shows what the service has after a change, but for what could not be saved", () => {
  const saved = { ...row, status: "Completed", priority: "Low", dueDate: 5 };
  expect(savedValues(saved, { priority: true, status: false })).toMatchObject({ status: "Completed", dueDate: 5 });
  expect(savedValues(saved, { priority: true })).not.toHaveProperty("priority");
});
