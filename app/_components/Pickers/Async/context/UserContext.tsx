import type { MemberHit } from "app/types/lookup";
import { createContext, type ReactNode, useContext } from "react";
import { type Picking, type PickingProps, usePicking } from "../shared/usePicking";

/** The chosen members; a single picker holds one, its name, or nothing. */
export type ChosenMembers = MemberHit[] | MemberHit | string | null;

const UserContext = createContext<Picking<MemberHit, ChosenMembers> | undefined>(undefined);

export function useUserContextState() {
  const state = useContext(UserContext);
  if (!state) throw new Error("useUserContextState must be used within a UserContextStateProvider");
  return state;
}

interface Props extends PickingProps<ChosenMembers> {
  /** Ids of members who are never offered. */
  suppressionList?: (number | string)[];
  children: ReactNode;
}

/** The state of a member picker: its text, its results and its choice. */
export function UserContextStateProvider({ suppressionList = [], children, ...start }: Props) {
  const picking = usePicking<MemberHit, ChosenMembers>({ type: 1, ...start, waitsAfterFailure: true });
  const suppressed = suppressionList.map((id) => `users-${id}`);
  const options = picking.options.filter(({ _id }) => !suppressed.includes(_id));
  return <UserContext value={{ ...picking, options }}>{children}</UserContext>;
}
