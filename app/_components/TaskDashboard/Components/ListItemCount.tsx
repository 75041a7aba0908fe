/*
 * Shows the total number of tasks or members, followed by whatever the parent adds to the line.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { ReactNode } from "react";

const Line = styled.div({
  display: "flex",
  flexWrap: "wrap",
  alignItems: "center",
  gap: 7,
  minHeight: 46,
  color: "var(--text-soft)",
  fontSize: "0.9rem",
});

interface Props {
  of: "tasks" | "members";
  totalCount?: number;
  children?: ReactNode;
}

/**
 * The icon and the phrase both follow from `of`: "members" takes the phrase smart_count_members. A
 * total that is not known yet counts as 0.
 */
export default function ListItemCount({ of, totalCount = 0, children }: Props) {
  return (
    <Line>
      <span>Total count: </span>
      <Icon name={of === "members" ? "users" : "circle-check"} family={of === "members" ? "solid" : "regular"} />
      <span>{t(`smart_count_${of}`, { smart_count: totalCount })}</span>
      {children}
    </Line>
  );
}
