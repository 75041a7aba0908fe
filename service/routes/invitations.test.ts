/*
 * Checks who may invite whom and how people are found by address, with requests sent through askAs
 * to a new service for each test. One complete invitation serves as the base, and each case lays
 * its own fields over it. The tests look at the status of the answer and at the service's outbox,
 * where /send_invites leaves its result.
 */
import { beforeEach, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

let service: Service;

beforeEach(() => {
  service = new Service();
});

const invitation = {
  "emails[]": "new@x.test",
  "first_names[]": "",
  "last_names[]": "",
  "owners[]": "0",
  "team_admins[]": "0",
};
const invite = (user: string, details: Record<string, string>) =>
  askAs(service, user, "POST", "/send_invites", { ...invitation, ...details });

it.each([
  ["peter", { "loops[]": "1" }, 405],
  ["rosa", { "loops[]": "3" }, 200],
  ["rosa", { "loops[]": "1" }, 405],
  ["rosa", { "groups[]": "3" }, 405],
  ["tina", { "groups[]": "3" }, 200],
  ["tina", { "loops[]": "1", "team_admins[]": "1" }, 405],
  ["alan", { "loops[]": "1", "team_admins[]": "1" }, 200],
])("answers %s, who invites with %j, with %i", async (user, details, status) => {
  expect((await invite(user, details as Record<string, string>)).status).toBe(status);
  // A refusal must leave nothing behind: the route makes its checks before it adds the first
  // entry.
  expect(service.outbox).toHaveLength(status === 200 ? 1 : 0);
});

it("finds members by all their addresses, and people who were invited", async () => {
  const find = async (email: string) => (await askAs(service, "rosa", "GET", `/members?email=${email}`)).members;
  expect(await find("Peter@home.test")).toEqual({ user_id: 5, status: "active" });
  expect(await find("new@x.test")).toEqual({});
  await invite("rosa", { "loops[]": "3" });
  expect(await find("new@x.test")).toMatchObject({ status: "invited" });
  // The patch is laid over the settings, so Rosa, who could invite a moment ago, is now refused.
  service.settingsPatch = { invite_tool_active: 0 };
  expect((await askAs(service, "rosa", "GET", "/members?email=new@x.test")).status).toBe(405);
});
