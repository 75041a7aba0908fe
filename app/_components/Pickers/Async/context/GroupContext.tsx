import type { GroupHit } from "app/types/lookup";
import { createContext, type ReactNode, useContext } from "react";
import { type Picking, type PickingProps, usePicking } from "../shared/usePicking";

/** The chosen groups; a single picker holds one, or nothing. */
export type ChosenGroups = GroupHit[] | GroupHit | "" | null;

const GroupContext = createContext<Picking<GroupHit, ChosenGroups> | undefined>(undefined);

export function useGroupContextState() {
  const state = useContext(GroupContext);
  if (!state) throw new Error("useGroupContextState must be used within a GroupContextStateProvider");
  return state;
}

type Props = PickingProps<ChosenGroups> & { children: ReactNode };

/** The state of a group picker: its text, its results and its choice. A failed look-up leaves it as it was. */
export function GroupContextStateProvider({ children, ...start }: Props) {
  return <GroupContext value={usePicking({ type: 9, ...start })}>{children}</GroupContext>;
}
