/*
 * Draws a small bordered label that takes the props of a div and, when given an onClick, acts and
 * looks like a button.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ComponentProps } from "react";
import { pressLook } from "./looks";
import { pressable } from "./pressable";

const Box = styled.div<{ styles?: CSSObject }>(
  {
    display: "inline-block",
    padding: "2px var(--space-2)",
    border: "1px solid var(--theme-color-a)",
    borderRadius: "var(--radius)",
    fontSize: 12,
  },
  ({ onClick }) => onClick && pressLook,
  ({ styles }) => styles,
);

export default function Badge({ onClick, ...others }: ComponentProps<"div"> & { styles?: CSSObject }) {
  // `others` comes last, so a role passed by the caller wins over "button".
  return <Box role={onClick && "button"} {...pressable(onClick)} {...others} />;
}
