import styled from "app/theme/styled";

/** Stands apart from what is above it in the tray. */
export const Section = styled.div({
  marginTop: "var(--space-5)",
  paddingTop: "var(--space-5)",
  borderTop: "1px solid var(--line)",
});
