import Icon from "app/_components/elements/Icon";
import { type ReactNode, useState } from "react";

interface Props {
  /** What it explains. */
  of: string;
  children: ReactNode;
}

/** An icon behind a title. It opens an explanation below it, and closes it again. */
export function InfoTip({ of, children }: Props) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        className="training-permissions-info"
        aria-label={`${of}: info`}
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      >
        <Icon name="circle-info" />
      </button>
      {isOpen && <span className="training-permissions-tip">{children}</span>}
    </>
  );
}
