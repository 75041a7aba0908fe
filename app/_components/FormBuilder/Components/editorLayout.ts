import styled from "app/theme/styled";

/** In a narrow builder the pane that adds fields and saves is below the form, and always in view. */
const narrow = "@container (width < 760px)";

export const Editor = styled.div({
  flex: 1,
  display: "grid",
  gridTemplateColumns: "minmax(0, 1fr) 348px",
  minHeight: 0,
  background: "var(--paper)",
  fontSize: 14,
  [narrow]: { gridTemplateColumns: "minmax(0, 1fr)", gridTemplateRows: "minmax(0, 1fr) auto" },
});

export const LeftPane = styled.div({
  position: "relative",
  overflowY: "auto",
  padding: "var(--space-4) var(--space-5) var(--space-5) 64px",
  [narrow]: { padding: "var(--space-4)" },
});

/** The button that leads back. In a narrow builder, which has no margin for it, it is before the first label. */
export const TopControls = styled.div({
  position: "absolute",
  top: 14,
  left: 14,
  button: { color: "var(--text)", fontSize: 20 },
  [narrow]: { top: 6, left: 8, "& + div > label": { paddingLeft: "var(--space-6)" } },
});

export const Switches = styled.div({
  display: "flex",
  flexWrap: "wrap",
  columnGap: "var(--space-6)",
  label: { width: "auto" },
  [narrow]: { columnGap: "var(--space-4)" },
});

export const RightPane = styled.aside({
  display: "flex",
  flexDirection: "column",
  minHeight: 0,
  minWidth: 0,
  borderLeft: "1px solid var(--line)",
  background: "var(--ground)",
  h2: { margin: "var(--space-5) var(--space-4) var(--space-2)", fontSize: 14, fontWeight: 600 },
  [narrow]: { borderTop: "1px solid var(--line)", borderLeft: 0, h2: { margin: "var(--space-3) var(--space-4) 6px" } },
});

export const Palette = styled.div({
  flex: 1,
  display: "flex",
  flexDirection: "column",
  gap: "var(--space-2)",
  overflowY: "auto",
  padding: "0 var(--space-4) var(--space-4)",
  [narrow]: { flexDirection: "row", overflow: "auto hidden", paddingBottom: "var(--space-3)" },
});

export const Controls = styled.div({
  display: "flex",
  gap: "var(--space-2)",
  padding: "var(--space-3) var(--space-4)",
  borderTop: "1px solid var(--line)",
  background: "var(--paper)",
  button: { flex: 1, minWidth: 0, margin: 0 },
});
