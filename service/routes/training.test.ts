import { expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

const service = new Service();
const ask = (path: string, user = "alan") => askAs(service, user, "GET", path);

it("counts the courses of the app once, and gives them in pages", async () => {
  const first = await ask("/admin_courses/1/training.json?query=&filter=&limit=50&offset=0&totals=1");
  const last = await ask("/admin_courses/1/training.json?query=&&filter=all&limit=50&offset=50&nototals=1");
  expect(first).toMatchObject({ total_courses: 60 });
  expect([first.progress_per_course.length, last.progress_per_course.length, last.total_courses]).toEqual([
    50,
    10,
    undefined,
  ]);
});

it("finds learners by name, by what is open, and by their profiles", async () => {
  const find = async (query: string) => {
    const { progress_per_learner } = await ask(`/admin_learners/1/training.json?limit=400&offset=0&query=${query}`);
    return progress_per_learner;
  };
  const everybody = await find("&&filter=all");
  const open = await find("&&filter=incomplete");
  const done = await find("&&filter=complete");
  expect(open.length + done.length).toBe(everybody.length);
  expect(done.length).toBeGreaterThan(0);
  const peter = await find("peter&department=production&city=Oslo&filter=all");
  expect(peter).toMatchObject([{ user_id: 5, courses_total: 2, courses_completed: 0 }]);
  expect(await find("peter&department=Sales&filter=all")).toEqual([]);
});

it("shows a room's learners to those who administer it", async () => {
  const path = "/admin_loop_view/1/training.json?loop_id=50&query=&&filter=all&limit=100&offset=";
  expect(await ask(`${path}0`)).toMatchObject({ total_learners: 250, total_lessons: 3 });
  expect((await ask(`${path}200&nototals=1`)).progress_per_learner).toHaveLength(50);
  expect(await ask(`${path}0`, "lena")).toMatchObject({ status: 405 });
  expect(await ask("/admin_courses/1/training.json?totals=1", "peter")).toMatchObject({ status: 405 });
  expect(await ask("/xls/1/training.json?email=a@b.co&loop_id=50", "lena")).toMatchObject({ status: 405 });
});
