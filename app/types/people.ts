import type { Flag } from "./flags.ts";

/** The fields of every record about a member. */
export interface Person {
  user_id: number;
  /** May be a single blank. Then the alias is shown. */
  display_user_name: string;
  first_name: string;
  last_name: string;
  alias: string;
  user_alias: string;
  email: string;
  user_avatar_src: string;
  /** The same picture under the name that look-ups use. */
  user_avatar_src_t: string;
}

export interface Group {
  group_id: number;
  group_name: string;
  system_group: Flag;
}

/** A group in the list of a profile. Groups that an outside directory manages cannot be changed here. */
export interface GroupMembership extends Group {
  is_member: Flag;
  external_managed: Flag;
  membership_externally_managed: Flag;
}

export interface EmailAddress {
  email_id: number;
  email: string;
  /** 0 until the address was confirmed. */
  valid: Flag;
}

export interface EmailSettings {
  addresses: EmailAddress[];
  email_primary: string;
  email_corporate: string;
  show_on_profile: number[];
}
