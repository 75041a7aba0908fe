import type { CSSObject } from "@emotion/react";

/** The colours of secondary buttons, and of choices that are not chosen. */
export const grey = { background: "#898989", color: "#FFFFFF" };
export const themed = { background: "var(--theme-color-a)", color: "var(--theme-text-a)" };

/** The look of all that can be pressed. It works on every background, because callers choose their own. */
export const pressLook: CSSObject = {
  cursor: "pointer",
  transition: "filter var(--quick)",
  "@media (hover: hover)": { ":hover:not(:disabled)": { filter: "brightness(0.93)" } },
  ":active:not(:disabled)": { filter: "brightness(0.85)" },
};

export const buttonLook: CSSObject = {
  ...pressLook,
  position: "relative",
  // Height comes from the text: a long translation may take two lines.
  padding: "calc((var(--control-height) - 21px) / 2) var(--space-4)",
  border: 0,
  borderRadius: "var(--radius)",
  // Keeps an edge on white paper, should the organisation's colour be nearly white.
  boxShadow: "inset 0 0 0 1px rgb(0 0 0 / 7%)",
  fontSize: 13,
  fontWeight: 600,
  lineHeight: "21px",
  letterSpacing: "0.02em",
  textAlign: "center",
};

export const fieldLook: CSSObject = {
  display: "block",
  width: "100%",
  height: "var(--control-height)",
  padding: "0 var(--space-2)",
  border: "var(--field-border)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text)",
  fontSize: "var(--field-text)",
  transition: "border-color var(--quick)",
  "::placeholder": { color: "var(--text-soft)", opacity: 1 },
  ":focus-visible": { outline: 0, borderColor: "var(--theme-ink-a)" },
  ":disabled": { background: "#f3f3f3", color: "var(--text-soft)", cursor: "not-allowed" },
};
