import { keptWords } from "app/_helpers/keptWords";
import type { RoomInfo, RoomSaveRequest } from "app/types/roomCreator";
import { omit } from "es-toolkit";

const words = keptWords<RoomInfo>("new_room");
const key = "room";

/**
 * Keeps a room that is not saved yet, for members who go elsewhere or load the page anew. Pictures are too big for the
 * browser's storage, and have to be chosen again.
 */
export const keepNewRoom = (room: RoomSaveRequest & RoomInfo) =>
  words.keep(key, omit(room, ["loop_icon", "loop_bg", "loop_icon_data", "loop_bg_data"]));
export const forgetNewRoom = () => words.keep(key);
export const keptNewRoom = (): RoomInfo | undefined => words.all()[key];
