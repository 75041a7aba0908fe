import { createContext, useContext } from "react";

/** The room of the chat around a component; null outside of one. */
export const RoomContext = createContext<{ roomId: number } | null>(null);

export const useRoomContext = () => useContext(RoomContext);
