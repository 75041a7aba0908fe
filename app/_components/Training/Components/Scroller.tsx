import type { ReactNode, UIEvent } from "react";
import "app/_css/training/scroller.css";

interface Props {
  className?: string;
  /** How near to the end counts as the end. */
  margin?: number;
  /** Called with every scrolling near the end. */
  onEnd: () => void;
  children?: ReactNode;
}

/** Scrolls by itself, and tells when more is wanted. */
export function Scroller({ className = "", margin = 50, onEnd, children }: Props) {
  const look = ({ currentTarget }: UIEvent<HTMLElement>) => {
    const { scrollTop, clientHeight, scrollHeight } = currentTarget;
    if (scrollTop + clientHeight + margin >= scrollHeight) onEnd();
  };
  return (
    <div className={`training-scroller ${className}`.trim()} onScroll={look}>
      {children}
    </div>
  );
}
