/*
 * Draws the browser's own select with the look of the other fields and an arrow of its own. The
 * choice belongs to the caller: a change is only reported through `onChange`, and shows once a new
 * `value` comes back. Attributes without a use of their own here go to the select element.
 */
import type { CSSObject } from "@emotion/react";
import Icon from "app/_components/elements/Icon";
import styled from "app/theme/styled";
import { type ComponentProps, type Key, type ReactNode, useId } from "react";
import Label from "./Label";
import { fieldLook } from "./looks";

const StyleableContainer = styled.div<{ styles?: CSSObject }>(
  { position: "relative", width: "100%", marginBottom: 10 },
  ({ styles }) => styles,
);

/**
 * `appearance: none` takes away the browser's arrow; the padding on the right keeps long choices
 * from running under the one drawn instead.
 */
const StyledSelect = styled.select(fieldLook, {
  height: "var(--control-height)",
  paddingRight: 32,
  appearance: "none",
  textOverflow: "ellipsis",
  cursor: "pointer",
  ":disabled": { opacity: 1, pointerEvents: "none" },
});

/**
 * Lies over the select, so it lets clicks through to open the list.
 */
const StyledSelectArrow = styled(Icon)<{ $disabled: boolean }>(
  { position: "absolute", top: "50%", right: 12, transform: "translateY(-50%)", fontSize: 12, pointerEvents: "none" },
  ({ $disabled }) => ({ color: $disabled ? "#666" : "#898989" }),
);

/**
 * `key` only tells the options apart for React; `value` is what gets chosen and `label` what is
 * read.
 */
export interface SelectOption {
  key: Key;
  value: string | number;
  label: string;
}

/**
 * The native `style` is left out because the property of that name here takes rules for the
 * container, not for the select.
 */
interface Props extends Omit<ComponentProps<"select">, "style"> {
  options?: SelectOption[];
  /** The choice that shows. It changes when the caller passes another one back, and only then. */
  value?: string | number;
  label?: ReactNode;
  /** Shown while nothing is chosen. It cannot be chosen itself. */
  placeholder?: string;
  labelStyle?: CSSObject;
  style?: CSSObject;
}

/**
 * React warns about a `value` without a change handler. The caller's `onChange` comes later among
 * the attributes and replaces this one.
 */
const keepValue = () => {};

/**
 * The empty default of `value` matches the placeholder's option, which is how the placeholder
 * shows while nothing is chosen.
 */
export default function Select({
  options = [],
  value = "",
  label = "",
  placeholder = "",
  labelStyle,
  style,
  disabled = false,
  ...others
}: Props) {
  // The label has no `htmlFor`, so the select takes its name from the span with this id. Without a
  // label there is no such span, and the reference is left out.
  const titleId = useId();
  return (
    <>
      {label && (
        <Label styles={labelStyle}>
          <span id={titleId}>{label}</span>
        </Label>
      )}
      <StyleableContainer styles={style}>
        <StyledSelect
          value={value}
          disabled={disabled}
          aria-labelledby={label ? titleId : undefined}
          onChange={keepValue}
          {...others}
        >
          {placeholder && (
            <option value="" disabled>
              {placeholder}
            </option>
          )}
          {options.map((option) => (
            <option key={option.key} value={option.value}>
              {option.label}
            </option>
          ))}
        </StyledSelect>
        <StyledSelectArrow name="chevron-down" $disabled={disabled} />
      </StyleableContainer>
    </>
  );
}
