import { keyframes } from "@emotion/react";
import { onPhone } from "app/ChatView/layout";
import styled from "app/theme/styled";

const appear = keyframes({ from: { opacity: 0 } });

const Hints = styled.p({
  display: "flex",
  flex: "none",
  gap: "var(--space-4)",
  margin: "0 0 0 auto",
  animation: `${appear} 0.2s`,
  // Phones have no room for the keys while the line says who is typing.
  [onPhone]: { "p:not(:empty) + &": { display: "none" } },
});

/** Explains the keys of a real keyboard. */
export default function Instructions({ isMobile }: { isMobile: boolean }) {
  if (isMobile) return null;
  return (
    <Hints>
      <span>
        <strong>Return</strong>&nbsp;to send
      </span>
      <span>
        <strong>Shift + Return</strong>&nbsp;to add a new line
      </span>
    </Hints>
  );
}
