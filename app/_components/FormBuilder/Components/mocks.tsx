import styled from "app/theme/styled";

/** Looks like a control that members will have, and does nothing. */
export const MockBox = styled.div<{ $width?: number | string; $height?: number }>(
  {
    display: "flex",
    alignItems: "center",
    gap: "var(--space-2)",
    maxWidth: "100%",
    padding: "0 var(--space-3)",
    borderRadius: "var(--radius)",
    background: "var(--ground)",
    color: "var(--text-soft)",
    fontSize: 13,
    cursor: "not-allowed",
  },
  ({ $width = "100%", $height = 30 }) => ({ width: $width, minHeight: $height }),
);
