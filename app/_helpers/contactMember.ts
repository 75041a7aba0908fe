import type { Person } from "app/types/people";
import { mailAddress, openAddress } from "./addresses";
import { flags } from "./y/platform";

/** Begins a private post to a member, or an e-mail if the app has no private posts. */
export function contactMember(member: Person): void {
  if (flags.hasPM) ZELTO.privateMessages.loadInMember(member, "", "", { fromContactButton: 1 });
  else openAddress(`${mailAddress(member.email)}?subject=&body=`);
}
