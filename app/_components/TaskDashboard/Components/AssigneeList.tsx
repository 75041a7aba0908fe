/*
 * Draws a scrolling list of assignees in which a row exists only around the visible part.
 * useAssignees turns the stored entries into rows with a reference and a name, and placeholders
 * are shown until it has a result. The virtualizer works out the offset of each row from the count
 * and the row height. The marks belong to the parent, which is told of a press through the toggle.
 */
import { useVirtualizer } from "@tanstack/react-virtual";
import Icon from "app/_components/elements/Icon";
import Badge from "app/_components/FormElements/Badge";
import PlaceholderRows from "app/_components/Lists/PlaceholderRows";
import { userAvatarElement } from "app/_helpers/y/people";
import styled from "app/theme/styled";
import type { MentionEntry } from "app/types/posts";
import type { AssigneeRef } from "app/types/tasks";
import { useRef } from "react";
import { type ShownAssignee, useAssignees } from "../State/useAssignees";

/**
 * Shared by the row style, the virtualizer and the placeholders. Drawn rows are not measured, so a
 * different height in one place would make them overlap or leave gaps.
 */
const rowHeight = 60;

/**
 * The fixed height makes this element scroll, and the virtualizer reads from it which rows are in
 * view.
 */
const List = styled.div({ height: 200, marginBottom: 10, overflowY: "auto" });

const Rows = styled.ul({ position: "relative", margin: 0, padding: 0, listStyle: "none" });

/**
 * Rows are out of the flow and add no height to their parent. It is given the total instead, such
 * as 6000 pixels for 100 rows, so that the scrollbar fits.
 */
const Row = styled.li({
  position: "absolute",
  insetInline: 0,
  display: "flex",
  alignItems: "center",
  gap: 5,
  height: rowHeight,
  padding: 8,
  border: "5px solid #f3f3f3",
});

const Picture = styled.span({ flex: "none", width: 30, color: "var(--text-soft)", textAlign: "center" });
const Name = styled.span({ flex: 1, overflow: "hidden", textOverflow: "ellipsis", whiteSpace: "nowrap" });

const badge = { flex: "none", padding: "var(--space-1) var(--space-2)", fontSize: "0.7rem" };
const red = { ...badge, borderColor: "var(--danger)" };
const grey = { ...badge, borderColor: "#999", color: "#666", fontStyle: "italic" };

/**
 * Without a person the icon depends on the reference: one that starts with "groups" gets the icon
 * for several people.
 */
const pictureOf = ({ reference, person }: ShownAssignee) =>
  person ? userAvatarElement({ ...person }, 30, 30) : <Icon name={reference.startsWith("groups") ? "users" : "user"} />;

interface Props {
  assignedTo: MentionEntry[];
  markedForRemoval: AssigneeRef[];
  /** Left out if the member may not change the assignees. */
  toggleMarkForRemoval?: (reference: AssigneeRef) => void;
}

/** A task may have hundreds of assignees: only those in view are drawn. */
export default function AssigneeList({ assignedTo, markedForRemoval, toggleMarkForRemoval }: Props) {
  const list = useRef<HTMLDivElement>(null);
  const assignees = useAssignees(assignedTo);
  const rows = useVirtualizer({
    count: assignees?.length ?? 0,
    getScrollElement: () => list.current,
    estimateSize: () => rowHeight,
  });
  return (
    <List ref={list} className="taskDashboardAssignedToList">
      {!assignees && <PlaceholderRows amount={3} height={rowHeight} />}
      <Rows style={{ height: rows.getTotalSize() }}>
        {rows.getVirtualItems().map(({ index, start }) => {
          const assignee = assignees?.[index];
          // The index comes from the virtualizer and the entry from useAssignees, so an index
          // without an entry is skipped.
          if (!assignee) return null;
          const { reference, name } = assignee;
          const isMarked = markedForRemoval.includes(reference);
          return (
            <Row key={reference} style={{ top: start }}>
              <Picture>{pictureOf(assignee)}</Picture>
              <Name title={name}>{name}</Name>
              {toggleMarkForRemoval && (
                <Badge
                  aria-pressed={isMarked}
                  styles={isMarked ? grey : red}
                  onClick={() => toggleMarkForRemoval(reference)}
                >
                  {isMarked ? "Marked For Removal" : "Mark For Removal"}
                </Badge>
              )}
            </Row>
          );
        })}
      </Rows>
    </List>
  );
}
