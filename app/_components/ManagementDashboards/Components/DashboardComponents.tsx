import styled from "app/theme/styled";
import type { ReactNode } from "react";

const Bar = styled.div({
  display: "flex",
  alignItems: "center",
  width: "100%",
  minWidth: 384,
  height: 51,
  borderBottom: "1px solid #d5d8dc",
  background: "#f3f3f3",
  fontWeight: 700,
});
const IconBox = styled.span({ margin: "0 10px" });
const Label = styled.span({
  minWidth: 0,
  overflow: "hidden",
  fontSize: "1.3em",
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
});

interface Props {
  icon?: ReactNode;
  label?: ReactNode;
  extra?: ReactNode;
}

/** The header bar of the management screens that fill the wide pane. */
export function DashboardSubHeader({ icon, label, extra }: Props) {
  return (
    <Bar className="widescreen-dashboard-subheader">
      <IconBox>{icon}</IconBox>
      <Label>{label}</Label>
      {extra}
    </Bar>
  );
}
