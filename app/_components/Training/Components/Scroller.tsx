import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import "app/_css/training/scroller.css";

/** The length of the dashboards' shortest pages: a list with fewer rows has no further page. */
const shortestPage = 30;

interface Props {
  className?: string;
  /** Pixels from the end that still count as the end. */
  margin?: number;
  /** The number of rows; left out while they are being loaded. */
  rows?: number;
  /** Called on every scrolling near the end, and also when the rows are too few to scroll. */
  onEnd: () => void;
  children?: ReactNode;
}

/** An area that scrolls, and says when more rows are needed. */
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
