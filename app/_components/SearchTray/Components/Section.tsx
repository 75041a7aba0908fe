import styled from "app/theme/styled";

/** A part of the tray, with a line above it. */
export const Section = styled.div({
  marginTop: "var(--space-5)",
  paddingTop: "var(--space-5)",
  borderTop: "1px solid var(--line)",
});
