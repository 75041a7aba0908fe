/*
 * Checks which levels may change a member, what the changes do to the member's page, and when the
 * member's open windows are told. Requests go through askAs to a service that is new for each
 * case, and a mock in place of its sockets records the events. The cases use members of different
 * levels: Tina has "team", Alan "app", and Sue the "super" that is needed to give "app".
 */
import { beforeEach, expect, it, vi } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

let service: Service;
const send = vi.fn<Sockets["send"]>();

beforeEach(() => {
  service = new Service();
  // The mock is shared by the whole file, unlike the service, so the calls of the previous test
  // have to be forgotten.
  send.mockClear();
  service.sockets = { send } as Partial<Sockets> as Sockets;
});

const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
  askAs(service, user, method, path, fields);

/**
 * The value is JSON inside a text field, since the route parses member_data itself.
 */
const banner = { member_data: '{"member_bg":"x.png"}' };

/** For each request, those who may send it: another member, the member themselves, and administrators of each level. */
it.each<[string, string, Record<string, string> | undefined, string]>([
  ["PUT", "/profiles/5", banner, "peter tina alan sue"],
  ["PUT", "/profiles/5", { team_admin: "1" }, "alan sue"],
  ["PUT", "/profiles/5", { app_admin: "1" }, "sue"],
  ["POST", "/members/5", { external_user: "1" }, "tina alan sue"],
  ["POST", "/members/5/groups/3", undefined, "tina alan sue"],
  // The directory's own group
  ["POST", "/members/5/groups/6", undefined, ""],
  ["DELETE", "/sessions/5", undefined, "tina alan sue"],
  ["DELETE", "/members/5", undefined, "tina alan sue"],
])("%s %s with %j is for %s", async (method, path, fields, allowed) => {
  // The users ask one after another on the same service, so a request that succeeds changes what
  // the next one meets. Peter asks before Tina, which means that he is still active when he tries
  // to delete himself. The names are collected in the order of asking, the order in which the
  // table lists them, and an empty text means that nobody succeeded.
  const able: string[] = [];
  for (const user of ["ann", "peter", "tina", "alan", "sue"]) {
    if ((await ask(user, method, path, fields)).status === 200) able.push(user);
  }
  expect(able.join(" ")).toBe(allowed);
});

it("what was changed shows on the member's page", async () => {
  await ask("sue", "PUT", "/profiles/5", { team_admin: "1" });
  await ask("sue", "POST", "/members/5", { external_user: "1" });
  await ask("sue", "DELETE", "/members/5/groups/4");
  const { profiles } = await ask("ann", "GET", "/members/5/profiles");
  expect(profiles[0]).toMatchObject({ admin_level: "team", external_user: 1 });
  // Group 4 is gone because of the DELETE, and "external" has come with external_user, not through
  // a request of its own.
  expect(profiles[0].groups.map(({ group_name }: { group_name: string }) => group_name)).toEqual([
    "Everybody",
    "external",
  ]);
});

/** Tina has the level "team", Alan the level "app". */
it.each([
  ["tina", { app_admin: "1" }, "app"],
  ["tina", { app_admin: "0" }, "team"],
  ["tina", { team_admin: "0" }, "none"],
  ["alan", { team_admin: "1" }, "app"],
  ["alan", { team_admin: "0" }, "app"],
  ["alan", { app_admin: "0" }, "none"],
])("%s, after %j, has the level %s", async (alias, fields, level) => {
  const id = { tina: 3, alan: 2 }[alias] ?? 0;
  // The level has to be read now, because the request changes this same record.
  const before = service.organisation.members.get(id)?.admin_level;
  expect((await ask("sue", "PUT", `/profiles/${id}`, fields)).status).toBe(200);
  const { profiles } = await ask("sue", "GET", `/members/${id}/profiles`);
  expect(profiles[0].admin_level).toBe(level);
  // Their open windows show and hide what the level allows.
  await new Promise((done) => setTimeout(done));
  const told = send.mock.calls.filter(([to]) => to !== "all" && to.user_id === id).map(([, event]) => event);
  // An event is sent only if the level really changed. Taking "app" from Tina, who has "team",
  // changes nothing and tells nobody, while taking "app" from Alan leaves "none" and sends one
  // event.
  expect(told).toEqual(before === level ? [] : ["userSettingsUpdated"]);
});
