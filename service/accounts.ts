import { member as newMember } from "./data/members.ts";
import { createProfiles } from "./data/profiles.ts";
import { nextId, type Organisation } from "./organisation.ts";
import type { MemberRecord } from "./records.ts";

/** Finds the member who signs in, by alias, e-mail address or employee id. */
export function accountOf({ members, employees }: Organisation, name: unknown): MemberRecord | undefined {
  const asked = String(name).trim().toLowerCase();
  const employee = employees.get(asked.toUpperCase());
  return [...members.values()].find(
    ({ alias, email, user_id }) => alias === asked || email === asked || user_id === employee?.user_id,
  );
}

export const isGoodPassword = (password: unknown) => String(password ?? "").length >= 4;

interface NewAccount {
  /** If missing, the name in the e-mail address is used. */
  name?: string;
  email: unknown;
  password: unknown;
  repeated: unknown;
}

/** Makes a member with a profile page, or returns the reason why that is not possible. */
export function openAccount(
  organisation: Organisation,
  { name, email, password, repeated }: NewAccount,
  now: number,
): MemberRecord | string {
  const address = String(email ?? "").toLowerCase();
  const [mailbox = ""] = address.split("@");
  if (!/^\S+@\S+$/.test(address)) return "Please enter your email address.";
  if (accountOf(organisation, address)) return "This email address has an account already.";
  if (password !== repeated) return "The passwords do not match.";
  if (!isGoodPassword(password)) return "The password needs at least 4 characters.";
  const id = nextId(organisation.members);
  const alias = accountOf(organisation, mailbox) ? `${mailbox}${id}` : mailbox;
  const member = newMember(id, name ?? mailbox, alias, {
    email: address,
    password: String(password),
    user_avatar_src: "",
    // The member has not seen the guided tour yet.
    client_settings: {},
  });
  organisation.members.set(member.user_id, member);
  for (const page of createProfiles([member], now)) organisation.posts.set(page.post_id, page);
  return member;
}
