import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ReactNode } from "react";

const bar = {
  display: "flex",
  alignItems: "center",
  justifyContent: "space-between",
  minWidth: 384,
  height: 51,
  padding: "0 16px",
  borderBottom: "1px solid var(--line)",
  fontSize: "0.71rem",
  fontWeight: "bold",
} satisfies CSSObject;

export const StyledContainer = styled.div<{ styles?: CSSObject }>(({ styles }) => ({ ...bar, ...styles }));

export const StyledIconTitleContainer = styled.div({ display: "flex", flex: "none", alignItems: "center" });

/** Badges may sit on it. */
export const Icon = styled.span({ position: "relative", display: "flex", color: "var(--text-soft)", fontSize: "1rem" });

export const HeaderTitle = styled.h1({ margin: "0 0 0 10px", fontSize: "1.3rem", fontWeight: "inherit" });

interface Props {
  title: ReactNode;
  icon?: ReactNode;
  /** The screen's own controls, at the right end. */
  children?: ReactNode;
  /** In place of the bar's own entries of the same names. */
  styles?: CSSObject;
}

/** The bar at the top of a dashboard. */
export default function HeaderBar({ title, icon, children, styles }: Props) {
  return (
    <StyledContainer styles={styles}>
      <StyledIconTitleContainer>
        <Icon>{icon}</Icon>
        <HeaderTitle>{title}</HeaderTitle>
      </StyledIconTitleContainer>
      {children}
    </StyledContainer>
  );
}
