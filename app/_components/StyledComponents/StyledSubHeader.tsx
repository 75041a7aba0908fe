/*
 * Renders a title bar from optional parts in a fixed order, first the icon, then the label, then
 * the extra content; a part left out adds no element.
 */
import type { ReactNode } from "react";
import "app/_css/client-main/title-bar.css";

interface Props {
  icon?: ReactNode;
  label?: ReactNode;
  extra?: ReactNode;
  className?: string;
}

/** The header bar of a component screen. */
export function StyledSubHeader({ icon, label, extra, className = "" }: Props) {
  return (
    <div className={`titleBar ${className}`.trim()}>
      {icon && <span className="titleBarIcon">{icon}</span>}
      {label && <h1 className="titleBarName">{label}</h1>}
      {extra}
    </div>
  );
}
