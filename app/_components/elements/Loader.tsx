import { settings } from "app/settings";
import { type ReactNode, useEffect, useState } from "react";

interface Props {
  loading: boolean;
  width?: number | string;
  className?: string;
  /** Accepted from older callers, without effect. */
  size?: string;
  children?: ReactNode;
}

/** Milliseconds before a loader shows, so that quick answers show none. The style sheet has the same delay. */
const patience = 300;
let shownUntil = Number.NEGATIVE_INFINITY;

/** One loader often follows another: the picture then stays without a new delay. */
function Picture({ width }: Pick<Props, "width">) {
  const [goesOn] = useState(() => performance.now() - shownUntil < 100);
  useEffect(() => {
    const since = performance.now();
    return () => {
      const now = performance.now();
      if (goesOn || now - since > patience) shownUntil = now;
    };
  }, [goesOn]);
  const style = goesOn ? { animation: "none" } : undefined;
  return <img src={`${settings.contentHost}/utils/images/load/load.gif`} width={width} alt="" style={style} />;
}

/** The loading picture while `loading` is set, then the content. */
export default function Loader({ loading, width = 150, className = "", children }: Props) {
  if (!loading) return children;
  return (
    <div className={`app-loader ${className}`.trim()}>
      <Picture width={width} />
    </div>
  );
}
