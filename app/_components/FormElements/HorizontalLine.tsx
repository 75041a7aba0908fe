/*
 * Draws a thin grey line across its container; the caller's `styles` come last and so win over its
 * look.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";

const Tag = styled.hr<{ styles?: CSSObject }>(
  { height: 1, margin: "1em 0", border: 0, borderTop: "1px solid #666" },
  ({ styles }) => styles,
);

export default function HorizontalLine({ styles }: { styles?: CSSObject }) {
  return <Tag styles={styles} />;
}
