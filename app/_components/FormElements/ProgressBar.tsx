import styled from "app/theme/styled";

const Track = styled.div({
  width: "100%",
  height: 10,
  overflow: "hidden",
  borderRadius: 5,
  background: "#f1f1f1",
});

const Done = styled.div({
  height: "100%",
  borderRadius: 5,
  background: "var(--theme-ink-a)",
  transition: "width 0.4s ease-out",
  "@media (prefers-reduced-motion: reduce)": { transition: "none" },
});

/** How much is done, in per cent. A figure below 0 or above 100 is shown as 0 or 100. */
export default function ProgressBar({ percent, label }: { percent: number; label: string }) {
  const shown = Math.min(100, Math.max(0, Math.round(percent) || 0));
  return (
    <Track role="progressbar" aria-label={label} aria-valuemin={0} aria-valuemax={100} aria-valuenow={shown}>
      <Done style={{ width: `${shown}%` }} />
    </Track>
  );
}
