/*
 * Draws one row of the member list with a name, the progress and a button that unfolds the
 * member's tasks. The parent decides whether the row is open, and the button merely calls its
 * toggle. MemberTasks is mounted when the row opens and unmounted when it closes, so its state
 * lasts no longer than that.
 */
import { keyframes } from "@emotion/react";
import Icon from "app/_components/elements/Icon";
import { userAvatarElement } from "app/_helpers/y/people";
import styled from "app/theme/styled";
import type { TaskMemberSummary } from "app/types/tasks";
import { useTaskDashboardContext } from "../Context";
import { Cut, ListItemContainer } from "../Shared/StyledComponents";
import Cell from "./Cell";
import MemberTasks from "./MemberTasks";
import Progress from "./Progress";

const TaskMemberName = styled.div({ display: "flex", alignItems: "center", gap: 10, minWidth: 0, fontWeight: 600 });

const Toggle = styled.button({
  display: "flex",
  alignItems: "center",
  gap: 5,
  minHeight: 40,
  margin: "0 0 0 auto",
  padding: "0 var(--space-2)",
  border: 0,
  background: "none",
  color: "var(--theme-ink-a)",
  fontWeight: 600,
  cursor: "pointer",
});

/**
 * A height of `auto` cannot be animated in this way, but a grid row can grow from 0fr to 1fr and
 * ends at the height of its content.
 */
const unfold = keyframes({ from: { gridTemplateRows: "0fr" }, to: { gridTemplateRows: "1fr" } });

/**
 * The child needs the minimum height of 0 and the hidden overflow, or its content would hold the
 * row open from the start. The animation runs on mounting, so closing is immediate.
 */
const HSlidingContainer = styled.div({
  display: "grid",
  gridTemplateRows: "1fr",
  animation: `${unfold} 0.3s ease-out`,
  background: "var(--paper)",
  "> *": { minHeight: 0, overflow: "hidden" },
  "@media (prefers-reduced-motion: reduce)": { animation: "none" },
});

interface Props {
  member: TaskMemberSummary;
  isOpen: boolean;
  /**
   * Called by the button, which is left out when total_tasks is 0.
   */
  toggle: () => void;
}

/** A member of the team with their progress, and with their tasks when the row is open. */
export default function Member({ member, isOpen, toggle }: Props) {
  const { isNarrow } = useTaskDashboardContext();
  // A name of nothing but spaces is trimmed to an empty text, which `||` replaces by the alias and
  // `??` would keep.
  const name = member.display_user_name?.trim() || member.alias;
  return (
    <li>
      <ListItemContainer $isNarrow={isNarrow} $kind="member">
        <Cell hasOwnLine>
          <TaskMemberName>
            {userAvatarElement({ ...member }, 30, 30)}
            <Cut title={name}>{name}</Cut>
          </TaskMemberName>
        </Cell>
        <Progress completed={member.total_completed_tasks} assigned={member.total_tasks} unit="Tasks" />
        {member.total_tasks > 0 && (
          <Cell hasOwnLine>
            <Toggle type="button" aria-expanded={isOpen} onClick={toggle}>
              <Icon name={isOpen ? "chevron-up" : "chevron-down"} />
              {isOpen ? "Hide Tasks" : "Show Tasks"}
            </Toggle>
          </Cell>
        )}
      </ListItemContainer>
      {isOpen && (
        <HSlidingContainer>
          <MemberTasks userId={member.user_id} />
        </HSlidingContainer>
      )}
    </li>
  );
}
