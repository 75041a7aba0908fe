interface Props {
  /** The icon's name in the icon set, with further classes of the set if needed: "spinner fa-spin". */
  name: string;
  family?: "solid" | "regular" | "brands";
  className?: string;
}

/** A picture of the icon set. Screen readers ignore it, so name the control that it is in. */
export default function Icon({ name, family = "solid", className = "" }: Props) {
  return <span className={`fa-${family} fa-${name} ${className}`.trim()} aria-hidden />;
}
