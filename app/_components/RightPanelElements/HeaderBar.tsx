import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ReactNode } from "react";
import "app/_css/client-main/title-bar.css";

export const StyledContainer = styled.div<{ styles?: CSSObject }>(
  { justifyContent: "space-between" },
  ({ styles }) => styles,
);

export const StyledIconTitleContainer = styled.div({ display: "flex", alignItems: "center", minWidth: 0 });

interface Props {
  title: ReactNode;
  icon?: ReactNode;
  /** The screen's own controls, at the right end. */
  children?: ReactNode;
  /** These replace the bar's own styles of the same names. */
  styles?: CSSObject;
}

/** The bar at the top of a dashboard. */
export default function HeaderBar({ title, icon, children, styles }: Props) {
  return (
    <StyledContainer className="titleBar" styles={styles}>
      <StyledIconTitleContainer>
        <span className="titleBarIcon">{icon}</span>
        <h1 className="titleBarName">{title}</h1>
      </StyledIconTitleContainer>
      {children}
    </StyledContainer>
  );
}
