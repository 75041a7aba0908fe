import type { Organisation } from "./organisation.ts";
import type { MemberRecord, PostRecord, RoomRecord } from "./records.ts";

const levels = ["none", "team", "app", "super"];

/** A higher level has all rights of the lower ones. */
export const hasLevel = (member: MemberRecord, level: "team" | "app" | "super"): boolean =>
  levels.indexOf(member.admin_level) >= levels.indexOf(level);

export const roomsOf = (organisation: Organisation, member: MemberRecord): RoomRecord[] =>
  [...organisation.rooms.values()].filter((room) => room.members.has(member.user_id));

/** The ids of the rooms that name the member as an administrator. The member's level may allow more. */
export const roomsAdministeredBy = (organisation: Organisation, member: MemberRecord): number[] =>
  [...organisation.rooms.values()].filter((room) => room.admins.has(member.user_id)).map((room) => room.loop_id);

/** The room itself, or the room of a post. Profiles are in no room. */
const roomFor = (organisation: Organisation, what: RoomRecord | PostRecord): RoomRecord | undefined =>
  "post_id" in what ? organisation.rooms.get(what.loop_id) : what;

/** Whether the member administers a room, or the room of a post. */
export const isRoomAdministrator = (
  organisation: Organisation,
  member: MemberRecord,
  what: RoomRecord | PostRecord,
): boolean => hasLevel(member, "app") || roomFor(organisation, what)?.admins.has(member.user_id) === true;

/** Whether the member administers a chat. Unlike in other rooms, the level "app" is not enough. */
export const isChatAdministrator = (member: MemberRecord, chat: RoomRecord): boolean =>
  hasLevel(member, "super") || chat.admins.has(member.user_id);

/** Whether the member may read a room, or a post. */
export function maySee(organisation: Organisation, member: MemberRecord, what: RoomRecord | PostRecord): boolean {
  if (!("post_id" in what)) return maySeeRoom(member, what);
  const isOwn = what.user_id === member.user_id;
  if (what.status === "draft") return isOwn;
  const room = roomFor(organisation, what);
  if (!room) return true;
  if (!maySeeRoom(member, room)) return false;
  return !room.request_loop || isOwn || isRoomAdministrator(organisation, member, room);
}

function maySeeRoom(member: MemberRecord, room: RoomRecord): boolean {
  if (room.members.has(member.user_id)) return true;
  // Only those who share private posts may see them. Administrators may not, unlike in other rooms.
  if (room.visibility === "private_posts") return false;
  return hasLevel(member, "app") || (room.visibility === "public" && member.external_user === 0);
}

export const mayPost = (organisation: Organisation, member: MemberRecord, room: RoomRecord): boolean =>
  isRoomAdministrator(organisation, member, room) ||
  (room.members.has(member.user_id) && !room.only_admin_can_create_posts);

/** Whether the member may edit, archive or delete a post: authors and administrators may, and in a wiki every member of the room. */
export function mayEdit(organisation: Organisation, member: MemberRecord, post: PostRecord): boolean {
  if (post.user_id === member.user_id) return true;
  const room = roomFor(organisation, post);
  if (!room) return hasLevel(member, "team");
  if (!maySee(organisation, member, post)) return false;
  const isWiki = post.wiki === 1 || room.wiki_room === 1;
  return isRoomAdministrator(organisation, member, room) || (isWiki && room.members.has(member.user_id));
}
