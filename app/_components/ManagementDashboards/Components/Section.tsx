import type { ReactNode } from "react";
import "app/_css/training/sections.css";

interface Props {
  /** The box's title, in the grey band. */
  head: ReactNode;
  /** The screen has no other title. */
  isWhole?: boolean;
  className?: string;
  children?: ReactNode;
}

/** A box with a title, as management and training screens are made of. */
export default function Section({ head, isWhole = false, className = "", children }: Props) {
  const Heading = isWhole ? "h1" : "h3";
  return (
    <section className={`s--shadow s--rounded ${className}`.trim()}>
      <div className="s-head s-h--grey">
        <Heading>{head}</Heading>
      </div>
      {children}
    </section>
  );
}
