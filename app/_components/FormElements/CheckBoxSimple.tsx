import type { CSSObject } from "@emotion/react";
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import type { ReactNode, SyntheticEvent } from "react";

const Row = styled.label<{ styles?: CSSObject }>(
  {
    display: "flex",
    alignItems: "center",
    gap: "var(--space-2)",
    width: "100%",
    minHeight: "var(--control-height)",
    cursor: "pointer",
  },
  ({ styles }) => styles,
);

/** The real box is invisible over its picture, so that keyboards and screen readers find it. */
const Box = styled.input({ position: "absolute", inset: 0, width: "100%", height: "100%", margin: 0, opacity: 0 });

const Picture = styled.span<{ $checked: boolean }>(
  {
    position: "relative",
    isolation: "isolate",
    flex: "none",
    borderRadius: 3,
    fontSize: 18,
    lineHeight: 1,
    ":has(:focus-visible)": { outline: "2px solid var(--theme-ink-a)", outlineOffset: 2 },
    "::after": {
      content: '""',
      position: "absolute",
      inset: 0,
      width: 11,
      height: 11,
      margin: "auto",
      borderRadius: 1,
    },
  },
  // The icon set's boxes are filled. White behind the ticked one shows through its mark, paper covers the other one.
  ({ $checked }) =>
    $checked
      ? { color: "var(--theme-ink-a)", "::after": { zIndex: -1, background: "#fff" } }
      : { color: "#D7D7D7", "::after": { background: "var(--paper)" } },
);

interface Props {
  /** Read as true or false. */
  checked?: unknown;
  label?: ReactNode;
  /** Gets the opposite of `checked`. */
  handleChange: (checked: boolean) => void;
  wrapperCSS?: CSSObject;
}

const keep = (event: SyntheticEvent) => event.stopPropagation();

/** A click on the label causes a second one on the box. Both end at the row, so that nothing around it reacts. */
export default function CheckBoxSimple({ checked, label, handleChange, wrapperCSS }: Props) {
  return (
    <Row styles={wrapperCSS} onClick={keep} onChange={keep}>
      <Picture $checked={Boolean(checked)}>
        <Icon name={checked ? "square-check" : "square"} />
        <Box type="checkbox" checked={Boolean(checked)} onChange={() => handleChange(!checked)} />
      </Picture>
      <span>{label}</span>
    </Row>
  );
}
