import styled from "app/theme/styled";

/** A screen of the builder that scrolls as a whole. */
export const Page = styled.div({
  flex: 1,
  minHeight: 0,
  padding: "var(--space-4)",
  overflow: "hidden auto",
  background: "var(--ground)",
  fontSize: 14,
  h2: { margin: 0, fontSize: 20, fontWeight: 600 },
});
