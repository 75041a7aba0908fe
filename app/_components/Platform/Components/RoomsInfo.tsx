/*
 * Shows a tile for each room that an app has, out of three possible kinds, and a line for an empty
 * list if it has none. The order on screen is that of the table, not of the rooms object. The
 * caller decides what a press does.
 */
import Icon from "app/_components/elements/Icon";
import { pressLook } from "app/_components/FormElements/looks";
import EmptyLine from "app/_components/Lists/EmptyLine";
import styled from "app/theme/styled";
import type { MiniAppRooms } from "app/types/platform";

const Tiles = styled.div({
  display: "flex",
  flexWrap: "wrap",
  justifyContent: "space-evenly",
  gap: "var(--space-2)",
  maxWidth: 400,
});

const Tile = styled.button(pressLook, {
  display: "grid",
  justifyItems: "center",
  gap: "var(--space-2)",
  width: 100,
  padding: "var(--space-3) 0",
  border: 0,
  borderRadius: "var(--radius)",
  background: "var(--paper)",
  color: "var(--text)",
  "> span": { color: "var(--theme-ink-a)", fontSize: 40 },
});

export type RoomKind = "loop" | "chat";

/**
 * Each row holds the key in rooms, the kind for the caller, the label and the icon. Help desk and
 * training are both of kind "loop", so the kind alone does not tell them apart.
 */
const kinds = [
  ["help_desk", "loop", "Help Desk", "life-ring"],
  ["training", "loop", "Training", "graduation-cap"],
  ["chat", "chat", "Chat", "comments"],
] as const;

interface Props {
  rooms: MiniAppRooms;
  /** Makes the handler of a tile. */
  action: (roomId: number | string, kind: RoomKind) => () => void;
}

/** The rooms that were made for an app. */
export default function RoomsInfo({ rooms, action }: Props) {
  // An empty array drops its row, so rooms with just a chat of id 7 give one tile, whose handler
  // is action(7, "chat"). The handler is made while drawing and not on the press, so action itself
  // must have no effects.
  const tiles = kinds.flatMap(([key, kind, label, icon]) => {
    const roomId = rooms[key];
    if (!roomId) return [];
    return (
      <Tile key={key} type="button" onClick={action(roomId, kind)}>
        <Icon name={icon} />
        {label}
      </Tile>
    );
  });
  return tiles.length ? <Tiles>{tiles}</Tiles> : <EmptyLine />;
}
