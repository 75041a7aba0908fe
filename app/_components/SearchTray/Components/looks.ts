import type { CSSObject } from "@emotion/react";

/** The panels of the kit melt into the ground of the tray. */
export const plainPanel: CSSObject = { margin: 0, padding: 0, borderRadius: 0, background: "none", boxShadow: "none" };

/** What heads a filter. */
export const labelCSS: CSSObject = {
  marginBottom: "var(--space-1)",
  color: "var(--text-soft)",
  fontSize: "1rem",
  fontWeight: 600,
  overflowWrap: "anywhere",
};
