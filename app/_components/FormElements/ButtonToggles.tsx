import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { MouseEvent, ReactNode } from "react";
import { buttonLook, grey, themed } from "./looks";

const Wrapper = styled.div<{ styles?: CSSObject }>(({ styles }) => styles);

const Row = styled.div<{ styles?: CSSObject }>(
  { display: "flex", flexWrap: "wrap", justifyContent: "space-evenly", gap: "var(--space-2)" },
  ({ styles }) => styles,
);

const Item = styled.button<{ styles?: CSSObject }>(
  buttonLook,
  grey,
  ({ styles }) => styles,
  // This look comes last, so that the chosen item always shows.
  ({ "aria-pressed": active }) => active && themed,
);

interface ToggleItem {
  value: string;
  label: ReactNode;
}

interface Props {
  items?: ToggleItem[];
  /** The value of the chosen item. */
  active?: string;
  /** Called for each item at every drawing: gives the item's click handler. */
  handleChange: (value: string) => (event: MouseEvent<HTMLButtonElement>) => void;
  itemStyles?: CSSObject;
  containerStyle?: CSSObject;
  innerContainerStyle?: CSSObject;
  /** Drawn after the row. */
  extra?: ReactNode;
}

export default function ButtonToggles(props: Props) {
  const { items = [], active, handleChange, itemStyles, containerStyle, innerContainerStyle, extra } = props;
  if (items.length === 0) return <div>no buttons</div>;
  return (
    <Wrapper styles={containerStyle}>
      <Row styles={innerContainerStyle}>
        {items.map(({ value, label }) => (
          <Item
            key={value}
            type="button"
            aria-pressed={value === active}
            styles={itemStyles}
            onClick={handleChange(value)}
          >
            {label}
          </Item>
        ))}
      </Row>
      {extra}
    </Wrapper>
  );
}
