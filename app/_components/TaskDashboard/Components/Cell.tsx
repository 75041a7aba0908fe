import type { ReactNode } from "react";
import { useTaskDashboardContext } from "../Context";
import { ListItemFlexContainer, ListItemLabel } from "../Shared/StyledComponents";

interface Props {
  /** Stands over the cell where there is room for it. */
  caption?: string;
  /** Takes a line of its own where the cells stand below each other. */
  hasOwnLine?: boolean;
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
