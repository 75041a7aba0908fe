import { css } from "@emotion/react";
import { onPaper, onPhone } from "app/ChatView/layout";

/** The gutter on the left holds the picture, the line and the times of the messages. */
const group = {
  ".group-place": {
    position: "absolute",
    right: 0,
    left: 0,
    [onPaper]: { position: "relative", top: "0 !important", marginTop: 20 },
  },
  ".chat-message-group": {
    minWidth: 0,
    minHeight: 40,
    paddingLeft: "4.2rem",
    [onPhone]: { paddingLeft: "2.5rem" },
  },
  ".group-picture": { position: "absolute", left: 0, top: 0 },
  ".group-line": {
    position: "absolute",
    left: 54,
    top: 2,
    bottom: 0,
    width: 1,
    background: "#8c8e91",
    "&.own": { left: 53, width: 2, background: "var(--theme-ink-a)" },
    [onPhone]: { display: "none" },
  },
  ".group-header": {
    margin: 0,
    color: "var(--text-soft)",
    fontSize: 12,
    fontWeight: 400,
    lineHeight: "20px",
    overflowWrap: "anywhere",
    // No header is printed alone at the foot of a page.
    breakAfter: "avoid",
  },
  ".group-author": {
    marginRight: "var(--space-2)",
    color: "var(--theme-ink-a)",
    fontSize: 14,
    fontWeight: 600,
    textDecoration: "none",
    cursor: "pointer",
    ":hover": { textDecoration: "underline" },
  },
} as const;

const message = {
  ".chat-message": {
    marginTop: "var(--space-2)",
    color: "#3c3e5a",
    fontSize: 16,
    lineHeight: "24px",
    overflowWrap: "anywhere",
    userSelect: "text",
    "&.sending": { color: "#7F8099" },
  },
  ".group-header + .chat-message": { marginTop: 2 },
  /** A message's time is beside it, in the gutter of the group. */
  ".message-time": {
    display: "none",
    position: "absolute",
    left: 0,
    width: 48,
    color: "var(--text-soft)",
    fontSize: 12,
    textAlign: "right",
    whiteSpace: "nowrap",
  },
  ".chat-message:hover > .message-time": { display: "block", [onPhone]: { display: "none" } },
} as const;

const content = {
  ".message-content": {
    "p, ul, ol, blockquote": { margin: 0 },
    "ul, ol": { paddingLeft: "1.5em" },
    blockquote: { paddingLeft: "var(--space-3)", borderLeft: "3px solid var(--line)" },
    "a:not([href])": { color: "inherit" },
    img: { maxWidth: "100%", maxHeight: 300 },
    // The frame draws code as a box of its own.
    "#client & code": { minHeight: 0 },
    pre: {
      width: "fit-content",
      maxWidth: "100%",
      boxSizing: "border-box",
      margin: "var(--space-1) 0",
      padding: "var(--space-2) var(--space-4)",
      overflowX: "auto",
      border: "1px solid var(--line)",
      borderRadius: "var(--radius)",
      background: "var(--ground)",
      fontSize: 13,
      lineHeight: "20px",
    },
  },
} as const;

/**
 * The look of what every message repeats. The list has these rules for all messages: styled elements would be made by
 * the dozen with each step of scrolling, at three times the work.
 */
export const rowLook = css(group, message, content);
