import type { EventName } from "app/_classes/HookEvents";
import { whileHere } from "app/_helpers/visit";
import type { Loop } from "app/_models/Loop";
import { looselyEqual } from "./looselyEqual";

const drawing: EventName = "loopView:render";

/** Runs at each drawing of a room, whichever it is. A room has its tabs only then. */
export function onRoomDrawing(run: (room: Loop) => void): void {
  ZELTO.appRouter.listenTo(ZELTO.hooks, drawing, (_name: string, _id: unknown, room: Loop) => run(room));
}

/** Ends the waiting of all routes. Those that waited for the drawing that is going on still get it. */
export function forgetRoomDrawings(): void {
  ZELTO.appRouter.stopListening(ZELTO.hooks, drawing);
}

/** Runs when the room is drawn, and never when the member has gone elsewhere by then, or another room comes first. */
export function onceRoomIsDrawn(roomId: number | string, run: () => void): void {
  const here = whileHere();
  onRoomDrawing((room) => {
    if (looselyEqual(room.id, roomId) && !here.aborted) run();
    forgetRoomDrawings();
  });
}
