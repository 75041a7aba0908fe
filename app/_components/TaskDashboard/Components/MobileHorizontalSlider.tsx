/*
 * Folds its children into a drawer that a button opens and closes, closed at first. The children
 * stay mounted while hidden, so they keep their state.
 */
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import { type ReactNode, useId, useState } from "react";

const Toggle = styled.button({
  display: "flex",
  alignItems: "center",
  justifyContent: "center",
  gap: 10,
  width: "100%",
  minHeight: 32,
});

/**
 * The closed look hangs on `inert`, which also keeps focus and clicks out. The height of 300 gives
 * the transition a number to run to, and taller content is cut off.
 */
const Drawer = styled.div({
  display: "grid",
  gap: "var(--space-3)",
  maxHeight: 300,
  overflow: "hidden",
  transition: "max-height 0.3s ease-in-out, visibility 0.3s",
  "&[inert]": { maxHeight: 0, visibility: "hidden" },
  "@media (prefers-reduced-motion: reduce)": { transition: "none" },
});

/** Hides filters behind a button where there is little room. */
export default function MobileHorizontalSlider({ children }: { children: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false);
  const id = useId();
  return (
    <div>
      <Toggle
        type="button"
        className="linkButton"
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Icon name={isOpen ? "chevron-up" : "sliders"} />
        {isOpen ? "Hide Filters" : "View Filters"}
      </Toggle>
      <Drawer id={id} inert={!isOpen}>
        {children}
      </Drawer>
    </div>
  );
}
