/*
 * Checks the policy routes against the service's own sample data, first as an administrator of
 * room 10 and then as a plain member, who must be refused on all three.
 */
import { expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

const service = new Service();

it("tells administrators of a room who has accepted its policies", async () => {
  const ask = (path: string, user = "alan") => askAs(service, user, "GET", path);
  expect(await ask("/loops/10/policies.json")).toMatchObject({ policy_count: 4, member_count: 6, query: "" });
  const found = await ask("/loops/10/policies.json?query=peter&incomplete_only=1");
  expect(found).toMatchObject({ completeness_filter: "incomplete", member_count: 6 });
  // 3 of 4 accepted makes 75 percent. The filters shorten this list, while member_count stays at
  // 6.
  expect(found.policy_progress).toMatchObject([{ user_id: 5, accepted: 3, total: 4, percentage_complete: 75 }]);
  for (const path of ["/loops/10/policies.json", "/members/10/policies.json?user_id=5", "/csv/10/policies.json"]) {
    expect(await ask(path, "peter")).toMatchObject({ status: 405 });
  }
});
