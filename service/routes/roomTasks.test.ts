/*
 * Checks the task routes through whole requests: which tasks a query finds, in what order, how
 * progress is counted, and who may change a task. Every test gets a new Service, so a changed task
 * does not affect the next test. The expected counts and ids depend on the data that a new Service
 * starts with.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

let service: Service;
beforeEach(() => {
  service = new Service();
  // Requests may send events, which do not matter here, so they are dropped.
  service.sockets = { send: () => {} } as unknown as Sockets;
});

const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
  askAs(service, user, method, path, fields);
/**
 * Returns the ids of the found posts, and on the way checks that the total is not below the number
 * on the page.
 */
const listed = async (user: string, query: string) => {
  const { posts, search_total } = await ask(user, "GET", `/tasks.json?${query}`);
  expect(search_total).toBeGreaterThanOrEqual(posts.length);
  return posts.map(({ post_id }: { post_id: number }) => post_id);
};

describe("the tasks of a room", () => {
  it.each([
    ["loop_id=19&done=completed", 7],
    ["loop_id=19&done=not started||in progress", 2],
    ["loop_id=19&assigned_to=Anna", 1],
    ["loop_id=19&assigned_to=7", 2],
    ["loop_id=19&q=coffee", 1],
    ["loop_id=18&limit=60", 45],
    ["loop_id=18&limit=60&priority=high", 12],
    ["loop_id=14&done=Not Started", 2],
  ])("are found by %s", async (query, count) => {
    // encodeURI escapes the spaces and bars of "not started||in progress" but keeps & and =, so
    // the parameters stay separate.
    expect(await listed("ann", encodeURI(query))).toHaveLength(count);
  });

  it("come by their dates, those without one last", async () => {
    // Tasks 400 to 434 have dates and those from 435 on have none, so the undated ones end the
    // list in both directions.
    expect((await listed("peter", "loop_id=18&adv_custom_sort=due_date:asc&limit=45")).slice(0, 2)).toEqual([400, 401]);
    const latest = await listed("peter", "loop_id=18&adv_custom_sort=due_date:desc&limit=45");
    expect([latest[0], latest.at(-1) >= 435]).toEqual([434, true]);
  });

  // The first row agrees with the list above: 7 completed and 2 other tasks make 9. With a
  // user_id, that member's tasks and answers count instead of the whole room's.
  it.each([
    ["ann", "loop_id=19&group_task=false", { totalTasks: 9, completedTasks: 7 }],
    ["ann", "loop_id=14&group_task=true", { totalTasks: 6, completedTasks: 1 }],
    ["ann", "loop_id=14&user_id=12&group_task=true", { totalTasks: 5, completedTasks: 3 }],
  ])("are counted for %s: %s", async (user, query, figures) => {
    expect(await ask(user, "GET", `/progress/1/tasks.json?${query}`)).toMatchObject(figures);
  });

  it("are the business of those who see the room", async () => {
    expect(await ask("eve", "GET", "/tasks.json?loop_id=18")).toMatchObject({ status: 405 });
  });
});

describe("a change of a task", () => {
  const values = () => service.organisation.posts.get(452)?.values;

  it.each([
    // The task is assigned to John, and Sue has written it.
    ["jdoe", { done: "completed" }, 200],
    ["jdoe", { priority: "high" }, 405],
    ["sue", { due_date: "1773532800" }, 200],
    ["kim", { done: "completed" }, 405],
  ])("by %s: %j is answered with %i", async (user, fields, status) => {
    const answer = await ask(user, "PUT", "/tasks/452.json", { ...fields, edited_timestamp_ignore: "1" });
    expect(answer.status).toBe(status);
    const [[name = "", value]] = Object.entries(fields) as [[string, string]];
    // Works for both outcomes: an accepted value has to be stored, and a refused one must not be.
    expect(String(values()?.[name]) === value).toBe(status === 200);
  });

  it("names all assignees, or none", async () => {
    await ask("sue", "PUT", "/tasks/452.json", { "assigned_to[]": "groups-2", edited_timestamp_ignore: "1" });
    expect(values()?.assigned_to).toEqual([{ group_id: 2 }]);
    // A request without the assignee field clears the list instead of keeping it.
    await ask("sue", "PUT", "/tasks/452.json", { edited_timestamp_ignore: "1" });
    expect(values()?.assigned_to).toEqual([]);
  });
});
