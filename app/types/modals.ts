import type { CSSProperties, ReactNode } from "react";

/** How an opener arranges the frame of a store-driven dialog. */
export interface ModalWrapperProps {
  title?: ReactNode;
  titleStyle?: CSSProperties;
  closeStyle?: CSSProperties;
  /** Size and place of the box. */
  wrapperStyle?: CSSProperties;
  /** How the layer is positioned in windows of at most 800 px; otherwise absolutely. */
  wrapperPositionOverride?: CSSProperties["position"] | false;
  showButton?: boolean;
  buttonText?: ReactNode;
  buttonStyle?: CSSProperties;
  buttonDisabled?: boolean;
  /** Runs before the dialog closes. What it opens at once is closed with it. */
  buttonFunc?: () => void;
  /** Runs before the dialog is closed by its cross or by a press beside it. */
  closeBehavior?: () => void;
}

/** What openers of the dialogs "CONFIRM" and "GENERIC" pass. */
export interface DialogProps extends ModalWrapperProps {
  body?: ReactNode;
  /** Of the block around the body; only "GENERIC" has one that openers may change. */
  style?: CSSProperties;
}
