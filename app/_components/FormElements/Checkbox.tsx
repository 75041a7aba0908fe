import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ChangeEventHandler, ReactNode } from "react";

const Panel = styled.fieldset<{ styles?: CSSObject }>(
  {
    width: "100%",
    minWidth: 0,
    margin: 0,
    padding: 8,
    border: 0,
    borderRadius: "var(--radius)",
    background: "#f3f3f3",
  },
  ({ styles }) => styles,
);

const Title = styled.legend<{ styles?: CSSObject }>(
  // Browsers draw legends in the border. Floating brings the title into the panel.
  {
    float: "left",
    width: "100%",
    marginBottom: "var(--space-1)",
    padding: 0,
    fontSize: ".8rem",
    textTransform: "uppercase",
  },
  ({ styles }) => styles,
);

const Group = styled.div({ clear: "both" });

const Choice = styled.label({
  display: "block",
  padding: "calc((var(--control-height) - 21px) / 2) 0",
  cursor: "pointer",
});

const Box = styled.input({
  width: 16,
  height: 16,
  margin: "0 8px 0 0",
  verticalAlign: -3,
  accentColor: "var(--theme-ink-a)",
});

interface Props {
  title?: ReactNode;
  titleCSS?: CSSObject;
  name?: string;
  options?: string[];
  selectedOptions?: string[];
  /** Gets the event of the box that changed: its value is the option's text. */
  handleChange?: ChangeEventHandler<HTMLInputElement>;
  wrapperCSS?: CSSObject;
}

const keepSelection = () => {};

/** A group of boxes. The caller keeps what is chosen, and passes it back. */
export default function Checkbox({
  title,
  titleCSS,
  name,
  options = [],
  selectedOptions = [],
  handleChange = keepSelection,
  wrapperCSS,
}: Props) {
  return (
    <Panel styles={wrapperCSS}>
      <Title styles={titleCSS}>{title}</Title>
      <Group className="checkbox-group">
        {options.map((option) => (
          <Choice key={option}>
            <Box
              type="checkbox"
              className="form-checkbox"
              name={name}
              value={option}
              checked={selectedOptions.includes(option)}
              onChange={handleChange}
            />
            {option}
          </Choice>
        ))}
      </Group>
    </Panel>
  );
}
