/*
 * Draws a landing zone as one dashed button that calls `edit` on a click. Key and parent go along
 * as data attributes, and a name too long for the row is cut with an ellipsis but stays readable
 * in the title.
 */
import { focusMark } from "app/_components/Menu/Helpers/LinkStyledComponents";
import type { EditorRowProps } from "app/_components/MenuEditor/Helpers/editorTree";
import styled from "app/theme/styled";

/**
 * For a nested zone the second argument replaces the 15 pixels of left margin from the shorthand
 * with 30.
 */
const Zone = styled.button<{ isNested: boolean }>(
  {
    display: "block",
    height: 30,
    margin: "0 10px 0 15px",
    padding: "0 8px",
    overflow: "hidden",
    border: "1px dashed #7b828b",
    background: "none",
    color: "#b4bac3",
    fontSize: 14,
    fontStyle: "italic",
    textOverflow: "ellipsis",
    whiteSpace: "nowrap",
    "&:hover": { color: "#fff", borderColor: "currentcolor" },
    "&:focus-visible": focusMark,
  },
  ({ isNested }) => isNested && { marginLeft: 30 },
);

/** The row of a zone: rooms without a category are listed below it. */
export default function EditorLandingZone({ data: { itemKey, name, parent }, isNested, edit }: EditorRowProps) {
  return (
    <Zone type="button" data-key={itemKey} data-parent={parent} title={name} isNested={isNested} onClick={edit}>
      {name}
    </Zone>
  );
}
