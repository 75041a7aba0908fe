/*
 * Draws an image attachment with a footer that appears over its lower edge on hover or keyboard
 * focus. Image and footer share one handler, which passes the atom's address to the download
 * helper.
 */
import Icon from "app/_components/elements/Icon";
import ImagePreloader from "app/_components/ImagePreloader/ImagePreloader";
import { t } from "app/_helpers/translator";
import { downloadFile } from "app/_helpers/y/page";
import styled from "app/theme/styled";
import type { ChatAtom } from "app/types/chat";

const Box = styled.div({
  position: "relative",
  width: "fit-content",
  minWidth: 200,
  maxWidth: "100%",
  overflow: "hidden",
  borderRadius: "var(--radius)",
  cursor: "pointer",
});

/**
 * Hidden by opacity instead of display, so that the button can still take keyboard focus, which
 * then reveals it.
 */
const Footer = styled.button({
  position: "absolute",
  right: 0,
  bottom: 0,
  left: 0,
  padding: "var(--space-1) var(--space-2)",
  border: 0,
  background: "var(--theme-color-a)",
  color: "var(--theme-text-a)",
  fontSize: 12,
  cursor: "pointer",
  opacity: 0,
  transition: "opacity 0.2s",
  "div:hover > &, &:focus-visible": { opacity: 1 },
});

export function AtomImageTemplate({ atom: { url, height } }: { atom: ChatAtom }) {
  // The footer is a sibling of the image, not inside it, so one click runs this once.
  const open = () => downloadFile(url);
  return (
    <Box>
      <ImagePreloader src={url} height={height} onClick={open} />
      <Footer type="button" onClick={open}>
        {t("click_to_view_new_tab")} <Icon name="arrow-up-right-from-square" />
      </Footer>
    </Box>
  );
}
