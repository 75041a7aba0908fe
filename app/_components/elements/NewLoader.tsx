import { settings } from "app/settings";
import styled from "app/theme/styled";
import type { ComponentProps } from "react";

const Centred = styled.div({
  position: "absolute",
  top: "50%",
  left: "50%",
  zIndex: 15,
  transform: "translate(-50%, -50%)",
});

interface Props extends ComponentProps<"div"> {
  /** Width of the picture in pixels. */
  size?: number;
  /** The picture is in the flow, not in the middle of the positioned element around it. */
  isRelative?: boolean;
}

export default function NewLoader({ size = 150, isRelative = false, ...others }: Props) {
  const Place = isRelative ? "div" : Centred;
  return (
    <Place {...others}>
      <img src={`${settings.contentHost}/utils/images/load/load.gif`} width={size} alt="Loading" />
    </Place>
  );
}
