/*
 * Checks which training lists a member and an administrator receive, and that the member is
 * refused those about others.
 */
import { expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

/**
 * One service is enough for the whole file, as the test only reads.
 */
const service = new Service();
const ask = async (path: string, user: string) => askAs(service, user, "GET", path);

it("shows members their own courses, and administrators those of others", async () => {
  expect((await ask("/overall/1/training.json", "peter")).training).toMatchObject({ total_courses: 2 });
  expect((await ask("/overall/1/training.json?admin=1&type=course", "alan")).training).toMatchObject({
    total_courses: 60,
  });
  // The administrator finds one learner with this search, and the same address must be refused to
  // that learner.
  const room = "/search_filter/1/training.json?loop_filter=5&query=peter&completeness_filter=incomplete";
  expect((await ask(room, "alan")).training.progress_per_learner).toMatchObject([{ user_id: 5, lessons_total: 8 }]);
  const others = ["/overall/1/training.json?admin=1", "/loops/5/training.json", "/loops/5/training/8.json", room];
  for (const path of [...others, "/courses/5/training/8.json"]) {
    expect(await ask(path, "peter"), path).toMatchObject({ status: 405 });
  }
});
