import { html, type Markup } from "app/_helpers/html";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import type { Group } from "app/types/people";

/** A room or a group that people can be added to. */
export interface Target {
  id: number;
  name: string;
  picture?: Markup;
}

export function pictureOf(icon: string | undefined, visibility: string | undefined): Markup {
  if (visibility === "realtime") return html`<i class="inviteIcon fa fa-comments" aria-hidden="true"></i>`;
  if (!icon) return html`<i class="inviteIcon" aria-hidden="true"></i>`;
  return html`<img class="inviteIcon" src="${imageSize(icon, 120, 120, true)}" alt="">`;
}

/** The rooms that the member administers. */
export function offeredRooms(): Target[] {
  const decode = decodeEntities();
  return ZELTO.loops
    .filter((room) => Boolean(room.get("is_admin")) && room.get("visibility") !== "private_posts")
    .map((room) => ({
      id: Number(room.id),
      name: decode(room.get("name")),
      picture: pictureOf(room.get("loop_icon"), room.get("visibility")),
    }));
}

/** The groups that the member may invite to. Administrators of single rooms get none. */
export function offeredGroups(groups: Group[]): Target[] {
  if (!ZELTO.userSettingsUtils.isTeamAdmin()) return [];
  return groups
    .filter((group) => !Number(group.system_group))
    .map((group) => ({ id: group.group_id, name: group.group_name }));
}
