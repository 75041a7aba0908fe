import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";

/** The rows of the member's own tasks ("own") have no column for assignees. */
export type RowKind = "own" | "team" | "member";

const name = "minmax(140px, 200px)";
const cells = "minmax(130px, 1fr) minmax(118px, 136px) minmax(110px, 1fr)";
const columns: Record<RowKind, string> = {
  own: `${name} ${cells}`,
  team: `${name} minmax(96px, 150px) ${cells}`,
  member: `${name} minmax(130px, 2fr) minmax(130px, 1fr)`,
};

/** The gaps between the rows read as lines, their edges as one bar. */
export const Rows = styled.ul<{ $isNarrow: boolean }>(
  { display: "grid", margin: 0, padding: 0, background: "#d0d3da", listStyle: "none" },
  ({ $isNarrow }) =>
    $isNarrow ? { gap: 8, margin: "0 -16px", paddingTop: 8 } : { gap: 1, padding: 1, paddingLeft: 0, borderRadius: 4 },
);

/** Windows that are wide enough for the status beside the due date. */
const onTablets = "@media (width >= 600px)";

/** A row: one cell beside the other, or below it where there is little room. */
export const ListItemContainer = styled.div<{ $isNarrow: boolean; $kind: RowKind }>(
  {
    display: "grid",
    alignItems: "center",
    minWidth: 0,
    borderLeft: "8px solid var(--theme-color-a)",
    background: "var(--paper)",
  },
  ({ $isNarrow, $kind }) =>
    $isNarrow
      ? {
          gridTemplateColumns: "repeat(2, minmax(0, 1fr))",
          gap: "var(--space-2)",
          padding: "10px 16px 10px 8px",
          [onTablets]: { gridTemplateColumns: "minmax(0, 1fr) 136px minmax(0, 1fr)" },
        }
      : {
          "--control-height": "35px",
          gridTemplateColumns: columns[$kind],
          gap: 16,
          minHeight: 72,
          padding: "8px 12px 8px 9px",
        },
);

/** Whether a cell has a line of its own in the narrow layout. */
export type OwnLine = boolean | "onPhones";

/** A cell under its caption. */
export const ListItemFlexContainer = styled.div<{ $hasOwnLine: OwnLine }>(
  { minWidth: 0 },
  ({ $hasOwnLine }) => $hasOwnLine && { gridColumn: "1 / -1" },
  ({ $hasOwnLine }) => $hasOwnLine === "onPhones" && { [onTablets]: { gridColumn: "auto" } },
);

export const ListItemLabel = styled.span({
  display: "block",
  marginBottom: 4,
  color: "var(--text-soft)",
  fontSize: 12,
  lineHeight: "15px",
});

/** One line, with an ellipsis where it is too long. */
export const cut: CSSObject = { overflow: "hidden", textOverflow: "ellipsis", whiteSpace: "nowrap" };

export const Cut = styled.span<{ $width?: number }>(cut, ({ $width }) => ({ maxWidth: $width }));

/** An icon and the text after it. */
export const IconLabelContainer = styled.span({
  display: "flex",
  alignItems: "center",
  gap: 7,
  minWidth: 0,
  "> :first-of-type": { flex: "none" },
});
