/*
 * Draws one folder of a room as a row of a small tree: a connecting line, a framed icon and a link
 * to the folder's posts. The line is placed absolutely within the row, so its numbers depend on
 * the row's measures.
 */
import Icon from "app/_components/elements/Icon";
import { decodeEntities } from "app/_helpers/y/format";
import styled from "app/theme/styled";
import type { CollectionFolder } from "app/types/collection";
import type { ViewType } from "../collectionItems";

/**
 * Shared by the connecting line and the icon's frame, so that both look like one drawing.
 */
const line = "1px solid #c4c8cc";

/**
 * With the padding counted in the height, the middle of the content is at 8 + 36 / 2 = 26px.
 * `TreeLine` ends there, as -18 + 44 = 26, and starts at the middle of the row above, 26 - 44 =
 * -18. Whoever changes the height or the padding has to move the line too.
 */
const Row = styled.li({ display: "flex", position: "relative", alignItems: "center", height: 44, paddingTop: 8 });

/** The line begins at the middle of the row above, so that the rows hang from their card like a tree. */
const TreeLine = styled.span({
  position: "absolute",
  top: -18,
  left: 0,
  width: 25,
  height: 44,
  borderBottom: line,
  borderLeft: line,
});

/**
 * The left margin equals the width of `TreeLine`, so the line ends at the icon's frame.
 */
const FolderIcon = styled.span({
  display: "grid",
  position: "relative",
  flex: "none",
  placeItems: "center",
  width: 28,
  height: 28,
  marginLeft: 25,
  border: line,
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text-soft)",
  fontSize: 12,
});

const FolderName = styled.a({
  marginLeft: "var(--space-2)",
  overflow: "hidden",
  color: "var(--theme-ink-a)",
  fontSize: 14,
  lineHeight: "36px",
  textDecoration: "none",
  textOverflow: "ellipsis",
  whiteSpace: "nowrap",
  "&:hover": { textDecoration: "underline" },
});

export default function FolderListItem({ folder_id, name, viewType }: CollectionFolder & { viewType: ViewType }) {
  // Serves as text and as tooltip, which shows the whole name where the ellipsis cuts it.
  const label = decodeEntities()(name);
  return (
    <Row>
      <TreeLine />
      <FolderIcon>
        <Icon name="folder" family="regular" />
      </FolderIcon>
      <FolderName
        className="appLink"
        href={`/folders/${folder_id}/posts`}
        title={label}
        style={viewType === "grid" ? { width: 155 } : { maxWidth: 175 }}
      >
        {label}
      </FolderName>
    </Row>
  );
}
