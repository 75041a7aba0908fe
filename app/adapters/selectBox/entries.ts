import { html, type Markup } from "app/_helpers/html";
import { imageSize, userAvatar } from "app/_helpers/y/people";
import { selectName } from "./index";
import type { Choice } from "./types";

/** Members and rooms in a select box: with their picture, where the choice has its address as `avatar`. */
export const drawMember = ({ text, avatar }: Choice): Markup =>
  html`${userAvatar({ display_user_name: text, user_avatar_src: avatar as string }, 20, 20, "selectResultImg")}${selectName(text)}`;

/** An address names a room without its icon. */
export function drawRoom({ id, text, avatar = ZELTO.loops.get(id)?.get("loop_icon") }: Choice): Markup {
  const icon = avatar
    ? html`<img class="selectResultImg" src="${imageSize(String(avatar), 26, 26, 1)}" width="26" height="26" alt="">`
    : "";
  return html`${icon}${selectName(text)}`;
}
