import { settings } from "app/settings";
import type { ReactNode } from "react";

interface Props {
  loading: boolean;
  width?: number | string;
  className?: string;
  /** Accepted from older callers, without effect. */
  size?: string;
  children?: ReactNode;
}

/** The loading picture while `loading` is set, then the content. */
export default function Loader({ loading, width = 150, className = "", children }: Props) {
  if (!loading) return children;
  return (
    <div className={`app-loader ${className}`.trim()}>
      <img src={`${settings.contentHost}/utils/images/load/load.gif`} width={width} alt="" />
    </div>
  );
}
