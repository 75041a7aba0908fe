import { html, type Markup } from "app/_helpers/html";
import { imageSize, userAvatar } from "app/_helpers/y/people";
import { selectName } from "./index";
import type { Choice } from "./types";

/** Draws a member in a select box, with the picture whose address the choice has as `avatar`. */
export const drawMember = ({ text, avatar }: Choice): Markup =>
  html`${userAvatar({ display_user_name: text, user_avatar_src: avatar as string }, 20, 20, "selectResultImg")}${selectName(text)}`;

const defaultRoomIcon = "/1/public/images/ej/fe/ba/brevanta-app-icon2.png";

/** Draws a room in a select box. A room that was read from an address has no icon, so the known room's icon is used. */
export function drawRoom({ id, text, avatar }: Choice): Markup {
  const icon = String(avatar || ZELTO.loops.get(id)?.get("loop_icon") || defaultRoomIcon);
  return html`<img class="selectResultImg" src="${imageSize(icon, 20, 20, 1)}" width="20" height="20" alt="">${selectName(text)}`;
}
