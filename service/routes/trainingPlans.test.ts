import { beforeEach, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

const reports = "/training/1/direct_reports.json?q=";

let service: Service;

beforeEach(() => {
  service = new Service();
  service.sockets = { send: () => {} } as unknown as Sockets;
});

it("shows a manager only the people who report to them", async () => {
  const ask = (path: string, user = "max") => askAs(service, user, "GET", path);
  const { training } = await ask(`${reports}&&completeness_filter=all&limit=50&offset=50`);
  expect(training.total_learners_in_list).toBe(70);
  expect(Object.keys(training.progress_per_learner)).toHaveLength(20);
  const found = await ask(`${reports}lena&&completeness_filter=incomplete&limit=30&offset=0`);
  expect(found.training.progress_per_learner).toMatchObject({ 8: { user_id: 8, courses_total: 45 } });
  expect((await ask("/courses/8/direct_reports.json")).training.progress_per_course).toHaveLength(45);
  expect((await ask("/lessons/8/direct_reports.json?loop_id=6")).training.lesson_completion).toHaveLength(2);
  for (const path of ["/courses/5/direct_reports.json", "/lessons/5/direct_reports.json?loop_id=6"]) {
    expect(await ask(path)).toMatchObject({ status: 405 });
  }
  expect(await ask(reports, "lena")).toMatchObject({ status: 405 });
});

it("lets members join what their groups may join", async () => {
  const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
    askAs(service, user, method, path, fields);
  const offered = async () => {
    const { loops } = await ask("lena", "GET", "/loops.json?filter=join_training&limit=1000");
    return loops.map(({ loop_id, is_member }: { loop_id: number; is_member: unknown }) => [loop_id, Number(is_member)]);
  };
  expect(await offered()).toEqual([
    [255, 0],
    [256, 0],
    [257, 1],
  ]);
  expect(await ask("lena", "PUT", "/loops/250/members/0.json")).toMatchObject({ status: 405 });

  const right = { permission_type: "group", permission_type_id: "1", role: "join_training", role_id: "250" };
  expect(await ask("lena", "POST", "/permissions.json", right)).toMatchObject({ status: 405 });
  const { new_permission } = await ask("alan", "POST", "/permissions.json", right);
  expect(new_permission).toMatchObject({ role_id: 250, permission_info: { group_name: "Everybody" } });
  expect(await ask("lena", "PUT", "/loops/250/members/0.json")).toMatchObject({ status: 200 });
  expect(await ask("lena", "GET", "/mytraining/1/training.json?limit=50")).toMatchObject({ total_courses: 46 });
  await ask("alan", "DELETE", "/permissions.json", { permission_id: String(new_permission.permission_id) });
  expect(await offered()).toHaveLength(3);
});
