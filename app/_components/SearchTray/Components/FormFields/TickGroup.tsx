/*
 * Draws a titled set of check boxes or radio buttons without keeping any ticks itself. The
 * caller's list of ticked options decides what is shown, and a change goes up through onTick as
 * the option with its new state. A tick therefore stays on screen only if the caller passes a new
 * list.
 */
import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ReactNode } from "react";
import { labelCSS } from "../looks";

/**
 * A fieldset is by default at least as wide as its content; minWidth 0 lets long options wrap
 * instead.
 */
const Group = styled.fieldset({ minWidth: 0, margin: 0, padding: 0, border: 0 });
const Title = styled.legend<{ styles?: CSSObject }>(labelCSS, { padding: 0 }, ({ styles }) => styles);

/**
 * The label wraps its input, so a click on the words ticks it too, while fit-content keeps the
 * empty space beside them from doing so.
 */
const Row = styled.label({
  display: "flex",
  gap: "var(--space-2)",
  alignItems: "center",
  width: "fit-content",
  maxWidth: "100%",
  minHeight: "var(--tick-height)",
  cursor: "pointer",
});

export const Box = styled.input({
  flex: "none",
  width: 18,
  height: 18,
  margin: 0,
  accentColor: "var(--theme-color-a)",
});
export const Words = styled.span({ minWidth: 0, fontSize: "var(--field-text)", overflowWrap: "anywhere" });

interface TickProps {
  type?: "checkbox" | "radio";
  name: string;
  isTicked: boolean;
  /**
   * A radio button reports only true, as the browser sends no change event to the one that loses
   * its tick.
   */
  onTick: (isTicked: boolean) => void;
  children: ReactNode;
}

/** A check box or a radio button, with its words. */
export const Tick = ({ type = "checkbox", name, isTicked, onTick, children }: TickProps) => (
  <Row>
    <Box
      className={`form-${type === "radio" ? "radio-button" : type}`}
      type={type}
      name={name}
      checked={isTicked}
      onChange={({ target }) => onTick(target.checked)}
    />
    <Words>{children}</Words>
  </Row>
);

interface Props extends Pick<TickProps, "type" | "name"> {
  title: string;
  titleCSS?: CSSObject;
  /**
   * Each text serves as key, words and reported value, so two equal ones would clash and show the
   * same tick.
   */
  options: string[];
  ticked: string[];
  onTick: (option: string, isTicked: boolean) => void;
}

export default function TickGroup({ type = "checkbox", name, title, titleCSS, options, ticked, onTick }: Props) {
  return (
    <Group>
      <Title styles={titleCSS}>{title}</Title>
      <div className={`${type === "radio" ? "radio-button" : type}-group`}>
        {options.map((option) => (
          <Tick
            key={option}
            type={type}
            name={name}
            isTicked={ticked.includes(option)}
            onTick={(isTicked) => onTick(option, isTicked)}
          >
            {option}
          </Tick>
        ))}
      </div>
    </Group>
  );
}
