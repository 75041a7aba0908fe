/*
 * Checks the rules for changing the addresses of member 5 by sending requests as different users.
 * Each test gets a new Service, because the requests change its records.
 */
import { beforeEach, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

let service: Service;

beforeEach(() => {
  service = new Service();
});

const change = (user: string, email_action: string, email: string) =>
  askAs(service, user, "PUT", "/secondary_email/0/members/5", { email_action, email });

it.each([
  ["nina", "email_add", "nina@home.test", 403],
  ["peter", "email_add", "ann@acme.test", 409],
  // The organisation's own address, and one that is not confirmed yet.
  ["tina", "email_remove", "peter@acme.test", 400],
  ["peter", "email_promote", "new@home.test", 404],
])("%s cannot do %s with %s", async (user, action, email, zelto_code) => {
  // A copy is needed because the handlers may change the stored array itself, and the comparison
  // below would then compare it with itself.
  const before = structuredClone(service.organisation.members.get(5)?.addresses);
  expect(await change(user, action, email)).toMatchObject({ errors: [{ zelto_code }] });
  expect(service.organisation.members.get(5)).toMatchObject({ addresses: before, email: "peter@acme.test" });
});

it("whose main address goes is reached at the next one", async () => {
  await change("peter", "email_promote", "peter@home.test");
  // The promotion runs first, so that this removes the main address and forces a new choice.
  await change("tina", "email_remove", "peter@home.test");
  expect(service.organisation.members.get(5)?.email).toBe("peter@acme.test");
});
