/*
 * A card for the grid, 300px wide, with the folders indented below the header; on screens narrower
 * than 320px it shrinks so that its two margins of 10px still fit.
 */
import Container from "app/_components/FormElements/Container";
import type { ReactNode } from "react";
import ItemHeader from "../Components/ItemHeader";
import type { CollectionItem } from "../collectionItems";

/**
 * `WideListItem` takes the same props, which lets `ListItemController` exchange the two.
 */
export interface ItemProps {
  roomInfo: CollectionItem;
  /** The list of the room's folders, if it has any. */
  folders: ReactNode;
}

export default function GridListItem({ roomInfo, folders }: ItemProps) {
  return (
    <Container
      styles={{
        width: 300,
        maxWidth: "calc(100vw - 20px)",
        margin: 10,
        paddingBottom: roomInfo.itemType === "link" ? 16 : 8,
      }}
    >
      <ItemHeader item={roomInfo} />
      {folders && <div style={{ width: 235, marginLeft: 30 }}>{folders}</div>}
    </Container>
  );
}
