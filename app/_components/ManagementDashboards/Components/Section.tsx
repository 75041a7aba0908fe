import type { ReactNode } from "react";
import "app/_css/training/sections.css";

interface Props {
  /** Its title, in the grey band. */
  head: ReactNode;
  className?: string;
  children?: ReactNode;
}

/** A box with a title, as management and training screens are made of. */
export default function Section({ head, className = "", children }: Props) {
  return (
    <section className={`s--shadow s--rounded ${className}`.trim()}>
      <div className="s-head s-h--grey">
        <h3>{head}</h3>
      </div>
      {children}
    </section>
  );
}
