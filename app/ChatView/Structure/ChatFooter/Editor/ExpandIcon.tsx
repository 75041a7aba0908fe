/*
 * Draws a button in the top right corner of its positioned parent, with one of two icons by
 * isExpanded. It keeps no state: a click goes to onClick, and the parent passes the new value
 * back. Its mouse press is cancelled, so the text keeps the focus.
 */
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";

const Corner = styled.button({
  position: "absolute",
  top: 1,
  right: 1,
  zIndex: 1,
  width: 32,
  height: 32,
  padding: 0,
  border: 0,
  borderRadius: "var(--radius)",
  background: "none",
  color: "var(--text-soft)",
  fontSize: 12,
  cursor: "pointer",
  ":hover": { color: "var(--text)" },
});

interface Props {
  onClick: () => void;
  isExpanded: boolean;
}

export default function ExpandIcon({ onClick, isExpanded }: Props) {
  return (
    <Corner
      type="button"
      aria-label="Expand"
      aria-pressed={isExpanded}
      onMouseDown={(event) => event.preventDefault()}
      onClick={onClick}
    >
      <Icon name={isExpanded ? "down-left-and-up-right-to-center" : "up-right-and-down-left-from-center"} />
    </Corner>
  );
}
