import { copyToClipboard } from "app/_helpers/y/page";
import styled from "app/theme/styled";
import { type ReactNode, useEffect, useRef, useState } from "react";
import { pressLook } from "./looks";

const confirmationTime = 2000;

/** Copies texts and says for two seconds after the last click that it has done so. */
export function useCopying(): [copied: boolean, copy: (text: string) => void] {
  const [copied, setCopied] = useState(false);
  const timer = useRef(0);
  useEffect(() => () => clearTimeout(timer.current), []);
  function copy(text: string): void {
    const done = copyToClipboard(text);
    clearTimeout(timer.current);
    setCopied(done);
    if (done) timer.current = window.setTimeout(() => setCopied(false), confirmationTime);
  }
  return [copied, copy];
}

const Label = styled.div({
  position: "absolute",
  right: 0,
  bottom: "100%",
  zIndex: 1,
  padding: "0 var(--space-1)",
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text-soft)",
  fontSize: 12,
  fontStyle: "italic",
});

/** The label is in the page even without a text, so that screen readers notice when it gets one. */
export const CopiedLabel = ({ copied }: { copied: boolean }): ReactNode => (
  <Label role="status">{copied && "copied to clipboard"}</Label>
);

/** The small buttons within a block or field. */
export const InnerButton = styled.button(pressLook, {
  position: "absolute",
  top: 0,
  right: 0,
  padding: "0 var(--space-2)",
  border: 0,
  borderRadius: "var(--radius)",
  color: "var(--text)",
  fontSize: 12,
  fontWeight: 600,
  textTransform: "uppercase",
});
