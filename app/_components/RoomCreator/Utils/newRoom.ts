import { keptWords } from "app/_helpers/keptWords";
import type { RoomInfo } from "app/types/roomCreator";
import { omit } from "es-toolkit";

const words = keptWords<RoomInfo>("new_room");
const key = "room";

/** Pictures are too big for the browser's storage, and have to be chosen again. */
const pictures = ["loop_icon", "loop_bg", "loop_icon_data", "loop_bg_data"];

/** Keeps a room that is not saved yet, for members who go elsewhere or load the page anew. */
export const keepNewRoom = (room: RoomInfo) => words.keep(key, omit(room, pictures as []) as RoomInfo);
export const forgetNewRoom = () => words.keep(key);
export const keptNewRoom = (): RoomInfo | undefined => words.all()[key];
