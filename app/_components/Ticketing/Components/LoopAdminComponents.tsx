import Icon from "app/_components/elements/Icon";
import type { ReactNode } from "react";

interface Props {
  icon: string;
  title: ReactNode;
  subtitle: string;
  /** Opens the list of the tickets that the figure counts. */
  open?: () => void;
}

/** One of the large figures at the top of the dashboard. */
export function HeaderItem({ icon, title, subtitle, open }: Props) {
  const content = (
    <>
      <span className="ticketing-icon">
        <Icon name={icon} />
      </span>
      <span className="ticketing-figure">
        <strong>{title}</strong>
        {subtitle}
      </span>
    </>
  );
  if (!open) return <div className="ticketing-tile">{content}</div>;
  return (
    <button type="button" className="ticketing-tile" onClick={open}>
      {content}
    </button>
  );
}
