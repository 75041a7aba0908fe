import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import { useAppTheme } from "app/theme/useAppTheme";
import type { MouseEventHandler, ReactNode, Ref } from "react";
import { buttonLook, grey } from "./looks";

const ButtonTag = styled.button(buttonLook, {
  width: "100%",
  textTransform: "uppercase",
  ":disabled": { opacity: 0.7, cursor: "default" },
});

const Progress = styled(Icon)({ marginLeft: "var(--space-2)" });

interface Props {
  /** Wins over `text`. */
  children?: ReactNode;
  text?: string;
  onClick?: MouseEventHandler<HTMLButtonElement>;
  disabled?: boolean;
  /** Shows that something is under way. The button can still be pressed. */
  loading?: boolean;
  secondary?: boolean;
  className?: string;
  ref?: Ref<HTMLButtonElement>;
}

/** The button of screens that have a theme of their own. In a form it submits. */
export default function NewButton({ children, text, loading, secondary, ...button }: Props) {
  const { primary, primaryText } = useAppTheme().color;
  return (
    <ButtonTag style={secondary ? grey : { background: primary, color: primaryText }} aria-busy={loading} {...button}>
      {children ?? text}
      {loading && <Progress name="spinner fa-spin" />}
    </ButtonTag>
  );
}
