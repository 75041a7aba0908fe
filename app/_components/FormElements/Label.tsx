/*
 * Draws the caption of a field on a line of its own, with the caller's `styles` applied last.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ReactNode } from "react";

const LabelStyled = styled.label<{ styles?: CSSObject }>(
  { display: "block", marginBottom: "var(--space-1)", color: "var(--text)", fontWeight: 500 },
  ({ styles }) => styles,
);

interface Props {
  /** Id of the field that a click on the label chooses. */
  htmlFor?: string;
  styles?: CSSObject;
  children?: ReactNode;
}

/**
 * Without `htmlFor` the label is tied to no field. `Select` draws it that way and names its field
 * by `aria-labelledby` instead.
 */
export default function Label({ htmlFor, styles, children }: Props) {
  return (
    <LabelStyled htmlFor={htmlFor} styles={styles}>
      {children}
    </LabelStyled>
  );
}
