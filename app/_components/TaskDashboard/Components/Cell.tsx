/*
 * Wraps one value of a list row and, in a wide dashboard, puts its caption before it. In a narrow
 * one the caption is dropped, and only there does hasOwnLine take effect.
 */
import type { ReactNode } from "react";
import { useTaskDashboardContext } from "../Context";
import { ListItemFlexContainer, ListItemLabel, type OwnLine } from "../Shared/StyledComponents";

interface Props {
  /** Shown above the cell where there is room for it. */
  caption?: string;
  hasOwnLine?: OwnLine;
  children: ReactNode;
}

export default function Cell({ caption, hasOwnLine = false, children }: Props) {
  const { isNarrow } = useTaskDashboardContext();
  return (
    <ListItemFlexContainer $hasOwnLine={isNarrow && hasOwnLine}>
      {caption && !isNarrow && <ListItemLabel>{caption}</ListItemLabel>}
      {children}
    </ListItemFlexContainer>
  );
}
