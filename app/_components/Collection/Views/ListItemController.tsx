/*
 * Lays out the items of a collection in one scrolling area. The view type picks a matching pair,
 * masonry with cards or a single column with wide items. The folders are rendered here and handed
 * to the item as a finished node, so the item only decides where and when they show.
 */
import { Masonry } from "app/_components/StyledComponents/Masonry";
import styled from "app/theme/styled";
import type { CollectionFolder } from "app/types/collection";
import FolderListItem from "../Components/FolderListItem";
import type { CollectionContent, ViewType } from "../collectionItems";
import GridListItem from "./GridListItem";
import WideListItem from "./WideListItem";

/**
 * Takes the height that the header leaves in the panel of `Collection`, and scrolls vertically
 * within it.
 */
const Area = styled.div({ flex: 1, minHeight: 0, padding: "var(--space-2) 0 80px", overflow: "hidden auto" });
const Column = styled.div({ padding: "0 var(--space-2)" });

/**
 * In the grid a long list scrolls within 250px, so that many folders do not stretch a card. In the
 * wide view it takes its full height.
 */
const Folders = styled.ul<{ viewType: ViewType }>(
  // The line of the first row ends at the card's picture.
  { margin: 0, padding: 0, overflow: "hidden", listStyle: "none" },
  ({ viewType }) =>
    viewType === "grid" && {
      maxHeight: 250,
      overflowY: "auto",
      scrollbarWidth: "thin",
    },
);

/**
 * `Boolean` matters for an empty list: a bare length of 0 would be passed on and React would print
 * it as "0".
 */
const renderFolders = (folders: CollectionFolder[] | null | undefined, viewType: ViewType) =>
  Boolean(folders?.length) && (
    <Folders viewType={viewType}>
      {folders?.map((folder) => (
        <FolderListItem key={folder.folder_id} {...folder} viewType={viewType} />
      ))}
    </Folders>
  );

export default function ListItemController({ items, folders, viewType }: CollectionContent & { viewType: ViewType }) {
  if (items.length === 0) return null;
  // Both names are capitalized because JSX would take lowercase ones for HTML tags.
  const [List, Item] = viewType === "grid" ? [Masonry, GridListItem] : [Column, WideListItem];
  return (
    <Area>
      <List>
        {items.map((item, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a list may name a room twice, and its order never changes
          <Item key={index} roomInfo={item} folders={renderFolders(folders[item.loop_id ?? ""], viewType)} />
        ))}
      </List>
    </Area>
  );
}
