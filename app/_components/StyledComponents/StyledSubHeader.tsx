import styled from "app/theme/styled";
import type { ReactNode } from "react";

const Bar = styled.div({
  display: "flex",
  alignItems: "center",
  gap: "var(--space-3)",
  width: "100%",
  minHeight: 50,
  padding: "0 var(--space-4)",
  borderBottom: "1px solid #d5d8dc",
  background: "#f3f3f3",
  fontSize: 16,
  fontWeight: 700,
});

interface Props {
  icon?: ReactNode;
  label?: string;
  extra?: ReactNode;
}

/** The header bar of a component screen. */
export function StyledSubHeader({ icon, label, extra }: Props) {
  return (
    <Bar>
      {icon}
      {label && <span>{label}</span>}
      {extra}
    </Bar>
  );
}
