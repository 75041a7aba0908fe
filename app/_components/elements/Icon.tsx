interface Props {
  /** Its name in the icon set, with what else shall happen to it: "spinner fa-spin". */
  name: string;
  family?: "solid" | "regular" | "brands";
  className?: string;
}

/** A picture of the icon set. It says nothing to a screen reader: name the control that it stands in. */
export default function Icon({ name, family = "solid", className = "" }: Props) {
  return <span className={`fa-${family} fa-${name} ${className}`.trim()} aria-hidden />;
}
