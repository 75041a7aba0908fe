/*
 * Holds the draft of the room on the creator's pages and merges partial changes into it. The draft
 * starts as emptyRoom overlaid with the details taken from the store, and change also marks it as
 * touched.
 */
import { useAppSelector } from "app/_reducers/store";
import type { EditedRoom } from "app/types/roomCreator";
import { isEqual } from "es-toolkit";
import { useCallback, useState } from "react";
import { emptyRoom, getRoomDetails } from "./editedRoom";

type Change = Partial<EditedRoom> | ((room: EditedRoom) => Partial<EditedRoom>);

/** The member's edits. They start anew only with another record: all other changes of the store leave them alone. */
export function useEditedRoom() {
  const creator = useAppSelector((state) => state.roomCreator);
  const settings = useAppSelector((state) => state.appSettings.app_settings);
  const fill = (before: EditedRoom): EditedRoom => ({ ...before, ...getRoomDetails(creator, settings) });
  const [room, setRoom] = useState(() => fill(emptyRoom));
  const [isChanged, setChanged] = useState(false);
  const [source, setSource] = useState(creator.roomInfo);
  // Compared while drawing, so no stale draft is painted first. A new object with equal contents
  // only becomes the new source; the draft is filled again only if the contents differ.
  if (source !== creator.roomInfo) {
    setSource(creator.roomInfo);
    if (!isEqual(source, creator.roomInfo)) setRoom(fill);
  }
  const change = useCallback((updates: Change) => {
    setChanged(true);
    // Works on the latest draft, so several changes before the next drawing add up instead of
    // overwriting each other.
    setRoom((before) => ({ ...before, ...(typeof updates === "function" ? updates(before) : updates) }));
  }, []);
  return { creator, room, isChanged, change };
}
