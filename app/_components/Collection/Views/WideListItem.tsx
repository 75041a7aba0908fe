/*
 * Shows an item with a bar below it that opens and closes its folders. An item without folders
 * gets no bar. While closed, the folders are not in the page at all.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import { useState } from "react";
import ItemHeader from "../Components/ItemHeader";
import type { ItemProps } from "./GridListItem";

/**
 * A button does not fill its line by itself, so the width is given: 8px more on either side than
 * the content, matched by the negative margins.
 */
const Bar = styled.button({
  display: "block",
  width: "calc(100% + 16px)",
  minHeight: "var(--control-height)",
  margin: "8px -8px -8px",
  border: 0,
  borderTop: "1px solid var(--line)",
  background: "none",
  color: "var(--theme-ink-a)",
  fontSize: 12,
});

/** The folders start closed, so that all rooms show on a phone. */
export default function WideListItem({ roomInfo, folders }: ItemProps) {
  // Each item keeps its own state, so opening one leaves the others as they are.
  const [expanded, setExpanded] = useState(false);
  return (
    <Container>
      <ItemHeader item={roomInfo} />
      {expanded && <div style={{ marginLeft: 30 }}>{folders}</div>}
      {folders && (
        <Bar type="button" aria-expanded={expanded} onClick={() => setExpanded(!expanded)}>
          <Icon name={expanded ? "chevron-up" : "chevron-down"} /> {t(expanded ? "collapse_folders" : "view_folders")}
        </Bar>
      )}
    </Container>
  );
}
