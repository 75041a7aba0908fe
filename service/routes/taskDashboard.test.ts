/*
 * Tests the routes of the task dashboard by sending requests as different members. A new Service
 * for each test keeps the changes of one test from reaching the next. The expected ids and counts
 * rest on the data with which that service starts, so a change there can break these tests.
 */
import { beforeEach, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

let service: Service;

beforeEach(() => {
  service = new Service();
  // Whatever the service sends over its sockets is dropped, as no client is connected here.
  service.sockets = { send: () => {} } as unknown as Sockets;
});

/**
 * The defaults let one helper read both lists of tasks and lists of members; the part that the
 * answer lacks becomes an empty array.
 */
const list = async (user: string, address: string) => {
  const { tasks = [], users = [], search_total } = await askAs(service, user, "GET", address);
  return { ids: tasks.map((task: { post_id: number }) => task.post_id), tasks, users, search_total };
};

/**
 * The route takes a request as one from the dashboard only with the number 1 in
 * edited_timestamp_ignore and a list of assignees, so both are sent each time.
 */
const save = (user: string, post: number, change: object, assigned_to = ["users-5"]) =>
  askAs(
    service,
    user,
    "PUT",
    `/tasks/${post}.json`,
    JSON.stringify({ edited_timestamp_ignore: 1, assigned_to, ...change }),
  );

it("gives the open tasks page by page, those without a date last", async () => {
  const mine = "/members/5/tasks.json?completeness=incomplete&sort=due_date_asc";
  const pages = await Promise.all([0, 20, 40].map((offset) => list("peter", `${mine}&offset=${offset}`)));
  // With 45 open tasks, pages of 20 give 20, 20 and 5. The set of ids below shows that no task is
  // on two pages.
  expect(pages.map(({ ids }) => ids.length)).toEqual([20, 20, 5]);
  expect(new Set(pages.flatMap(({ ids }) => ids)).size).toBe(45);
  expect(pages[2]?.tasks.at(-1).content.form.due_date).toBeUndefined();
  expect(await list("peter", `${mine}&priority=High&q=task%2001`)).toMatchObject({ ids: [400], search_total: 1 });
});

it("counts what the members of a team have done, and shows it to nobody else", async () => {
  const { users } = await list("max", "/myTeamTasksDashboard/1/tasks.json?q=john");
  expect(users).toMatchObject([{ user_id: 7, total_tasks: 3, total_completed_tasks: 2 }]);
  const { tasks } = await list("max", "/members/7/tasks.json?completeness=completed");
  expect(tasks).toHaveLength(2);
  // memberStatus is added to group tasks in a list about one member, so this also shows that the
  // last task is a group task.
  expect(tasks.at(-1).group_task.memberStatus).toEqual({ response: "Completed" });
  expect(await askAs(service, "peter", "GET", "/members/7/tasks.json")).toMatchObject({ status: 405 });
  const inSales = await list("max", "/myTeamTasksDashboard/1/tasks.json?department=Sales");
  expect(inSales.search_total).toBeLessThan(70);
});

it("lets assignees change the status, and those in charge all of it", async () => {
  const { updated_post } = await save("peter", 400, { done: "in progress", changeStatusOnly: 1 });
  expect(updated_post.content.form.done.value).toBe("in progress");
  // Peter is assigned but not in charge. The empty change stands for a request that would change
  // just the assignees.
  for (const change of [{ priority: "low" }, { due_date: 5 }, {}])
    expect(await save("peter", 400, change, [])).toMatchObject({ status: 405 });
  expect(await save("nina", 400, { done: "completed" })).toMatchObject({ status: 405 });
  const other = await save("sue", 400, { priority: "low" }, ["users-7"]);
  expect(other.updated_post.content.form.assigned_to.value).toMatchObject([{ user_id: 7 }]);
  // The empty change leaves the priority as the request before set it, and the repeated users-7 is
  // kept once.
  const answer = await save("sue", 400, {}, ["users-7", "groups-2", "users-7"]);
  const { priority, assigned_to } = answer.updated_post.content.form;
  expect(priority.value).toBe("low");
  expect(assigned_to.value).toMatchObject([{ user_id: 7 }, { group_id: 2 }]);
});
