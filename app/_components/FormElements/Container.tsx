import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ComponentProps } from "react";
import { pressable } from "./pressable";

const bar = "8px solid var(--theme-color-a)";

const borders: Record<string, CSSObject> = {
  left: { borderLeft: bar, borderTopLeftRadius: 0, borderBottomLeftRadius: 0 },
  right: { borderRight: bar, borderTopRightRadius: 0, borderBottomRightRadius: 0 },
  top: { borderTop: bar, borderTopLeftRadius: 0, borderTopRightRadius: 0 },
  bottom: { borderBottom: bar, borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
};

interface Look {
  noShadow?: boolean;
  greyBackground?: boolean;
  noMarginBottom?: boolean;
  noMarginTop?: boolean;
  fullHeight?: boolean;
  /** A bar in the organisation's colour on one side: "left", "right", "top" or "bottom". */
  border?: string;
  /** Rules of its own. They win over those of the other properties. */
  styles?: CSSObject;
}

const Wrapper = styled.div<Look>(
  {
    position: "relative",
    width: "100%",
    marginBottom: 10,
    padding: 8,
    borderRadius: "var(--radius)",
    background: "var(--paper)",
    boxShadow: "var(--shadow)",
  },
  ({ onClick }) =>
    onClick && {
      cursor: "pointer",
      transition: "box-shadow var(--quick)",
      // `:where` gives this rule no more weight than those below, so that a panel without a shadow gets none here.
      "&:where(:hover)": { boxShadow: "var(--shadow-high)" },
    },
  ({ noShadow }) => noShadow && { boxShadow: "none" },
  ({ greyBackground }) => greyBackground && { background: "#e2e2e2" },
  ({ noMarginBottom }) => noMarginBottom && { marginBottom: 0 },
  ({ noMarginTop }) => noMarginTop && { marginTop: 0 },
  ({ fullHeight }) => fullHeight && { height: "100%" },
  ({ border = "" }) => borders[border],
  ({ styles }) => styles,
);

/** The panel in which most component screens lay out their content. Absolutely placed content keeps to it. */
export default function Container({ onClick, ...others }: Look & ComponentProps<"div">) {
  return <Wrapper {...pressable(onClick)} {...others} />;
}
