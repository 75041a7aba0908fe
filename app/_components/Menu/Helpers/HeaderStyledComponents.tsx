/*
 * Styles the header: a field with icons over its ends, and buttons beside it. In each styled part
 * that takes `styles`, they come last, so a caller's values replace the defaults, as when the
 * editor removes the button's padding. `locked` shifts the left icon and the field's padding
 * together, so change both at once.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import { focusMark } from "./LinkStyledComponents";

export const containerStyles: CSSObject = { marginBottom: 0, padding: 0, borderRadius: 0, background: "inherit" };
/**
 * The spread comes first, so values named after it win.
 */
export const parentContainerStyles: CSSObject = { ...containerStyles, display: "flex", flex: "none", height: 50 };
/**
 * `minWidth` of 0 lets the field shrink below its natural width instead of pushing its neighbours
 * out.
 */
export const inputContainerStyles: CSSObject = { ...containerStyles, flex: 1, minWidth: 0, padding: 5 };

interface Place {
  left?: boolean;
  right?: boolean;
  locked?: boolean;
  styles?: CSSObject;
}

/** An icon over one end of the field. */
export const InputIconContainer = styled.button<Place>(
  {
    display: "grid",
    position: "absolute",
    top: 5,
    bottom: 5,
    zIndex: 1,
    placeItems: "center",
    width: 34,
    padding: 0,
    border: 0,
    background: "none",
    color: "#a9b0b9",
    fontSize: 13,
    "&:hover": { color: "#fff" },
    "&:focus-visible": focusMark,
  },
  ({ left, locked }) => left && { left: locked ? 5 : 10 },
  ({ right }) => right && { right: 5 },
  ({ styles }) => styles,
);

export const ButtonIconContainer = styled.button<{ styles?: CSSObject }>(
  {
    flex: "none",
    width: 50,
    // The button is just above the buttons of the rows.
    padding: "0 0 0 10px",
    border: 0,
    background: "none",
    color: "#a9b0b9",
    fontSize: 14,
    "&:hover": { color: "#fff" },
    "&:focus-visible": focusMark,
  },
  ({ styles }) => styles,
);

/**
 * In a box with 5px of padding, a locked field's text just clears the left icon: the icon ends at
 * 5 + 34 = 39px, and the text starts at 5 + 34 = 39px.
 */
export const Input = styled.input<{ locked?: boolean; styles?: CSSObject }>(
  {
    width: "100%",
    height: "100%",
    border: 0,
    borderRadius: "var(--radius)",
    background: "rgb(0 0 0 / 25%)",
    color: "#fff",
    fontSize: 12,
    "&::placeholder": { color: "#b4bac3", opacity: 1 },
    "&:focus-visible": { outline: "2px solid var(--theme-color-a)", outlineOffset: -2 },
    // Phones enlarge the page to show smaller text.
    "@media (pointer: coarse)": { fontSize: 16 },
  },
  ({ locked }) => ({ padding: locked ? "0 34px" : "0 30px 0 52px" }),
  ({ styles }) => styles,
);
