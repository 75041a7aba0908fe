import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import "app/_css/training/scroller.css";

/** The shortest of the dashboards' pages: a list with fewer rows has no other. */
const shortestPage = 30;

interface Props {
  className?: string;
  /** How near to the end counts as the end. */
  margin?: number;
  /** How many rows there are; left out while they are on their way. */
  rows?: number;
  /** Called with every scrolling near the end, and where there are too few rows for any. */
  onEnd: () => void;
  children?: ReactNode;
}

/** Scrolls by itself, and tells when more is wanted. */
export function Scroller({ className = "", margin = 50, rows = 0, onEnd, children }: Props) {
  const area = useRef<HTMLDivElement>(null);
  const look = () => {
    if (!area.current) return;
    const { scrollTop, clientHeight, scrollHeight } = area.current;
    if (scrollTop + clientHeight + margin >= scrollHeight) onEnd();
  };
  const lookAfterLoad = useEffectEvent(look);
  useEffect(() => {
    if (rows >= shortestPage) lookAfterLoad();
  }, [rows]);
  return (
    <div ref={area} className={`training-scroller ${className}`.trim()} onScroll={look}>
      {children}
    </div>
  );
}
