import { ErrorType, type ShownError } from "app/types";
import type { GroupHit, MemberHit } from "app/types/lookup";
import { createContext, type ReactNode, useContext, useState } from "react";
import { type Picking, type PickingProps, usePicking } from "../shared/usePicking";

/** Somebody whom the look-up does not know, by what was typed or pasted. */
export interface UnknownEntry {
  /** Missing if the address was invited from the list: then the name tells entries apart. */
  _id?: string;
  name: string;
  label?: string;
  type: "unknown";
}

export type UserGroupEntry = MemberHit | GroupHit | UnknownEntry;

/** The chosen entries; a single picker holds one, or nothing. */
export type ChosenEntries = UserGroupEntry[] | UserGroupEntry | "" | null;

interface UserGroupState extends Picking<MemberHit | GroupHit, ChosenEntries> {
  error: ShownError | null;
  setError: (error: ShownError | null) => void;
}

const UserGroupContext = createContext<UserGroupState | undefined>(undefined);

export function useUserGroupContextState(): UserGroupState {
  const state = useContext(UserGroupContext);
  if (!state) throw new Error("useUserGroupContextState must be used within a UserGroupContextStateProvider");
  return state;
}

interface Props extends PickingProps<ChosenEntries> {
  /** Finds the groups of rooms, too. */
  roomGroups?: boolean;
  children: ReactNode;
}

const FETCH_ERROR: ShownError = { type: ErrorType.error, message: "Failed to Fetch Options" };

/** The state of a picker of members and groups: its text, its results and its choice. */
export function UserGroupContextStateProvider({ children, ...start }: Props) {
  const [error, setError] = useState<ShownError | null>(null);
  const picking = usePicking<MemberHit | GroupHit, ChosenEntries>({
    type: 12,
    ...start,
    onFailure: () => setError(FETCH_ERROR),
  });
  return <UserGroupContext value={{ ...picking, error, setError }}>{children}</UserGroupContext>;
}
