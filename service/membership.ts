import { foldersOf, type Organisation } from "./organisation.ts";
import type { MemberRecord, RoomRecord } from "./records.ts";

/** With what follows from it: the room is in his menu, on his home page, and subscribed where the room wants that. */
export function joinRoom(organisation: Organisation, member: MemberRecord, room: RoomRecord): void {
  if (room.members.has(member.user_id)) return;
  room.members.add(member.user_id);
  member.menu.rooms.add(room.loop_id);
  if (!room.default_hide_from_home && room.visibility !== "realtime") member.home_feed.add(room.loop_id);
  if (!room.auto_subscribe) return;
  for (const folder of foldersOf(organisation, room)) member.subscriptions.folders.add(folder.folder_id);
}

export function leaveRoom(organisation: Organisation, member: MemberRecord, room: RoomRecord): void {
  room.members.delete(member.user_id);
  room.admins.delete(member.user_id);
  member.menu.rooms.delete(room.loop_id);
  member.home_feed.delete(room.loop_id);
  for (const folder of foldersOf(organisation, room)) member.subscriptions.folders.delete(folder.folder_id);
}
