import { render } from "app/_helpers/render";
import type { ActivePost, ActiveRoom, EngagementMetrics } from "app/types/engagement";
import { pluginRows } from "./figures";

/**
 * Whether the member may open the room. A room that the client does not know is not public; it is added to the known
 * ones.
 */
function isOpen(room_id: number): boolean {
  if (ZELTO.userSettingsUtils.isMemberOfRoom(room_id)) return true;
  const room = ZELTO.loops.get(room_id) ?? ZELTO.loops.add({ id: room_id, loop_id: room_id });
  return room.get("visibility") === "public";
}

function roomRow({ room_id, name, room_icon, values }: ActiveRoom) {
  const path = isOpen(room_id) && `/loops/${room_id}/posts`;
  const icon = room_icon && `${ZELTO.appSettings?.cdn_url}/${room_icon}`;
  return { name, path, icon, views: values?.views ?? 0, posts: values?.posts ?? 0 };
}

function postRow({ post_id, title, loop_id, values }: ActivePost) {
  const hasAccess = ZELTO.userSettingsUtils.isMemberOfRoom(loop_id);
  return { post_id, title, hasAccess, views: values?.views ?? 0, comments: values?.comments ?? 0 };
}

/** Leaves out empty entries, which the service may send. */
const filled = <Row>(rows?: Row[] | null): Row[] => (rows ?? []).filter(Boolean);

/** The most active rooms and posts, and the most opened plug-ins. */
export const rankedLists = ({ active_rooms, active_posts, lists }: EngagementMetrics): string =>
  render("rankedListsTemplate", {
    rooms: filled(active_rooms).map(roomRow),
    posts: filled(active_posts).map(postRow),
    plugins: pluginRows(filled(lists?.plugin_links)),
  });
