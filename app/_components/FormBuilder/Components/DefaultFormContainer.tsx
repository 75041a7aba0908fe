/*
 * Draws a clickable tile with a heading, a large icon and a description, and reports a click to
 * the parent.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import styled from "app/theme/styled";

/**
 * The maximum width takes off the margins on both sides, so the tile still fits with them where
 * fewer than 300px are free.
 */
const Tile = styled(Container)({
  display: "flex",
  flexDirection: "column",
  alignItems: "center",
  gap: "var(--space-4)",
  width: 300,
  maxWidth: "calc(100% - 2 * var(--space-2))",
  height: 200,
  margin: "var(--space-2)",
  padding: "var(--space-4)",
  textAlign: "center",
  h3: { margin: 0, fontSize: 16, fontWeight: 600 },
  p: { margin: 0, color: "var(--text-soft)" },
});

interface Props {
  name: string;
  /**
   * Joined with "fa-2x" into a single icon name, so it must not bring a size of its own.
   */
  icon: string;
  description: string;
  handleClick: () => void;
}

/** A kind of form to start from. */
export default function DefaultFormContainer({ name, icon, description, handleClick }: Props) {
  return (
    <Tile border="top" role="button" aria-label={name} onClick={handleClick}>
      <h3>{name}</h3>
      <Icon name={`${icon} fa-2x`} />
      <p>{description}</p>
    </Tile>
  );
}
