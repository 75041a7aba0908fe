/*
 * Draws a checkbox as a sliding switch below its title. The input gets no `checked` value, so the
 * browser holds the state and the `:checked` rules alone move the knob and change the colour. A
 * caller learns of a change only through the handlers.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import { type ChangeEventHandler, type FocusEventHandler, type ReactNode, useId } from "react";
import Label from "./Label";

const Wrapper = styled.div<{ styles?: CSSObject }>(
  { marginBottom: 10, padding: 8, borderRadius: "var(--radius)", background: "#f3f3f3" },
  ({ styles }) => styles,
);

const labelStyle: CSSObject = { marginBottom: "var(--space-2)" };

/**
 * The knob rests 2px from the left. To end 2px from the right it must start at 50 - 20 - 2 = 28,
 * so it moves 26px when checked.
 */
const Switch = styled.input({
  position: "relative",
  display: "block",
  width: 50,
  height: 24,
  margin: 0,
  borderRadius: 12,
  appearance: "none",
  background: "#898989",
  boxShadow: "inset 0 0 0 1px rgb(0 0 0 / 15%)",
  cursor: "pointer",
  transition: "background var(--quick)",
  "::before": {
    content: '""',
    position: "absolute",
    top: 2,
    left: 2,
    width: 20,
    height: 20,
    borderRadius: "50%",
    background: "#fff",
    boxShadow: "0 1px 3px rgb(0 0 0 / 40%)",
    transition: "transform var(--quick)",
  },
  ":checked": { background: "var(--theme-color-a)" },
  ":checked::before": { transform: "translateX(26px)" },
});

interface Props {
  title?: ReactNode;
  /** Name and id of the checkbox, to whose event the handlers listen. */
  name?: string;
  onToggle?: ChangeEventHandler<HTMLInputElement>;
  onBlur?: FocusEventHandler<HTMLInputElement>;
  titleCSS?: CSSObject;
  wrapperCSS?: CSSObject;
}

/** A switch that keeps its own state and always starts off. */
export default function Toggle({ title, name, onToggle, onBlur, titleCSS, wrapperCSS }: Props) {
  const ownId = useId();
  // Without a name, the generated id still ties the title to the input. The `name` attribute then
  // stays unset, and a form leaves the switch out of its data.
  const id = name ?? ownId;
  return (
    <Wrapper styles={wrapperCSS}>
      <Label htmlFor={id} styles={{ ...labelStyle, ...titleCSS }}>
        {title}
      </Label>
      <Switch type="checkbox" role="switch" id={id} name={name} onChange={onToggle} onBlur={onBlur} />
    </Wrapper>
  );
}
