import styled from "app/theme/styled";
import type { ReactNode } from "react";

const SINGLE_LINE_INPUT_MAX_HEIGHT = 32;
const DEFAULT_MAX_HEIGHT = 500;
const DEFAULT_MOBILE_MAX_HEIGHT = 200;

/** A selector that is stronger than the kit's own rules, which may come later. */
const kit = "& .jodit-container.jodit-container:not(.jodit_inline)";

const Box = styled.div({
  position: "relative",
  flex: 1,
  minWidth: 0,
  "& textarea": {
    display: "block",
    width: "100%",
    height: 34,
    padding: "4px 36px 4px 4px",
    border: 0,
    outline: 0,
    background: "none",
    font: "16px / 25px var(--font)",
    resize: "none",
  },
  // The tools are below the text. The footer draws the border around all.
  [kit]: {
    display: "flex",
    flexDirection: "column-reverse",
    minWidth: "0 !important",
    minHeight: "0 !important",
    border: 0,
    background: "none",
  },
  [`${kit} .jodit-toolbar__box:not(:empty)`]: {
    marginLeft: -40,
    borderTop: "1px solid var(--line)",
    borderBottom: 0,
    background: "none",
  },
  [`${kit} .jodit-workplace`]: {
    minHeight: "0 !important",
    maxHeight: "min(var(--most), 100dvh - 280px)",
    overflowY: "auto",
    background: "none",
  },
  [`${kit} .jodit-wysiwyg`]: {
    minHeight: "min(var(--least), 100dvh - 281px) !important",
    padding: "4px 36px 3px 4px",
    fontSize: 16,
    lineHeight: "25px",
    transition: "min-height 0.2s ease-in-out",
  },
  [`${kit} .jodit-wysiwyg p`]: { margin: 0 },
  [`${kit} .jodit-wysiwyg pre`]: {
    maxWidth: 500,
    margin: "var(--space-1) 0",
    padding: "var(--space-2) var(--space-3)",
    border: "1px solid var(--line)",
    borderRadius: "var(--radius)",
    background: "var(--ground)",
    fontSize: 13,
    lineHeight: "20px",
    whiteSpace: "pre-wrap",
  },
  [`${kit} .jodit-placeholder`]: {
    padding: "4px !important",
    fontSize: "13px !important",
    lineHeight: "25px !important",
  },
});

interface Props {
  isMobile: boolean;
  isExpanded: boolean;
  children: ReactNode;
}

/** The composer has one line that grows with its text; on a phone it scrolls until it is expanded. */
export function Frame({ isMobile, isExpanded, children }: Props) {
  const full = isMobile ? DEFAULT_MOBILE_MAX_HEIGHT : DEFAULT_MAX_HEIGHT;
  const least = isExpanded ? full : SINGLE_LINE_INPUT_MAX_HEIGHT;
  const most = (isMobile ? least : full) + 1;
  return <Box style={{ "--least": `${least}px`, "--most": `${most}px` } as object}>{children}</Box>;
}
