/*
 * Two looks of the same info line under a list entry's icon: a plain count with its label, and a
 * button without a count.
 */
import type { MouseEventHandler, ReactNode } from "react";
import "app/_css/training/rows.css";

interface TrainingBodyIconLabelProps {
  icon: ReactNode;
  count: number;
  label: string;
}

export function TrainingBodyIconLabel({ icon, count, label }: TrainingBodyIconLabelProps) {
  // The label is joined to the count as it is, so the caller chooses singular or plural.
  return (
    <span className="training-info">
      {icon}
      {`${count} ${label}`}
    </span>
  );
}

interface TrainingBodyIconButtonProps {
  icon: ReactNode;
  label: string;
  clickHandler: MouseEventHandler;
}

export function TrainingBodyIconButton({ icon, label, clickHandler }: TrainingBodyIconButtonProps) {
  return (
    <button type="button" className="training-info" onClick={clickHandler}>
      {icon}
      {label}
    </button>
  );
}
