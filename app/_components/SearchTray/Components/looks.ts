import type { CSSObject } from "@emotion/react";

/** The look of a filter's label. */
export const labelCSS: CSSObject = {
  marginBottom: "var(--space-1)",
  color: "var(--text-soft)",
  fontSize: "1rem",
  fontWeight: 600,
  overflowWrap: "anywhere",
};
