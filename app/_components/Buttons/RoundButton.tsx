import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import styled from "app/theme/styled";
import type { ComponentProps } from "react";

const Circle = styled.button({
  ...pressLook,
  position: "relative",
  flex: "none",
  display: "inline-grid",
  placeItems: "center",
  minWidth: "2rem",
  height: "2rem",
  margin: "0 0.2rem",
  padding: 0,
  border: "1px solid currentColor",
  borderRadius: "1rem",
  background: "var(--paper)",
  "&.active": { borderColor: "#096", background: "#096", color: "#fff" },
  // Room for a finger, without a larger circle.
  "::after": { content: '""', position: "absolute", inset: -4 },
});

const SubText = styled.span({
  position: "absolute",
  // Large numbers grow away from the icon.
  left: "calc(100% - 0.6rem)",
  bottom: "-0.4rem",
  minWidth: "1rem",
  height: "1rem",
  padding: "0 0.2rem",
  borderRadius: "0.5rem",
  background: "#777",
  color: "#fff",
  fontSize: "0.7rem",
  lineHeight: "1rem",
  textAlign: "center",
});

/** "shrink-3" takes three sixteenths off the icon. */
const sizeOf = (transform: string) => 1 - Number(/shrink-(\d+)/.exec(transform)?.[1] ?? 0) / 16;

export interface RoundButtonProps extends ComponentProps<"button"> {
  /** The icon's name in the icon set. */
  icon: string;
  transform?: string;
  active?: boolean;
  /** A badge at the corner. */
  subText?: string;
}

/** The buttons of a room's header. */
export default function RoundButton(props: RoundButtonProps) {
  const { icon, transform = "", active = false, subText = "", title, ...others } = props;
  return (
    <Circle
      type="button"
      className={active ? "active" : undefined}
      title={title}
      aria-label={[title, subText].join(" ").trim()}
      {...others}
    >
      <span style={{ fontSize: `${sizeOf(transform)}rem` }}>
        <Icon name={icon} />
      </span>
      {subText && <SubText>{subText}</SubText>}
    </Circle>
  );
}
