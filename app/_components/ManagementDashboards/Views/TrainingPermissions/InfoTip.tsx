import Icon from "app/_components/elements/Icon";
import { type ReactNode, useState } from "react";

interface Props {
  /** The subject of the explanation. */
  of: string;
  children: ReactNode;
}

/** An icon after a title. It opens an explanation below the title, and closes it again. */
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
