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

/** Who has left is missed only where he had said that he comes, or that he has done it. */
const withoutDisabled = [0, "pending", "Not Attending", "no_response"];

export const isListed = ({ status }: Answerer, value: string): boolean =>
  status !== "disabled" || !withoutDisabled.some((answer) => looselyEqual(answer, value));

/** The service also counts members who are left out. Where all have come with the first page, the list knows better. */
export function countOf(counted: unknown, members: Answerer[], value: string): number {
  const count = Number(counted) || 0;
  const isComplete = count < 99 && members.length < pageSize;
  return isComplete ? members.filter((member) => isListed(member, value)).length : count;
}
