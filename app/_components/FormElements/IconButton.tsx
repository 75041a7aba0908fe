/*
 * Draws a square button that shows nothing but an icon, so `title` serves both as the tooltip and
 * as the name for screen readers.
 */
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import type { ComponentProps } from "react";

/**
 * The negative offset draws the focus outline inside the square, not around it.
 */
const Tag = styled.button<{ $danger?: boolean }>(
  {
    display: "block",
    width: "var(--control-height)",
    height: "var(--control-height)",
    fontSize: 16,
    outlineOffset: -2,
  },
  ({ $danger }) => ({ color: $danger ? "var(--danger)" : "var(--theme-ink-a)" }),
);

interface Props extends Pick<ComponentProps<typeof Icon>, "family"> {
  icon: string;
  title: string;
  /** The button removes something. */
  danger?: boolean;
  onClick: () => void;
}

export default function IconButton({ icon, family, title, danger, onClick }: Props) {
  // `type="button"` keeps a press from submitting a form around it.
  return (
    <Tag type="button" className="iconButton" title={title} aria-label={title} $danger={danger} onClick={onClick}>
      <Icon name={icon} family={family} />
    </Tag>
  );
}
