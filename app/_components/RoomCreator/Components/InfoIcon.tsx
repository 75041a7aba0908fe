/*
 * A button that shows only an icon, so the label passed in becomes its accessible name, and each
 * press goes straight to the caller's onClick.
 */
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import styled from "app/theme/styled";

/**
 * The negative margins make the 24px button take up only 20px of height in its row.
 */
const Mark = styled.button(pressLook, {
  display: "inline-grid",
  placeItems: "center",
  width: 24,
  height: 24,
  marginBlock: -2,
  padding: 0,
  border: 0,
  background: "none",
  color: "var(--theme-ink-a)",
});

interface Props {
  /** The subject that is explained. */
  label: string;
  onClick: () => void;
}

export default function InfoIcon({ label, onClick }: Props) {
  return (
    <Mark type="button" aria-label={`${label}: info`} onClick={onClick}>
      <Icon name="circle-info" />
    </Mark>
  );
}
