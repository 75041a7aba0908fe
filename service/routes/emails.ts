/*
 * Lets members and administrators view and change e-mail addresses. Every route goes through
 * withAddressesOf, which finds the member, checks the right and only then runs the operation on
 * the stored record. Operations change that record in place and return the body of the answer,
 * either an object of results or a refusal with its own code.
 */
import { memberOf, type Request, routes } from "../http.ts";
import { presentEmailSettings } from "../present/people.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";

/** A refusal in the answer's body. The status of these answers is always 200. */
const refusal = (zelto_code: number, zelto_message: string) => ({ errors: [{ zelto_code, zelto_message }] });

/** Runs an operation on the addresses of a member. Only the member and administrators may do that. */
function withAddressesOf(c: Request, user_id: number, run: (member: MemberRecord) => object): Response {
  const asking = memberOf(c);
  const member = c.get("service").organisation.members.get(user_id);
  // An unknown id gets the same 403 as a member whom the asker may not change, so the answer does
  // not tell whether the id exists.
  const isAllowed = member && (member === asking || hasLevel(asking, "team"));
  return c.json(isAllowed ? run(member) : refusal(403, "Not available."));
}

const notThere = refusal(404, "This address is not known.");

type Step = (member: MemberRecord, email: string, isTaken: boolean) => object;

const steps: Record<string, Step> = {
  email_add({ addresses, user_id }, email, isTaken) {
    if (isTaken) return refusal(409, "This address is already in use.");
    // Starting at ten times the member's id keeps the formula working for an empty list: member 5
    // gets 51 first, and after 51 and 52 comes 53.
    const email_id = Math.max(user_id * 10, ...addresses.map((address) => address.email_id)) + 1;
    // An address starts unconfirmed, and email_promote refuses it while valid is 0.
    addresses.push({ email_id, email, valid: 0 });
    return {};
  },
  email_remove(member, email) {
    if (email === member.email_corporate) return refusal(400, "This address belongs to your organisation.");
    member.addresses = member.addresses.filter((address) => address.email !== email);
    // Looks at the list after the removal, so the address that goes cannot be chosen as its own
    // successor. If no confirmed address is left, the main address becomes empty.
    const [first] = member.addresses.filter(({ valid }) => valid);
    if (member.email === email) member.email = first?.email ?? "";
    return {};
  },
  email_promote(member, email) {
    // An unconfirmed address gets the same answer as an unknown one.
    if (!member.addresses.some((address) => address.email === email && address.valid)) return notThere;
    member.email = email;
    return {};
  },
};

/** The e-mail addresses of members. */
export const emails = routes((app) => {
  for (const path of ["/emails/1/member_settings", "/emails/1/member_settings/0"]) {
    app.get(path, (c) => {
      const viewed = Number(c.req.query("profile_viewed_id") ?? memberOf(c).user_id);
      return withAddressesOf(c, viewed, (member) => ({ email_settings: presentEmailSettings(member) }));
    });
  }

  app.put("/secondary_email/0/members/:user", (c) => {
    const { email_action, email } = c.get("body");
    // Addresses of all members are compared, the member's own included, so adding the same address
    // twice is refused as well.
    const all = [...c.get("service").organisation.members.values()].flatMap(({ addresses }) => addresses);
    const isTaken = all.some((address) => address.email === email);
    const step = steps[String(email_action)] ?? (() => refusal(400, "Nothing is known by that name."));
    return withAddressesOf(c, Number(c.req.param("user")), (member) => step(member, String(email), isTaken));
  });

  /** Shows an address on the member's page, or hides it again. */
  app.put("/emails/0/member_settings/:user", (c) =>
    withAddressesOf(c, Number(c.req.param("user")), ({ addresses, show_on_profile }) => {
      const address = addresses.find(({ email }) => email === c.get("body").email);
      if (!address) return notThere;
      // Set.delete returns true if the id was there, so one call hides a shown address, and the
      // next call shows it again.
      if (!show_on_profile.delete(address.email_id)) show_on_profile.add(address.email_id);
      return {};
    }),
  );

  app.post("/validate_email/0/members/:user", (c) =>
    withAddressesOf(c, Number(c.req.param("user")), ({ addresses }) => {
      const { email } = c.get("body");
      if (!addresses.some((address) => address.email === email)) return notThere;
      // Only queues the message. The address stays unconfirmed here.
      c.get("service").outbox.push({ kind: "address validation", to: String(email) });
      return {};
    }),
  );
});
