import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";

export const ground = "#f3f3f3";

/** A page of the editor. Its content is on the grey ground itself. */
export const Page = styled.section({
  display: "grid",
  gridTemplateColumns: "minmax(0, 1fr)",
  gap: 18,
  width: "100%",
  maxWidth: 600,
  margin: "0 auto",
  overflowWrap: "anywhere",
});

export const Heading = styled.h2({ margin: "0 0 -10px", fontSize: 20, fontWeight: 600 });

export const softLabel: CSSObject = { color: "#5d646b", fontStyle: "italic", fontWeight: 400 };

/** Names a part of a page, with room for a mark beside it. */
export const SoftLabel = styled.div(softLabel, {
  display: "flex",
  alignItems: "center",
  gap: "var(--space-2)",
  marginBottom: "var(--space-1)",
});

export const Note = styled.p({ margin: 0, color: "var(--text-soft)" });

/** Puts the text of fields in line with that of editors and pickers. */
export const fieldText: CSSObject = { padding: "0 var(--space-3)" };
