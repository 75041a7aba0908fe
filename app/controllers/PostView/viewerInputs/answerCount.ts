import { looselyEqual } from "app/_helpers/looselyEqual";
import type { Flag } from "app/types/flags";

export interface Answerer {
  user_id: number;
  display_user_name: string;
  username: string;
  checked_in: Flag;
  status: "active" | "disabled";
}

export const pageSize = 30;

/** Answers whose lists leave out disabled members. They only matter if they had said that they come, or are done. */
const withoutDisabled = [0, "pending", "Not Attending", "no_response"];

export const isListed = ({ status }: Answerer, value: string): boolean =>
  status !== "disabled" || !withoutDisabled.some((answer) => looselyEqual(answer, value));

/** The service also counts members who are left out. If the first page has all names, these are counted instead. */
export function countOf(counted: unknown, members: Answerer[], value: string): number {
  const count = Number(counted) || 0;
  const isComplete = count < 99 && members.length < pageSize;
  return isComplete ? members.filter((member) => isListed(member, value)).length : count;
}
