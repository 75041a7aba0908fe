import type { EmailSettings, Group, GroupMembership, Person } from "../../app/types/people.ts";
import type { Organisation } from "../organisation.ts";
import type { GroupRecord, MemberRecord } from "../records.ts";

export const presentPerson = (member: MemberRecord): Person => ({
  user_id: member.user_id,
  display_user_name: member.display_user_name,
  first_name: member.first_name,
  last_name: member.last_name,
  alias: member.alias,
  user_alias: member.alias,
  email: member.email,
  user_avatar_src: member.user_avatar_src,
  user_avatar_src_t: member.user_avatar_src,
});

/** The name to show. Code that reads GraphQL answers shows it unchanged. */
export const shownNameOf = (member: Pick<MemberRecord, "display_user_name" | "alias"> | undefined) =>
  member?.display_user_name.trim() || (member?.alias ?? "");

/**
 * The address of a member's picture. GraphQL answers need the whole address, because code that reads them adds no host.
 */
export const avatarSrcOf = (member: Pick<MemberRecord, "user_avatar_src"> | undefined) =>
  member?.user_avatar_src ? `/cdn/${member.user_avatar_src}` : "";

/** Members by their ids. Those who do not exist any more are left out. */
export const presentPeople = (organisation: Organisation, ids: Iterable<number>): Person[] =>
  Array.from(ids, (id) => organisation.members.get(id))
    .filter((member) => member !== undefined)
    .map(presentPerson);

/** A recipient from outside, who has an address in place of an id. */
export const presentAddress = (address: string): Person =>
  ({ user_id: address, display_user_name: address, user_alias: address, email: address }) as unknown as Person;

export const presentGroup = ({ group_id, group_name, system_group }: GroupRecord): Group => ({
  group_id,
  group_name,
  system_group,
});

export const presentMembership = (member: MemberRecord, group: GroupRecord): GroupMembership => ({
  ...presentGroup(group),
  is_member: member.groups.has(group.group_id) ? 1 : 0,
  external_managed: group.external_managed,
  membership_externally_managed: group.external_managed,
});

export const presentEmailSettings = (member: MemberRecord): EmailSettings => ({
  addresses: member.addresses.map((address) => ({ ...address })),
  email_primary: member.email,
  email_corporate: member.email_corporate,
  show_on_profile: [...member.show_on_profile],
});
