import Section from "app/_components/ManagementDashboards/Components/Section";
import { type ReactNode, useState } from "react";
import "app/_css/training/progress.css";

interface HeaderCountItemProps {
  icon: ReactNode;
  count: number;
  label: string;
}

/** One of the figures at the top of a dashboard. */
export function HeaderCountItem({ icon, count, label }: HeaderCountItemProps) {
  return (
    <div className="training-count">
      <span className="training-count-icon">{icon}</span>
      <div>
        <strong>{count}</strong>
        {label}
      </div>
    </div>
  );
}

interface TrainingProgressBarProps {
  percent?: number;
  /** The text below the bar, which explains it. */
  label?: string;
}

/** The bar grows once, to its first figure. Draw a new bar for a new figure. */
export function TrainingProgressBar({ percent, label }: TrainingProgressBarProps) {
  const [shown] = useState(Number(percent) || 0);
  return (
    <>
      <div
        className="training-progress"
        role="progressbar"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={shown}
        aria-label={label}
      >
        <div style={{ width: `${shown}%` }} />
      </div>
      <div className="training-progress-label">{label}</div>
    </>
  );
}

interface OverallTrainingProgressBarProps {
  header: string;
  percent?: number;
  subheader: string;
}

export function OverallTrainingProgressBar({ header, percent, subheader }: OverallTrainingProgressBarProps) {
  return (
    <Section head={header} className="training-overall">
      <div>
        <TrainingProgressBar percent={percent} label={subheader} />
      </div>
    </Section>
  );
}
