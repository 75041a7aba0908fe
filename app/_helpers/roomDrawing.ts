import type { EventName } from "app/_classes/HookEvents";
import { whileHere } from "app/_helpers/visit";
import type { Loop } from "app/_models/Loop";
import { looselyEqual } from "./looselyEqual";

const drawing: EventName = "loopView:render";

/** Calls `run` each time any room is drawn. A room's tabs exist only from then on. */
export function onRoomDrawing(run: (room: Loop) => void): void {
  ZELTO.appRouter.listenTo(ZELTO.hooks, drawing, (_name: string, _id: unknown, room: Loop) => run(room));
}

/**
 * Ends the waiting of all routes for a room. While a room is being drawn, those that waited for it are still called.
 */
export function forgetRoomDrawings(): void {
  ZELTO.appRouter.stopListening(ZELTO.hooks, drawing);
}

/**
 * Calls `run` when the room is drawn, but not if the member has gone elsewhere by then or another room is drawn first.
 */
export function onceRoomIsDrawn(roomId: number | string, run: () => void): void {
  const here = whileHere();
  onRoomDrawing((room) => {
    if (looselyEqual(room.id, roomId) && !here.aborted) run();
    forgetRoomDrawings();
  });
}
