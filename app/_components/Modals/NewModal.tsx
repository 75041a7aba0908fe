/*
 * Wraps the library's modal around a titled, scrolling box with a cross, and brings it in by
 * sliding or fading. The caller owns `open`: the cross and the library's own close requests only
 * call `handleClose`, and the box leaves when `open` comes back as false.
 */
import Fade from "@mui/material/Fade";
import KitModal from "@mui/material/Modal";
import Slide from "@mui/material/Slide";
import Icon from "app/_components/elements/Icon";
import { useMobileDesktopMedia } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { type ReactNode, useId, useState } from "react";

/**
 * Compare with these values and don't test them for truth: `slide` is 0 and would pass for a
 * missing one.
 */
export const ModalTransition = { slide: 0, fade: 1 } as const;
export type ModalTransition = (typeof ModalTransition)[keyof typeof ModalTransition];

/**
 * On a 320px wide screen with a 16px root font, both width limits come to 304px.
 */
const Box = styled.div({
  position: "relative",
  width: "fit-content",
  minWidth: "min(21rem, 100vw - 1rem)",
  maxWidth: "min(32rem, 100vw - 1rem)",
  maxHeight: "calc(100dvh - 8rem)",
  margin: "7rem auto 0",
  padding: "1.6rem",
  overflowY: "auto",
  borderRadius: "0.3rem",
  background: "var(--paper)",
  boxShadow: "var(--shadow-high)",
  ":focus": { outline: 0 },
});

const Title = styled.h2({
  margin: "0 var(--space-5) var(--space-4) 0",
  color: "#666666",
  fontSize: 16,
  fontWeight: 700,
  overflowWrap: "anywhere",
});

const Close = styled.button({
  position: "absolute",
  top: "var(--space-2)",
  right: "var(--space-2)",
  width: 40,
  height: 40,
  padding: 0,
  border: 0,
  borderRadius: "50%",
  background: "none",
  color: "#666666",
  fontSize: "1rem",
  cursor: "pointer",
  ":hover": { background: "var(--ground)" },
});

export interface ModalProps {
  open: boolean;
  /** Called for the cross, a click beside the box, or Escape. */
  handleClose: () => void;
  title?: ReactNode;
  transition?: ModalTransition;
  children?: ReactNode;
}

/** The frame of the dialogs that component screens open over themselves. */
export default function Modal({ open, handleClose, title, transition = ModalTransition.fade, children }: ModalProps) {
  const { isMobile } = useMobileDesktopMedia();
  // The transition is chosen at the opening: a change draws the content anew, and what was typed into it would be lost.
  const [shown, setShown] = useState({ open: false, slides: false });
  // Setting state while rendering makes React render again before it paints, so the new transition
  // is there from the first frame. The comparison ends the loop.
  if (open !== shown.open) {
    // Closing keeps the old `slides`, so a box that slid in also slides out, even if the window
    // has been widened meanwhile.
    setShown({ open, slides: open ? isMobile || transition === ModalTransition.slide : shown.slides });
  }
  const titleId = useId();
  const box = (
    <Box role="dialog" aria-modal aria-labelledby={titleId} tabIndex={-1}>
      <Title id={titleId}>{title}</Title>
      <Close type="button" aria-label={t("cancel_send")} onClick={handleClose}>
        <Icon name="xmark" />
      </Close>
      {children}
    </Box>
  );
  // The transition must be the direct child: the library's modal watches it to stay mounted until
  // the way out is finished.
  return (
    <KitModal
      open={open}
      onClose={handleClose}
      closeAfterTransition
      slotProps={{ backdrop: { transitionDuration: 150 } }}
    >
      {shown.slides ? (
        <Slide in={open} direction="up">
          {box}
        </Slide>
      ) : (
        <Fade in={open}>{box}</Fade>
      )}
    </KitModal>
  );
}
