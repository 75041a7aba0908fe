import type { CSSObject } from "@emotion/react";
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import type { MouseEventHandler, ReactNode } from "react";
import { buttonLook, grey, themed } from "./looks";

const typeColours: Record<string, CSSObject> = {
  cancel: grey,
  grey,
  delete: { background: "orangered", color: "#FFFFFF" },
};

const ButtonTag = styled.button<{ styles?: CSSObject }>(
  buttonLook,
  themed,
  { width: "100%", minWidth: 100, margin: "10px 0", textTransform: "uppercase" },
  ({ styles }) => styles,
  // The colours come last, so that no caller can make a deleting button look harmless.
  ({ type = "" }) => typeColours[type],
);

/** The hidden label keeps the button's width and name while the icon is shown in its place. */
const Covered = styled.span({ opacity: 0 });
const Progress = styled(Icon)({ position: "absolute", inset: 0, margin: "auto", width: "1em", height: "1em" });

interface Props {
  /** Wins over `children`. */
  title?: ReactNode;
  children?: ReactNode;
  /** Wins over `onClick`. */
  action?: MouseEventHandler<HTMLButtonElement>;
  onClick?: MouseEventHandler<HTMLButtonElement>;
  /** "cancel" and "grey" are grey, "delete" is red. In a form every one but "button" and "reset" submits. */
  type?: string;
  /** An icon turns in place of the label. The button can still be pressed. */
  showLoader?: boolean;
  styles?: CSSObject;
  className?: string;
}

export default function Button({ title, children, action, onClick, type, showLoader, styles, className }: Props) {
  const label = title || children;
  return (
    <ButtonTag
      type={type as "submit"}
      onClick={action ?? onClick}
      aria-busy={showLoader}
      styles={styles}
      className={className}
    >
      {showLoader ? (
        <>
          <Covered>{label}</Covered>
          <Progress name="spinner fa-spin" />
        </>
      ) : (
        label
      )}
    </ButtonTag>
  );
}
